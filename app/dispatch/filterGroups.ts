/*
 * Ties each list filter of the board to its text name, its field in the filter state, a table name
 * and the action that sets it, and turns the filters that are set into chips. A chip holds the
 * number of chosen entries, and an action that empties its filter once dispatched.
 */
import {
  type DispatchJobFilterAction,
  setDJAssetsActionCreator,
  setDJAssigneesActionCreator,
  setDJClientsActionCreator,
  setDJStatusActionCreator,
  setHideComplete,
} from '@/app/store/dispatchJobFilter';
import { textsOf } from '@/app/strings/translator';
import type { DayFilter } from './dispatchJobs';

export const filterText = textsOf('scenes.tools.dispatch.filters');

/** The filters that are lists, in the order in which they are shown. */
export const filterGroups = [
  { name: 'status', list: 'selectedStatuses', table: 'JobStatuses', set: setDJStatusActionCreator },
  { name: 'client', list: 'selectedClients', table: 'Client', set: setDJClientsActionCreator },
  { name: 'assignees', list: 'selectedAssignees', table: 'Employee', set: setDJAssigneesActionCreator },
  { name: 'assets', list: 'selectedAssets', table: 'Asset', set: setDJAssetsActionCreator },
] as const;

export interface FilterChip {
  filterName: string;
  value: string;
  reset: DispatchJobFilterAction;
}

/** One for each filter that is set. */
export function filterChips(filter: DayFilter): FilterChip[] {
  const chips = filterGroups
    .filter(({ list }) => filter[list].length > 0)
    .map(({ name, list, set }) => ({
      filterName: filterText(name),
      value: String(filter[list].length),
      reset: set([]),
    }));
  // This filter is a flag and has no list to count, so it stands outside `filterGroups` and comes
  // last: two statuses and the flag give '2' and 'true'.
  if (!filter.hideComplete) return chips;
  return [...chips, { filterName: filterText('hidecomplete'), value: 'true', reset: setHideComplete(false) }];
}
