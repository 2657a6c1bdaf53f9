import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { PLFilterActions } from '@/app/store/partLocationFilterReducer';
import type { AppDispatch } from '@/app/store/rootReducer';
import type { PickedItem } from '@/app/store/Row';
import { keyValueStore } from '@/platform/keyValueStore';

async function restore(key: string, put: (items: PickedItem[]) => void): Promise<void> {
  const text = await keyValueStore.get(key);
  try {
    const items: unknown = JSON.parse(text || '[]');
    if (Array.isArray(items)) put(items);
  } catch {
    // Text that can't be read leaves this filter open; the next choice replaces it.
  }
}

/** Brings back where parts were last looked for on this device. */
export async function updatePartLocationFilterState(dispatch: AppDispatch): Promise<void> {
  const { setPartLocationRegionFilter, setPartLocationStockRoomFilter } = PLFilterActions;
  await restore(AsyncStorageKeys.PL_REGION_FILTER, (regions) =>
    dispatch(setPartLocationRegionFilter(regions)),
  );
  await restore(AsyncStorageKeys.PL_STOCK_ROOM_FILTER, (rooms) =>
    dispatch(setPartLocationStockRoomFilter(rooms)),
  );
}
