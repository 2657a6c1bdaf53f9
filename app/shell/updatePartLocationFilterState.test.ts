/*
 * Takes one stored choice of stock rooms through sign-ins to two tenants and then through the
 * room's deletion, reading the outcome from the app's real store.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { updatePartLocationFilterState } from './updatePartLocationFilterState';

withDatabase();

async function stockRoomsIn(shardID: string) {
  // The session has to be published first: the update notes whose session it is at the start, and
  // dispatches nothing if that has changed by the end.
  currentSessionSubject.next({ userID: 'user', shardID } as Session);
  await updatePartLocationFilterState(store.dispatch);
  return store.getState().partLocationFilterReducer.stockRoom;
}

test('the stock rooms that were chosen in one tenant do not narrow the pickers of another, nor do deleted ones', async () => {
  const chosen = [{ id: 'room', name: 'Main store' }];
  await stockRoomsIn('1');
  await StorageManager.setUserItem(AsyncStorageKeys.PL_STOCK_ROOM_FILTER, JSON.stringify(chosen));
  expect(await stockRoomsIn('1')).toEqual(chosen);
  expect(await stockRoomsIn('2')).toEqual([]);
  expect(await stockRoomsIn('1')).toEqual(chosen);
  // The stored choice still names the room, so only the look-up of its row can empty the filter.
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'room', name: 'Main store', deleted: 1 });
  expect(await stockRoomsIn('1')).toEqual([]);
});
