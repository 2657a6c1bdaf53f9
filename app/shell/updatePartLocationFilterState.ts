import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { PLFilterActions } from '@/app/store/partLocationFilterReducer';
import type { AppDispatch } from '@/app/store/rootReducer';
import type { PickedItem } from '@/app/store/Row';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

async function readChosen(key: string): Promise<PickedItem[]> {
  const text = await StorageManager.getUserItem(key);
  try {
    const items: unknown = JSON.parse(text || '[]');
    return Array.isArray(items) ? items : [];
  } catch {
    // Text that can't be read leaves this filter open; the next choice replaces it.
    return [];
  }
}

/** Brings back where this user last looked for parts in this tenant: the places of another would hide all of its own. */
export async function updatePartLocationFilterState(dispatch: AppDispatch): Promise<void> {
  const owner = StorageManager.getSessionKey('');
  const regions = await readChosen(AsyncStorageKeys.PL_REGION_FILTER);
  const stockRooms = await readChosen(AsyncStorageKeys.PL_STOCK_ROOM_FILTER);
  // By now somebody else may be signed in.
  if (owner !== StorageManager.getSessionKey('')) return;
  dispatch(PLFilterActions.setPartLocationRegionFilter(regions));
  dispatch(PLFilterActions.setPartLocationStockRoomFilter(stockRooms));
}
