import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { PLFilterActions } from '@/app/store/partLocationFilterReducer';
import type { AppDispatch } from '@/app/store/rootReducer';
import type { PickedItem } from '@/app/store/Row';
import { StorageManager } from '@/KorvaneLib/server/StorageManager';

async function restore(key: string, put: (items: PickedItem[]) => void): Promise<void> {
  const text = await StorageManager.getUserItem(key);
  try {
    const items: unknown = JSON.parse(text || '[]');
    if (Array.isArray(items)) put(items);
  } catch {
    // Text that can't be read leaves this filter open; the next choice replaces it.
  }
}

/** Brings back where this user last looked for parts in this tenant: the places of another would hide all of its own. */
export async function updatePartLocationFilterState(dispatch: AppDispatch): Promise<void> {
  const { setPartLocationRegionFilter, setPartLocationStockRoomFilter } = PLFilterActions;
  await restore(AsyncStorageKeys.PL_REGION_FILTER, (regions) =>
    dispatch(setPartLocationRegionFilter(regions)),
  );
  await restore(AsyncStorageKeys.PL_STOCK_ROOM_FILTER, (rooms) =>
    dispatch(setPartLocationStockRoomFilter(rooms)),
  );
}
