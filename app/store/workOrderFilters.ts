import dayjs from 'dayjs';

import {
  CompletedDateValue,
  DueAtHrsValue,
  DueAtKmMilesValue,
  DueDateValue,
} from '@/app/constants/filterValues';
import { DATE_FORMAT } from '@/app/constants/formats';
import type { PickedItem } from './Row';

/** `value` is the key of the choice, `start` and `end` are days in `DATE_FORMAT`. */
export interface DateRangeChoice {
  value: string;
  start: string;
  end: string;
}

/** `value` is the label of the choice, `filterValue` its hours, miles or kilometres. */
export interface ReadingChoice {
  value: string;
  filterValue: number;
}

/**
 * What the two work-order filter slices share. An asset's filters are stored on the device under these names, so
 * the misspelt one stays.
 */
export interface SharedWorkOrderFilters {
  dueDate: DateRangeChoice;
  dueHrs: ReadingChoice;
  dueMilesKm: ReadingChoice;
  showOverDue: boolean;
  showMissingHrsDue: boolean;
  showOverDueHrs: boolean;
  showMissigMilesKmDue: boolean;
  showOverDueMiles: boolean;
  /** Identifiers, as are the sections; the other lists hold picked items. */
  assets: string[];
  assetSections: string[];
  assignees: PickedItem[];
  role: PickedItem[];
  region: PickedItem[];
  location: PickedItem[];
  tags: PickedItem[];
  source: PickedItem[];
  integrationType: PickedItem[];
  completed: boolean;
  completedOnDate: DateRangeChoice;
}

/** A choice of these roles. Without any it is one that no work has: an empty choice would let all work pass. */
export const ofRoles = (roleIDs: readonly string[]): PickedItem[] =>
  (roleIDs.length > 0 ? roleIDs : ['']).map((id) => ({ id }));

/** The field that each member of the action types sets. */
const fieldOf = {
  UPDATE_WO_DUE_FILTER: 'dueDate',
  UPDATE_WO_OVERDUE_FILTER: 'showOverDue',
  UPDATE_WO_ASSETS_FILTER: 'assets',
  UPDATE_WO_ASSET_SECTION_FILTER: 'assetSections',
  UPDATE_WO_ASSET_GROUP_FILTER: 'assetGroups',
  UPDATE_WO_ROLE_FILTER: 'role',
  UPDATE_WO_ASSIGNEE_FILTER: 'assignees',
  UPDATE_WO_REGION_FILTER: 'region',
  UPDATE_WO_LOCATION_FILTER: 'location',
  UPDATE_WO_TAGS_FILTER: 'tags',
  UPDATE_WO_COMPLETED_FILTER: 'completed',
  UPDATE_WO_SHOW_COMPLETE_FILTER: 'showComplete',
  UPDATE_WO_COMPLETED_ON_FILTER: 'completedOnDate',
  UPDATE_WO_HRS_DUE_FILTER: 'dueHrs',
  UPDATE_WO_MISSING_HRS_FILTER: 'showMissingHrsDue',
  UPDATE_WO_HRS_OVERDUE_FILTER: 'showOverDueHrs',
  UPDATE_WO_MILES_KM_DUE_FILTER: 'dueMilesKm',
  UPDATE_WO_MISSING_MILES_KM_FILTER: 'showMissigMilesKmDue',
  UPDATE_WO_MILES_OVERDUE_FILTER: 'showOverDueMiles',
  UPDATE_WO_SOURCE_FILTER: 'source',
  UPDATE_WO_INTEGRATION_TYPE_FILTER: 'integrationType',
} as const;

type FieldOf = typeof fieldOf;
type Field = FieldOf[keyof FieldOf];

/** The fields that the task list beside the work-order list goes by too. */
const taskListFields = [
  'dueDate',
  'showOverDue',
  'assets',
  'assetSections',
  'assetGroups',
  'assignees',
  'tags',
  'source',
  'integrationType',
] as const satisfies readonly Field[];

export type TaskListFilters = Partial<
  Pick<SharedWorkOrderFilters & { assetGroups: PickedItem[] }, (typeof taskListFields)[number]>
>;

/** An action that sets one field, for each member of `Types` that has one. */
export type SetFilterAction<Types, Filters> = {
  [Member in keyof Types & keyof FieldOf]: {
    type: Types[Member];
    payload: Filters[FieldOf[Member] & keyof Filters];
  };
}[keyof Types & keyof FieldOf];

/** Makes the part of a reducer that sets single fields; it gives null for an action that isn't one of `types`. */
export function filterSetter<Filters extends { taskListFilters?: TaskListFilters }>(
  types: Partial<Record<keyof FieldOf, string>>,
): (state: Filters, action: { type: string; payload?: unknown }) => Filters | null {
  const fields = new Map<string | undefined, Field>();
  for (const member of Object.keys(fieldOf) as (keyof FieldOf)[]) fields.set(types[member], fieldOf[member]);
  fields.delete(undefined);

  return (state, { type, payload }) => {
    const field = fields.get(type);
    if (!field) return null;
    const changed = { ...state, [field]: payload };
    return (taskListFields as readonly Field[]).includes(field)
      ? { ...changed, taskListFilters: { ...state.taskListFilters, [field]: payload } }
      : changed;
  };
}

/** Coming back to the maintenance tab drops the chosen lists and keeps the windows and thresholds. */
export const droppedOnReturn = {
  assets: [],
  role: [],
  assignees: [],
  region: [],
  location: [],
  tags: [],
  completed: false,
};

/** Nobody and nothing in particular. */
export const noPicks = {
  assets: [],
  assetSections: [],
  assignees: [],
  role: [],
  region: [],
  location: [],
  tags: [],
  source: [],
  integrationType: [],
};

/** With today as the day of both windows. */
export function initialSharedFilters(): SharedWorkOrderFilters {
  const today = dayjs().format(DATE_FORMAT);
  return {
    dueDate: { value: DueDateValue.TODAY, start: today, end: today },
    dueHrs: { value: DueAtHrsValue.FIFTY_HRS.display, filterValue: DueAtHrsValue.FIFTY_HRS.value },
    dueMilesKm: {
      value: DueAtKmMilesValue.TWO_FIFTY_KM.display,
      filterValue: DueAtKmMilesValue.TWO_FIFTY_KM.value,
    },
    showOverDue: true,
    showMissingHrsDue: true,
    showOverDueHrs: true,
    showMissigMilesKmDue: true,
    showOverDueMiles: true,
    ...noPicks,
    completed: false,
    completedOnDate: { value: CompletedDateValue.TODAY, start: today, end: today },
  };
}
