/*
 * Reduces the filters for an asset's lists. Resets, returns and saved filters are handled here;
 * every other action goes to the setter that is shared through workOrderFilters.
 */
import { AssetWOListFilterActionTypes } from '@/app/constants/actionTypes';
import {
  droppedOnReturn,
  filterSetter,
  initialSharedFilters,
  type SetFilterAction,
  type SharedWorkOrderFilters,
  type TaskListFilters,
} from './workOrderFilters';

/** The filters of the work-order and task lists on an asset's screens. */
export interface AssetWorkOrderFilters extends SharedWorkOrderFilters {
  /** False leaves completed work orders and tasks out. */
  showComplete: boolean;
  /** Absent until a filter that the task list shares is set. */
  taskListFilters?: TaskListFilters;
}

export type AssetWorkOrderFiltersAction =
  | SetFilterAction<typeof AssetWOListFilterActionTypes, AssetWorkOrderFilters>
  | { type: typeof AssetWOListFilterActionTypes.UPDATE_TO_PERSIST_DUE_DATE_STATE }
  | { type: typeof AssetWOListFilterActionTypes.UPDATE_TO_INITIAL_WO_FILTERS }
  | {
      type: typeof AssetWOListFilterActionTypes.UPDATE_TO_SAVED_WO_FILTERS;
      payload: Partial<AssetWorkOrderFilters>;
    };

/**
 * A function, so that each reset asks for the shared starting values anew.
 */
function initialFilters(): AssetWorkOrderFilters {
  return { ...initialSharedFilters(), showComplete: true };
}

const setFilter = filterSetter<AssetWorkOrderFilters>(AssetWOListFilterActionTypes);

export function assetWorkOrderFiltersReducer(
  state: AssetWorkOrderFilters = initialFilters(),
  action: AssetWorkOrderFiltersAction,
): AssetWorkOrderFilters {
  switch (action.type) {
    case AssetWOListFilterActionTypes.UPDATE_TO_PERSIST_DUE_DATE_STATE:
      // Laid over the state: fields that droppedOnReturn doesn't name keep their values.
      return { ...state, ...droppedOnReturn };
    case AssetWOListFilterActionTypes.UPDATE_TO_INITIAL_WO_FILTERS: {
      const filters = initialFilters();
      // The task list starts with the very due date of the work orders, and with no other filter.
      return { ...filters, taskListFilters: { dueDate: filters.dueDate } };
    }
    case AssetWOListFilterActionTypes.UPDATE_TO_SAVED_WO_FILTERS:
      // The merge is shallow: a saved taskListFilters replaces the held one whole.
      return { ...state, ...action.payload };
    default:
      // The setter gives nothing for an action it doesn't know, and the state then stays as it is.
      return setFilter(state, action) ?? state;
  }
}
