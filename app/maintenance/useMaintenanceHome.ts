/*
 * Reads what the home screen shows in three separate reads: the board, the counts and the last
 * viewed work order. The counts need the board, so there are none until it has come; the other two
 * do not wait for each other.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useToday } from '@/app/kit/hooks/useToday';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { countedFromToday } from '@/app/store/dateWindows';
import { useAppSelector } from '@/app/store/hooks';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { readMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { countWorkOrders } from './workOrderCounts';

async function readLastViewed() {
  const id = await StorageManager.getUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID);
  const workOrder = id ? await tables.WorkOrders.getLastViewedWorkOrder(id) : null;
  // A deleted work order counts as none, even though its id is still stored.
  return isSet(workOrder?.deleted) ? null : workOrder;
}

/** What the maintenance home shows: read at each visit, and when the work changes under it. */
export function useMaintenanceHome() {
  const user = useAppSelector((state) => state.currentUser);
  const filters = useShownValue(useAppSelector((state) => state.workOrderFiltersReducer));
  const visits = useVisits();
  const today = useToday();
  const work = useChanges('WorkOrders', 'Tasks', 'Asset', 'Employee');

  const { value: board, error: boardError } = useRead(readMaintenanceBoard, [visits, useChanges('Boards')]);
  // `visits`, `today` and `work` are not used by the count itself; a new value of one of them has
  // it run again.
  const { value: counts, error } = useRead(
    async () => (board ? countWorkOrders(board, user, countedFromToday(filters)) : null),
    [visits, today, board, user, filters, work],
  );
  const { value: lastViewed } = useRead(readLastViewed, [visits, today, work]);
  // hasFailed speaks of the board and the counts, not of the last viewed work order.
  return { board, counts, hasFailed: Boolean(boardError ?? error), lastViewed };
}
