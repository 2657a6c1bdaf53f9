/*
 * Builds the actions that change the work-order filters, without touching the store itself. The
 * setters come from one helper that ties each action type to the payload declared for it, so a
 * wrong pairing fails to compile. The last two actions carry no payload.
 */
import { WOListFilterActionTypes as types } from '@/app/constants/actionTypes';
import type { SetFilterAction } from './workOrderFilters';
import type { WorkOrderFilters, WorkOrderFiltersAction } from './workOrderFiltersReducer';

type SetAction = SetFilterAction<typeof types, WorkOrderFilters>;
/**
 * Picks from the union the one member with this type, and so the payload that belongs to it.
 */
type ActionOf<Type> = Extract<SetAction, { type: Type }>;

/**
 * Takes the type first and gives back the action creator: setter(types.UPDATE_WO_ROLE_FILTER) is a
 * function that wraps its payload as { type: UPDATE_WO_ROLE_FILTER, payload }. The cast is there
 * because TypeScript can't tell, for a type still open, that the pair is that member of the union.
 */
const setter =
  <Type extends SetAction['type']>(type: Type) =>
  (payload: ActionOf<Type>['payload']) =>
    ({ type, payload }) as ActionOf<Type>;

/** Change the filters that the maintenance home counts by and the work-order list shows. */
export const WOFilterActions = {
  setWODueFilter: setter(types.UPDATE_WO_DUE_FILTER),
  setWODueHrsFilter: setter(types.UPDATE_WO_HRS_DUE_FILTER),
  setWODueMilesKmFilter: setter(types.UPDATE_WO_MILES_KM_DUE_FILTER),
  setWOOverdueFilter: setter(types.UPDATE_WO_OVERDUE_FILTER),
  setWOHrsOverdueFilter: setter(types.UPDATE_WO_HRS_OVERDUE_FILTER),
  setWOMilesOverdueFilter: setter(types.UPDATE_WO_MILES_OVERDUE_FILTER),
  setWOMissingHrsFilter: setter(types.UPDATE_WO_MISSING_HRS_FILTER),
  setWOMissingMilesKmFilter: setter(types.UPDATE_WO_MISSING_MILES_KM_FILTER),
  setWOAssetsFilter: setter(types.UPDATE_WO_ASSETS_FILTER),
  setWOAssetSectionFilter: setter(types.UPDATE_WO_ASSET_SECTION_FILTER),
  setWOAssetGroupFilter: setter(types.UPDATE_WO_ASSET_GROUP_FILTER),
  setWORoleFilter: setter(types.UPDATE_WO_ROLE_FILTER),
  setWOAssigneeFilter: setter(types.UPDATE_WO_ASSIGNEE_FILTER),
  setWORegionFilter: setter(types.UPDATE_WO_REGION_FILTER),
  setWOLocationFilter: setter(types.UPDATE_WO_LOCATION_FILTER),
  setWOTagsFilter: setter(types.UPDATE_WO_TAGS_FILTER),
  setWOCompletedFilter: setter(types.UPDATE_WO_COMPLETED_FILTER),
  setWOCompletedONFilter: setter(types.UPDATE_WO_COMPLETED_ON_FILTER),
  setWOSourceFilter: setter(types.UPDATE_WO_SOURCE_FILTER),
  setWOItegrationTypeFilter: setter(types.UPDATE_WO_INTEGRATION_TYPE_FILTER),
  /** Drops the chosen lists; the windows, thresholds and switches stay. */
  setWOToPersistDueDateState: (): WorkOrderFiltersAction => ({
    type: types.UPDATE_TO_PERSIST_DUE_DATE_STATE,
  }),
  setWOFiltersInitialState: (): WorkOrderFiltersAction => ({ type: types.UPDATE_TO_INITIAL_WO_FILTERS }),
};
