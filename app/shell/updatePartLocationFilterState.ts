import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { PLFilterActions } from '@/app/store/partLocationFilterReducer';
import type { AppDispatch } from '@/app/store/rootReducer';
import type { PickedItem } from '@/app/store/Row';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import type { Table } from '@/KorvaneLib/Database/Table';

/** Places that the office has deleted are left out: alone they would hide all others, at every start. */
async function withoutDeleted(items: PickedItem[], table: Table): Promise<PickedItem[]> {
  const rows = await Promise.all(items.map(({ id }) => table.getEntity(id)));
  return items.filter((_, index) => !isSet(rows[index]?.deleted));
}

async function readChosen(key: string, table: Table): Promise<PickedItem[]> {
  const text = await StorageManager.getUserItem(key);
  try {
    const items: unknown = JSON.parse(text || '[]');
    return Array.isArray(items) ? await withoutDeleted(items, table) : [];
  } catch {
    // Text that can't be read leaves this filter open; the next choice replaces it.
    return [];
  }
}

/** Brings back where this user last looked for parts in this tenant: the places of another would hide all of its own. */
export async function updatePartLocationFilterState(dispatch: AppDispatch): Promise<void> {
  const owner = StorageManager.getSessionKey('');
  const regions = await readChosen(AsyncStorageKeys.PL_REGION_FILTER, tables.Region as Table);
  const stockRooms = await readChosen(AsyncStorageKeys.PL_STOCK_ROOM_FILTER, tables.StockroomTable as Table);
  // By now somebody else may be signed in.
  if (owner !== StorageManager.getSessionKey('')) return;
  dispatch(PLFilterActions.setPartLocationRegionFilter(regions));
  dispatch(PLFilterActions.setPartLocationStockRoomFilter(stockRooms));
}
