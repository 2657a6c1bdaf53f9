/*
 * Keeps the filter and sort order of the purchase-order request list. The exported creators return
 * thunks: dispatching one runs `deferred`'s inner function, which dispatches the plain action that
 * the reducer handles. A setting replaces a whole choice, so id and label change together. Status,
 * sort order and association also have resets of their own, while the requested date returns to
 * its start only with the reset of everything or by setting it again.
 */
import { TimeFrameFilterValue } from '@/app/constants/filterValues';
import type { AppThunk } from './rootReducer';

/**
 * `as const` keeps the strings as literal types. Without it they would all be `string`, and the
 * reducer's `switch` couldn't tell the payloads apart.
 */
const PurchaseOrderRequestActionTypes = {
  SET_STATUS_SETTING_ACTION: 'set_status_action',
  RESET_STATUS_SETTING_ACTION: 'reset_status_action',
  SET_SORT_BY_SETTING_ACTION: 'set_sort_by_action',
  RESET_SORT_BY_SETTING_ACTION: 'reset_sort_by_action',
  SET_ASSOCIATION_SETTING_ACTION: 'set_association_action',
  RESET_ASSOCIATION_SETTING_ACTION: 'reset_association_action',
  SET_DATE_REQUESTED_SETTING_ACTION: 'set_date_requested_action',
  RESET_TO_INITIAL_STATE_ACTION: 'reset_to_initial_state_action',
} as const;

type Types = typeof PurchaseOrderRequestActionTypes;

/** `seededID` is what the query goes by, `displayValue` the translation key of its label. */
export interface FilterChoice<ID> {
  seededID: ID;
  displayValue: string;
}

/**
 * `start` and `end` are null together for "all time", as in the initial state.
 */
export interface RequestedDateChoice extends FilterChoice<string> {
  /** Times in `SERVER_TIME_FORMAT`. */
  start: string | null;
  end: string | null;
  /** The label again, as the time-frame picker hands it back. */
  value?: string;
}

/** The filter and order of the purchase-order request list. */
export interface PurchaseOrderRequestFilter {
  /** Of `POEntityRequestStatus`; 0 is every status. */
  status: FilterChoice<number>;
  requestedDate: RequestedDateChoice;
  /** A date column, newest first; empty is no order. */
  sortBy: FilterChoice<string>;
  /** An entity type; 0 is every kind. */
  association: FilterChoice<number>;
}

/**
 * Ties each type to its payload: a status or association has a numeric id, a sort order or date a
 * string one.
 */
export type PurchaseOrderRequestAction =
  | { type: Types['SET_STATUS_SETTING_ACTION']; payload: FilterChoice<number> }
  | { type: Types['RESET_STATUS_SETTING_ACTION'] }
  | { type: Types['SET_SORT_BY_SETTING_ACTION']; payload: FilterChoice<string> }
  | { type: Types['RESET_SORT_BY_SETTING_ACTION'] }
  | { type: Types['SET_ASSOCIATION_SETTING_ACTION']; payload: FilterChoice<number> }
  | { type: Types['RESET_ASSOCIATION_SETTING_ACTION'] }
  | { type: Types['SET_DATE_REQUESTED_SETTING_ACTION']; payload: RequestedDateChoice }
  | { type: Types['RESET_TO_INITIAL_STATE_ACTION'] };

/**
 * Wraps a plain action in a thunk, so the store needs the thunk middleware to take it. The braces
 * make the thunk return nothing: a caller can't read the action back from `dispatch`.
 */
function deferred(action: PurchaseOrderRequestAction): AppThunk {
  return (dispatch) => {
    dispatch(action);
  };
}

export const setStatusSettingAction = (payload: FilterChoice<number>) =>
  deferred({ type: PurchaseOrderRequestActionTypes.SET_STATUS_SETTING_ACTION, payload });

export const resetStatusSettingAction = () =>
  deferred({ type: PurchaseOrderRequestActionTypes.RESET_STATUS_SETTING_ACTION });

/**
 * Pass every field that should last: the choice is stored as given, so a `value` or a `start` from
 * the previous date isn't carried over.
 */
export const setDateRequestedSettingAction = (payload: RequestedDateChoice) =>
  deferred({ type: PurchaseOrderRequestActionTypes.SET_DATE_REQUESTED_SETTING_ACTION, payload });

export const setSortSettingAction = (payload: FilterChoice<string>) =>
  deferred({ type: PurchaseOrderRequestActionTypes.SET_SORT_BY_SETTING_ACTION, payload });

/** @spare */
export const resetSortSettingAction = () =>
  deferred({ type: PurchaseOrderRequestActionTypes.RESET_SORT_BY_SETTING_ACTION });

export const setAssociationSettingAction = (payload: FilterChoice<number>) =>
  deferred({ type: PurchaseOrderRequestActionTypes.SET_ASSOCIATION_SETTING_ACTION, payload });

/** @spare */
export const resetAssociationSettingAction = () =>
  deferred({ type: PurchaseOrderRequestActionTypes.RESET_ASSOCIATION_SETTING_ACTION });

/**
 * Puts all four choices back at once, the sort order included, which returns to `createdOn`.
 */
export const resetStateAction = () =>
  deferred({ type: PurchaseOrderRequestActionTypes.RESET_TO_INITIAL_STATE_ACTION });

/**
 * The list starts with every status, every kind and all dates, sorted by `createdOn`. The labels
 * are keys and not translated text, so this constant can be built on loading, before a language is
 * known. Resets hand out these same objects, so they must not be mutated.
 */
const initialState: PurchaseOrderRequestFilter = {
  status: { seededID: 0, displayValue: '' },
  requestedDate: { seededID: 'allTime', displayValue: TimeFrameFilterValue.ALL_TIME, start: null, end: null },
  sortBy: { seededID: 'createdOn', displayValue: 'scenes.tools.purchaseorderrequests.filter.datereq' },
  association: { seededID: 0, displayValue: 'scenes.tools.purchaseorderrequests.all' },
};

export function purchaseOrderReqReducer(
  state: PurchaseOrderRequestFilter = initialState,
  action: PurchaseOrderRequestAction,
): PurchaseOrderRequestFilter {
  switch (action.type) {
    case PurchaseOrderRequestActionTypes.SET_STATUS_SETTING_ACTION:
      return { ...state, status: action.payload };
    // Puts back the initial choice object itself and leaves the other three as they are. After a
    // status of 3, for example, `seededID` is 0 again while the date and order stay.
    case PurchaseOrderRequestActionTypes.RESET_STATUS_SETTING_ACTION:
      return { ...state, status: initialState.status };
    case PurchaseOrderRequestActionTypes.SET_SORT_BY_SETTING_ACTION:
      return { ...state, sortBy: action.payload };
    case PurchaseOrderRequestActionTypes.RESET_SORT_BY_SETTING_ACTION:
      // No order at all, unlike the initial state.
      return { ...state, sortBy: { seededID: '', displayValue: '' } };
    case PurchaseOrderRequestActionTypes.SET_ASSOCIATION_SETTING_ACTION:
      return { ...state, association: action.payload };
    case PurchaseOrderRequestActionTypes.RESET_ASSOCIATION_SETTING_ACTION:
      return { ...state, association: initialState.association };
    case PurchaseOrderRequestActionTypes.SET_DATE_REQUESTED_SETTING_ACTION:
      return { ...state, requestedDate: action.payload };
    // Also undoes the empty order that the sort reset leaves behind.
    case PurchaseOrderRequestActionTypes.RESET_TO_INITIAL_STATE_ACTION:
      return initialState;
    default:
      return state;
  }
}
