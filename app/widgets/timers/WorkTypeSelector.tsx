/*
 * Chooses the selector for one kind of work and hands it the current selections of that kind.
 * Title, flags and callbacks pass through untouched in `settings`, while tasks and assignments
 * also get context from other kinds in `selections`. That is why the component takes all
 * selections and not just its own.
 */
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import type { SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { AssignmentSelector } from '@/app/widgets/selectors/AssignmentSelector';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import { JobSelector } from '@/app/widgets/selectors/JobSelector';
import { TaskSelector } from '@/app/widgets/selectors/TaskSelector';
import { WorkOrderSelector } from '@/app/widgets/selectors/WorkOrderSelector';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobView } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import type { LineItemPickerFilters } from '@/KorvaneLib/Database/tables/jobs/lineItemViewQueries';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import type { WorkType } from './timerPickerRows';

/**
 * Pulled out as constants so that they can serve as computed keys and as case labels.
 */
const { WORK_ORDERS, TASKS, JOBS, ASSIGNMENTS, ASSETS } = WORK_TYPES;

/** Narrows what is offered of a kind. */
export interface WorkTypeFilters {
  [ASSIGNMENTS]?: LineItemPickerFilters;
}

interface WorkTypeSelectorProps extends SelectorSettings<object> {
  kind: WorkType;
  /** All that is selected: tasks are offered by work order, line items by job. */
  selections: TimerSelections;
  filters?: WorkTypeFilters | null;
}

/** The row of one kind of work. */
export function WorkTypeSelector({ kind, selections, filters, ...settings }: WorkTypeSelectorProps) {
  // Only the first work order and the first job narrow other kinds. With jobs A and B selected,
  // line items get the `jobID` and `clientID` of A; with none selected, both are undefined.
  const workOrder = selections[WORK_ORDERS]?.[0];
  const job = selections[JOBS]?.[0];
  // There is no default branch, so a kind added to `WorkType` needs a case here, or nothing is
  // returned for it.
  switch (kind) {
    case WORK_ORDERS:
      return <WorkOrderSelector {...settings} workOrders={selections[kind]} />;
    case TASKS:
      return <TaskSelector {...settings} tasks={selections[kind]} workOrderID={workOrder?.workOrderID} />;
    case JOBS:
      return <JobSelector {...settings} selectedJobs={selections[kind] as JobView[] | undefined} />;
    // The only kind that uses `filters`; the others ignore them.
    case ASSIGNMENTS:
      return (
        <AssignmentSelector
          {...settings}
          assignments={selections[kind]}
          jobID={job?.jobID}
          clientID={job?.clientID}
          filters={filters?.[kind]}
        />
      );
    // Assets use the general selector, which learns from `entityType` which table to offer.
    case ASSETS:
      return (
        <DefaultSelector
          {...settings}
          entityType={tables.Asset}
          selectedItems={selections[kind] as AnyRow[] | undefined}
        />
      );
  }
}
