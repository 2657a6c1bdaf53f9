/*
 * Maps the kind of a linked item to a route of the time stack and the parameters its screen needs.
 * The ID is taken from the item first; jobs, work orders and tasks are then read from the database
 * again, while assets and assignments pass on the ID alone. A kind without a case ends without
 * navigating.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { JobsRoute, TaskRoute, TimeRoute } from '@/app/constants/routes';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import type { Navigation } from '@/app/kit/navigation/routes';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';

/** Opens what a timer is linked to, inside the time stack. `kind` is one of `WORK_TYPES`. */
export async function openTimerWork(
  navigation: Pick<Navigation, 'navigate'>,
  kind: string,
  item: object,
): Promise<void> {
  const id = tables.TimerAssociations.getTimerConfigurationTableByEntityTypeID(kind)?.getEntityID(
    item as AnyRow,
  );
  // An unknown kind or an item without an ID is ignored quietly, unlike a missing row, which
  // throws below.
  if (!id) return;
  // Narrows away null, so that no screen is opened with an empty row; the rejection reaches the
  // caller.
  const found = <Row>(row: Row | null): Row => {
    if (!row) throw new Error(`The work ${id} of kind ${kind} is no longer on the device`);
    return row;
  };
  switch (kind) {
    case WORK_TYPES.JOBS: {
      const job = found(await tables.Jobs.getEntity(id));
      return navigation.navigate(TimeRoute.JOBS, { screen: JobsRoute.JOB_INFO, params: { job } });
    }
    case WORK_TYPES.ASSETS: {
      const data = [{ entityID: id, entityTypeID: EntityTypeID.assets }];
      return navigation.navigate(TimeRoute.ASSET_DETAILS, { data, showHeader: false });
    }
    case WORK_TYPES.WORK_ORDERS: {
      const workOrder = found(await tables.WorkOrders.getEntity(id));
      const params = { boardID: workOrder.boardID, workOrderID: id, workOrderName: workOrder.name };
      return navigation.navigate(TimeRoute.WORK_ORDER_TASK_LIST, { screen: TaskRoute.TASK_LIST, params });
    }
    case WORK_TYPES.ASSIGNMENTS:
      return navigation.navigate(TimeRoute.ASSIGNMENT_DETAILS, { assignmentID: id });
    case WORK_TYPES.TASKS: {
      const taskView = found(await tables.Tasks.getKnownTaskView(id));
      return navigation.navigate(TimeRoute.TASK, { screen: TaskRoute.TASK_DETAILS, params: { taskView } });
    }
  }
}
