/*
 * Keeps the choices that narrow down jobs, by status, client, assignee, asset and completion, next
 * to a count of jobs that is not a choice itself. The creators build the actions, and the reducer
 * puts each payload into its own field and leaves the others alone. Only a reset touches several
 * fields at once.
 */
import {
  DJ_RESET_FILTERS,
  DJ_SET_ASSETS,
  DJ_SET_ASSIGNEES,
  DJ_SET_CLIENT,
  DJ_SET_HIDE_COMPLETE,
  DJ_SET_JOBS_COUNT,
  DJ_SET_STATUS,
} from '@/app/constants/actionTypes';
import type { PickedItem } from './Row';

export interface DispatchJobFilter {
  selectedStatuses: PickedItem[];
  selectedClients: PickedItem[];
  selectedAssignees: PickedItem[];
  selectedAssets: PickedItem[];
  hideComplete: boolean;
  /** Jobs that the board shows for the chosen day. */
  jobsCount: number;
}

export type DispatchJobFilterAction =
  | { type: typeof DJ_SET_STATUS; payload: PickedItem[] }
  | { type: typeof DJ_SET_CLIENT; payload: PickedItem[] }
  | { type: typeof DJ_SET_ASSIGNEES; payload: PickedItem[] }
  | { type: typeof DJ_SET_ASSETS; payload: PickedItem[] }
  | { type: typeof DJ_SET_JOBS_COUNT; payload: number }
  | { type: typeof DJ_SET_HIDE_COMPLETE; payload: boolean }
  | { type: typeof DJ_RESET_FILTERS };

export function setDJStatusActionCreator(chosen: PickedItem[]): DispatchJobFilterAction {
  return { type: DJ_SET_STATUS, payload: chosen };
}

export function setDJClientsActionCreator(chosen: PickedItem[]): DispatchJobFilterAction {
  return { type: DJ_SET_CLIENT, payload: chosen };
}

export function setDJAssigneesActionCreator(chosen: PickedItem[]): DispatchJobFilterAction {
  return { type: DJ_SET_ASSIGNEES, payload: chosen };
}

export function setDJAssetsActionCreator(chosen: PickedItem[]): DispatchJobFilterAction {
  return { type: DJ_SET_ASSETS, payload: chosen };
}

export function setJobsCount(count: number): DispatchJobFilterAction {
  return { type: DJ_SET_JOBS_COUNT, payload: count };
}

export function setHideComplete(hides: boolean): DispatchJobFilterAction {
  return { type: DJ_SET_HIDE_COMPLETE, payload: hides };
}

export function resetDispatchJobFilters(): DispatchJobFilterAction {
  return { type: DJ_RESET_FILTERS };
}

/**
 * Every reset hands out these same arrays again, so lists in the state must be replaced and not
 * changed in place: a push into one of them would still be there after the next reset.
 */
const initialState: DispatchJobFilter = {
  selectedStatuses: [],
  selectedClients: [],
  selectedAssignees: [],
  selectedAssets: [],
  hideComplete: false,
  jobsCount: 0,
};

export function dispatchJobFilter(
  state: DispatchJobFilter = initialState,
  action: DispatchJobFilterAction,
): DispatchJobFilter {
  switch (action.type) {
    case DJ_SET_STATUS:
      // The payload is the whole new list, not an addition. To add a second status, send both;
      // `[]` leaves none chosen. Clients, assignees and assets work the same way.
      return { ...state, selectedStatuses: action.payload };
    case DJ_SET_CLIENT:
      return { ...state, selectedClients: action.payload };
    case DJ_SET_ASSIGNEES:
      return { ...state, selectedAssignees: action.payload };
    case DJ_SET_ASSETS:
      return { ...state, selectedAssets: action.payload };
    case DJ_SET_JOBS_COUNT:
      return { ...state, jobsCount: action.payload };
    case DJ_SET_HIDE_COMPLETE:
      return { ...state, hideComplete: action.payload };
    case DJ_RESET_FILTERS:
      // The count is no choice, so it outlives the reset. With two clients chosen, `hideComplete`
      // true and a count of 12, the result has empty lists, false and still 12.
      return { ...initialState, jobsCount: state.jobsCount };
    default:
      return state;
  }
}
