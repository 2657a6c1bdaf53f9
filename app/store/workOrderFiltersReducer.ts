/*
 * Handles the two actions that change many fields at once and leaves the rest to the shared
 * setter, which also copies task-list fields into `taskListFilters`.
 */
import { WOListFilterActionTypes } from '@/app/constants/actionTypes';
import type { PickedItem } from './Row';
import {
  droppedOnReturn,
  filterSetter,
  initialSharedFilters,
  type SetFilterAction,
  type SharedWorkOrderFilters,
  type TaskListFilters,
} from './workOrderFilters';

/** The filters of the maintenance tab's work-order list. */
export interface WorkOrderFilters extends SharedWorkOrderFilters {
  assetGroups: PickedItem[];
  taskListFilters: TaskListFilters;
}

export type WorkOrderFiltersAction =
  | SetFilterAction<typeof WOListFilterActionTypes, WorkOrderFilters>
  | { type: typeof WOListFilterActionTypes.UPDATE_TO_PERSIST_DUE_DATE_STATE }
  | { type: typeof WOListFilterActionTypes.UPDATE_TO_INITIAL_WO_FILTERS };

export function getWorkOrderFiltersInitialState(): WorkOrderFilters {
  const shared = initialSharedFilters();
  // The task list starts with the due date alone; its other fields are absent until an action sets
  // them.
  return { ...shared, assetGroups: [], taskListFilters: { dueDate: shared.dueDate } };
}

/** The neutral filters; their day is the one on which the app started. */
export const workOrderFilterInitialState = getWorkOrderFiltersInitialState();

const setFilter = filterSetter<WorkOrderFilters>(WOListFilterActionTypes);

export function workOrderFiltersReducer(
  state: WorkOrderFilters = getWorkOrderFiltersInitialState(),
  action: WorkOrderFiltersAction,
): WorkOrderFilters {
  switch (action.type) {
    case WOListFilterActionTypes.UPDATE_TO_PERSIST_DUE_DATE_STATE:
      // The dropped fields don't include `taskListFilters`, so assets chosen earlier still hold
      // there while `assets` becomes empty.
      return { ...state, ...droppedOnReturn };
    case WOListFilterActionTypes.UPDATE_TO_INITIAL_WO_FILTERS:
      // Built anew, so both date windows move to the day of the reset.
      return getWorkOrderFiltersInitialState();
    default:
      // Null means that the type sets no field; the same object then goes back.
      return setFilter(state, action) ?? state;
  }
}
