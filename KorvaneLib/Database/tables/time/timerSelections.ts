import { EntityTypeID } from '@/app/constants/entityTypes';
import { ADDITIONAL_FIELDS, SUBMISSION_INFORMATION, WORK_TYPES } from '@/app/constants/timerAssociations';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { WorkOrderListView } from '@/KorvaneLib/Database/tables/maintenance/workOrderViewQueries';
import type { CostCodeView } from './CostCodesTable';
import type { TimerLink } from './TimerAssociationsTable';

/** A line item as it was read, or one that the editor made and that is to be stored along with the timer. */
export type SelectedLineItem = Entity<AssignmentRow> & { pendingSave?: boolean };

export interface SelectableEntities {
  [WORK_TYPES.WORK_ORDERS]: WorkOrderListView;
  [WORK_TYPES.TASKS]: TaskView;
  [WORK_TYPES.JOBS]: JobRow;
  [WORK_TYPES.ASSIGNMENTS]: SelectedLineItem;
  [WORK_TYPES.ASSETS]: AssetView;
  [SUBMISSION_INFORMATION.COST_CODES]: CostCodeView;
}

export type SelectionKey = keyof SelectableEntities;

/** What a timer is linked to, as editors hold it: the entities of each kind. Supporting assets have one of their own. */
export type TimerSelections = { [Key in SelectionKey]?: SelectableEntities[Key][] };

/** The kinds of which at least one entity is selected. */
export function selectedKinds(selections: TimerSelections | null | undefined): string[] {
  return Object.entries(selections ?? {})
    .filter(([, entities]) => isNonEmptyArray(entities))
    .map(([key]) => key);
}

/** The key under which selections keep what a link points to. Planned timers and employees have none there. */
export function selectionKeyOf({ entityTypeID, customFieldID }: TimerLink): string {
  if (customFieldID) return ADDITIONAL_FIELDS.ASSETS;
  return entityTypeID === EntityTypeID.COST_CODES ? SUBMISSION_INFORMATION.COST_CODES : String(entityTypeID);
}

const owners: Partial<Record<string, SelectionKey>> = {
  [WORK_TYPES.ASSIGNMENTS]: WORK_TYPES.JOBS,
  [WORK_TYPES.TASKS]: WORK_TYPES.WORK_ORDERS,
};

/** What a link hangs on, and goes with: a line item on its job, a task on its work order. */
export const ownerKindOf = (link: TimerLink): SelectionKey | undefined => owners[selectionKeyOf(link)];
