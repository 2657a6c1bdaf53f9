/*
 * Builds the filter items that the templates place in their sections: multi-select lists, on/off
 * toggles and one radio choice. The builders `list` and `toggle` fill in what items of a kind have
 * in common, while the radio item is written out by itself. An item's filterProperty is the key
 * under which its choice lies in a filter state, and filterOperations matches the two by it.
 * Titles are translated once, as the module loads.
 */
import { CertificationStatusFilters, CertificationTypesFilters } from '@/app/constants/certifications';
import { type TextIn, type TextKey, translator } from '@/app/strings/translator';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { namedPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import type { Table } from '@/KorvaneLib/Database/Table';
import {
  FilterTypes,
  type ListFilterItem,
  type RadioFilterItem,
  SelectionListType,
  type ToggleFilterItem,
} from './FilterTemplate';

// Shared by all templates that hold them: nobody changes these records.

function list(
  filterProperty: string,
  titleKey: TextKey,
  source: Table | ListFilterItem['options']['listData'],
  selectionListType: ListFilterItem['options']['selectionListType'] = SelectionListType.SELECTION_LIST,
): ListFilterItem {
  // A table is told from ready-made list data by its tableName: tables.AssetType becomes {
  // entityType: tables.AssetType }, while { data: CertificationStatusFilters } goes through as it
  // is. List data with a tableName of its own would be taken for a table.
  const listData = 'tableName' in source ? { entityType: source } : source;
  return {
    title: translator(titleKey),
    filterProperty,
    filterType: FilterTypes.SELECTION_LIST,
    showSingleValue: true,
    options: { isMultiselect: true, selectionListType, listData },
  };
}

/**
 * Has no options and no showSingleValue, because its state is a plain boolean. chosenEntries gives
 * an empty list for that, so a toggle gets no chip.
 */
const toggle = (filterProperty: string, titleKey: TextKey): ToggleFilterItem => ({
  title: translator(titleKey),
  filterProperty,
  filterType: FilterTypes.TOGGLE_BUTTON,
});

/**
 * Gives the key, not the text: `list` and `toggle` do the translating.
 */
const ofAssets = (key: TextIn<'scenes.tools.asset_resource.filters'>): TextKey =>
  `scenes.tools.asset_resource.filters.${key}`;

export const assetStatusFilterItem = list('assetStatus', 'global.entities.assetstatus', tables.AssetStatus);
export const assetTypeFilterItem = list('types', ofAssets('assetcattype'), tables.AssetType);
export const assetClassFilterItem = list('classes', ofAssets('assetcatclass'), tables.AssetClasses);
/**
 * AssetMapFilterTemplate leaves this item out by comparing object identity, so a copy of it would
 * not be dropped there.
 */
export const assetGroupsFilterItem = list(
  'assetGroups',
  'global.entities.assetgroups_plural',
  tables.AssetGroups,
  SelectionListType.ASSET_GROUP_SELECTION_LIST,
);
export const assetMakeFilterItem = list('assetMake', 'global.entities.assetmakes', tables.AssetMake);
/**
 * The query is built once, as the module loads, and the templates that hold this item share it.
 */
export const assetModelFilterItem = list('assetModel', 'global.entities.assetmodels', {
  entityType: tables.AssetModel,
  query: tables.AssetModel.getAssetModelViewsQuery(),
});
export const assetOnJobTodayFilterItem = toggle('today', ofAssets('todayonly'));
export const assetFilterItem = list('assets', 'utils.filters.assets', tables.Asset);

/**
 * The options are a constant here, not the rows of a table. Chosen ones still lie in the state as
 * entries, such as { id: 'valid', name: 'Valid' }.
 */
export const certificationStatusFilterItem = list('certificationStatus', 'utils.filters.status', {
  data: CertificationStatusFilters,
});
export const certificationTypeFilterItem = list('certificationTypes', 'utils.filters.type', {
  data: CertificationTypesFilters,
});
export const certificationsFilterItem = list(
  'certifications',
  'utils.filters.certification',
  tables.CertificationsTable,
);

export const employeeRoleFilterItem = list('roles', 'utils.filters.role', tables.EmployeeRole);
/** @spare */
export const employeeFilterItem = list('assignees', 'utils.filters.assignees', tables.Employee);
/**
 * Only one can be chosen, yet the state holds a list with one entry, such as [{ id: 'all', name:
 * 'All' }], so chips and counts treat it like any list. Each id is also part of two text keys:
 * 'all' needs the texts 'all' and 'alltitle'.
 */
export const employeeStatusFilterItem: RadioFilterItem = {
  title: translator('utils.filters.employeestatus.title'),
  filterProperty: 'employeeType',
  filterType: FilterTypes.RADIO_BUTTON,
  showSingleValue: true,
  options: {
    data: (['active', 'all'] as const).map((id) => ({
      id,
      name: translator(`utils.filters.employeestatus.${id}`),
      title: translator(`utils.filters.employeestatus.${id}title`),
    })),
  },
};

export const regionFilterItem = list('regions', 'utils.filters.region', tables.Region);
export const locationFilterItem = list('locations', 'utils.filters.location', {
  entityType: tables.Location,
  listFilter: namedPlaces,
});
export const clientFilterItem = list('clients', 'utils.filters.client', tables.Client);
/**
 * Has the table and the title of clientFilterItem but another property, so a choice of clients for
 * assets and one for an asset's jobs don't overwrite each other in a state.
 */
export const jobClientFilterItem = list('jobClients', 'utils.filters.client', tables.Client);
export const jobStatusFilterItem = list('jobStatus', 'utils.filters.status', tables.JobStatuses);
export const hideCompleteFilterItem = toggle('hideComplete', 'utils.filters.hidecomplete');

export const usersFilterItem = list('users', 'utils.filters.users', {
  entityType: tables.User,
  listFilter: new Filter('firstName', null, true, true),
});
export const workOrderFilterItem = list('workorders', 'utils.filters.workorders', tables.WorkOrders);
export const tasksFilterItem = list('tasks', 'utils.filters.tasks', tables.Tasks);
export const jobsFilterItem = list('jobs', 'utils.filters.jobs', tables.Jobs);
export const bookmarkedFilterItem = toggle('bookmarked', 'utils.filters.bookmarked');
