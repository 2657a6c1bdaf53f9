import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { chooseMaintenanceBoard, readMaintenanceBoard } from './maintenanceBoard';

withDatabase();

test('a board that the office has deleted gives way to one that is still there', async () => {
  currentSessionSubject.next({ userID: 'ann', shardID: '1' } as Session);
  const save = (boardID: string, name: string, deleted = 0) =>
    tables.Boards.saveEntityLocally({ boardID, name, deleted });
  const shown = async () => (await readMaintenanceBoard())?.name ?? null;
  expect(await shown()).toBeNull();
  await save(SEEDED_BOARD_ID_MAINTENANCE, 'Maintenance');
  await save('b', 'Paint');
  await save('a', 'Night');
  await chooseMaintenanceBoard({ boardID: 'b' } as never);
  expect(await shown()).toBe('Paint');
  await save('b', 'Paint', 1);
  expect(await shown()).toBe('Maintenance');
  await save(SEEDED_BOARD_ID_MAINTENANCE, 'Maintenance', 1);
  expect(await shown()).toBe('Night');
});
