import { EntityTypeID } from '@/app/constants/entityTypes';
import { InventoryAction } from '@/app/constants/inventory';
import { translator } from '@/app/strings/translator';
import type { CheckoutTarget, ShownPart } from '@/app/widgets/parts/checkout/checkout';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';

/** A part as a check-out needs it. */
export type FlowPart = ShownPart & { productID: string | null; unitOfMeasureName?: string | null };

/** What travels from the first choice through the pickers to a check-out or a check-in. */
export interface InventoryFlow {
  inventoryAction: typeof InventoryAction.CHECKOUT | typeof InventoryAction.CHECKIN;
  /** The part whose details it started from. */
  selectedProduct?: FlowPart;
}

export type PickedJob = Partial<JobRow> & { clientName?: string | null };

/** What parts are taken for. */
export type Work = { workOrder: WorkOrderRow; task: TaskView } | { job: PickedJob };

export const associationOf = (work: Work): Pick<CheckoutTarget, 'type' | 'associationID'> =>
  'job' in work
    ? { type: EntityTypeID.JOBS, associationID: work.job.jobID! }
    : { type: EntityTypeID.TASKS, associationID: work.task.taskID! };

export const isCheckIn = (flow: InventoryFlow | undefined): boolean =>
  flow?.inventoryAction === InventoryAction.CHECKIN;

export const flowTitle = (flow: InventoryFlow): string =>
  translator(isCheckIn(flow) ? 'scenes.tools.inventory.checkin' : 'scenes.tools.inventory.checkout');
