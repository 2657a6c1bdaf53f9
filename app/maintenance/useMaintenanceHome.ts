import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { countedFromToday } from '@/app/store/dateWindows';
import { useAppSelector } from '@/app/store/hooks';
import { useDataRequest } from '@/app/widgets/hooks/useDataRequest';
import { tables } from '@/KorvaneLib/Database/registry';
import { readMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';
import { StorageManager } from '@/KorvaneLib/server/StorageManager';
import { countWorkOrders } from './workOrderCounts';

/** Milliseconds in which a table that is being written must have come to rest. */
const PAUSE = 500;

async function readLastViewed() {
  const id = await StorageManager.getUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID);
  return id ? tables.WorkOrders.getLastViewedWorkOrder(id) : null;
}

/** What the maintenance home shows: read at each visit, and when the work changes under it. */
export function useMaintenanceHome() {
  const user = useAppSelector((state) => state.currentUser);
  const filters = useShownValue(useAppSelector((state) => state.workOrderFiltersReducer));
  const visits = useVisits();
  const work = [
    useShownValue(useDataRequest('WorkOrders', PAUSE)),
    useShownValue(useDataRequest('Tasks', PAUSE)),
  ];

  const { value: board, error: boardError } = useRead(readMaintenanceBoard, [
    visits,
    useDataRequest('Boards'),
  ]);
  const { value: counts, error } = useRead(
    async () => (board ? countWorkOrders(board, user, countedFromToday(filters)) : null),
    [visits, board, user, filters, ...work],
  );
  const { value: lastViewed } = useRead(readLastViewed, [visits, ...work]);
  return { board, counts, hasFailed: Boolean(boardError ?? error), lastViewed };
}
