import { AsyncStorageKeys as keys } from '@/app/constants/storageKeys';
import { WOFilterActions as actions } from './WOFilterActions';
import type { WorkOrderFilters, WorkOrderFiltersAction } from './workOrderFiltersReducer';

export type FilterField = Exclude<keyof WorkOrderFilters, 'completed' | 'taskListFilters'>;

interface Places<Value> {
  action: (value: Value) => WorkOrderFiltersAction;
  /** Under which it is stored for the person who made it. */
  key?: string;
  /** It counts for the whole maintenance tab, also when it is made on a list with filters of its own. */
  isCommon?: boolean;
}

/** Where a choice goes, beside the list that it is made on. */
const filterPlaces: { readonly [Field in FilterField]: Places<WorkOrderFilters[Field]> } = {
  dueDate: { action: actions.setWODueFilter, key: keys.WO_DUE_DATE_FILTER, isCommon: true },
  showOverDue: { action: actions.setWOOverdueFilter, key: keys.WO_SHOW_OVER_DUE_FILTER, isCommon: true },
  dueHrs: { action: actions.setWODueHrsFilter, key: keys.WO_DUE_HRS_FILTER },
  showOverDueHrs: {
    action: actions.setWOHrsOverdueFilter,
    key: keys.WO_SHOW_HRS_OVER_DUE_FILTER,
    isCommon: true,
  },
  showMissingHrsDue: {
    action: actions.setWOMissingHrsFilter,
    key: keys.WO_SHOW_MISSING_HRS_FILTER,
    isCommon: true,
  },
  dueMilesKm: { action: actions.setWODueMilesKmFilter, key: keys.WO_DUE_MILES_KM_FILTER },
  showOverDueMiles: {
    action: actions.setWOMilesOverdueFilter,
    key: keys.WO_SHOW_MILES_OVER_DUE_FILTER,
    isCommon: true,
  },
  showMissigMilesKmDue: {
    action: actions.setWOMissingMilesKmFilter,
    key: keys.WO_SHOW_MISSING_MILES_KM_FILTER,
    isCommon: true,
  },
  completedOnDate: { action: actions.setWOCompletedONFilter, key: keys.WO_COMPLETED_ON_FILTER },
  assets: { action: actions.setWOAssetsFilter },
  assetSections: { action: actions.setWOAssetSectionFilter },
  assetGroups: { action: actions.setWOAssetGroupFilter },
  role: { action: actions.setWORoleFilter },
  assignees: { action: actions.setWOAssigneeFilter },
  region: { action: actions.setWORegionFilter },
  location: { action: actions.setWOLocationFilter },
  tags: { action: actions.setWOTagsFilter },
  source: { action: actions.setWOSourceFilter, isCommon: true },
  integrationType: { action: actions.setWOItegrationTypeFilter, isCommon: true },
};

export const filterFields = Object.keys(filterPlaces) as FilterField[];

/** The places of a field that is known only at run time. */
export const placesOf = (field: FilterField) => filterPlaces[field] as Places<unknown>;
