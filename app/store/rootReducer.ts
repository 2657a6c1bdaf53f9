import { combineReducers } from 'redux';
import type { ThunkAction, ThunkDispatch } from 'redux-thunk';

import { appAnnouncements } from './appAnnouncements';
import { assetDetails } from './assetDetails';
import { assetWorkOrderFiltersReducer } from './assetWorkOrderFiltersReducer';
import { currentUser } from './currentUser';
import { dataChanges } from './dataChanges';
import { dispatchJobFilter } from './dispatchJobFilter';
import { downloading } from './downloading';
import { FORGET_USER, type ForgetUserAction } from './forgetUser';
import { form } from './form';
import { globalBannerStateReducer } from './globalBannerStateReducer';
import { globalSettings } from './globalSettings';
import { job } from './job';
import { laborAndPartsFilterReducer } from './laborAndPartsFilterReducer';
import { menuSettings } from './menuSettings';
import { mobileAppVersion } from './mobileAppVersion';
import { partLocationFilterReducer } from './partLocationFilterReducer';
import { purchaseOrderReqReducer } from './purchaseOrderReqReducer';
import { qrModelStatus } from './qrModelStatus';
import { serviceTicket } from './serviceTicket';
import { shareStatus } from './shareStatus';
import { taskCellLayout } from './taskCellLayout';
import { taskCompletion } from './taskCompletion';
import { taskDetailsReducer } from './taskDetailsReducer';
import { uiChanges } from './uiChanges';
import { userSettingsReducer } from './userSettingsReducer';
import { workOrderFiltersReducer } from './workOrderFiltersReducer';
import { workOrderListObj } from './workOrderListObj';

/**
 * Five slices are written and read by nobody: `dataChanges`, `form`, `taskCompletion`, `taskDetailsReducer` and
 * `workOrderListObj`. So are the rows that tables publish on their `subject`. A screen that wants to follow changes
 * takes `useChanges` and reads for itself; what it edits it keeps in a state of its own.
 */
const slices = combineReducers({
  dataChanges,
  uiChanges,
  form,
  currentUser,
  globalSettings,
  taskCellLayout,
  taskCompletion,
  downloading,
  globalBannerStateReducer,
  workOrderListObj,
  workOrderFiltersReducer,
  assetWorkOrderFiltersReducer,
  job,
  shareStatus,
  qrModelStatus,
  taskDetailsReducer,
  assetDetails,
  serviceTicket,
  laborAndPartsFilterReducer,
  purchaseOrderReqReducer,
  dispatchJobFilter,
  appAnnouncements,
  menuSettings,
  mobileAppVersion,
  partLocationFilterReducer,
  userSettingsReducer,
});

type SliceAction = Parameters<typeof slices>[1];

export type RootState = ReturnType<typeof slices>;
export type AppAction = SliceAction | ForgetUserAction;
export type AppDispatch = ThunkDispatch<RootState, undefined, AppAction>;
/** A deferred action: the store calls it with `dispatch` and `getState` and gives back what it returns. */
export type AppThunk<Result = void> = ThunkAction<Result, RootState, undefined, AppAction>;

/** Keeps what belongs to the app and its agents, whoever is signed in. The other slices start anew. */
function withoutUser({ downloading, mobileAppVersion }: RootState): RootState {
  return { downloading, mobileAppVersion } as RootState;
}

export function rootReducer(state: RootState | undefined, action: AppAction): RootState {
  const before = state && action.type === FORGET_USER ? withoutUser(state) : state;
  return slices(before, action as SliceAction);
}
