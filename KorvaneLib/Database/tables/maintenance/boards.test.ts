/*
 * Checks, against a real database file, how board columns are ordered and chosen, and how task
 * layout changes reach the store. Both tests write rows through the tables and then compare what
 * the tables or the store give back. The file is created before each test and deleted after it, so
 * no rows carry over.
 */
import { BoardStatuses } from '@/app/constants/seededIDs';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'boards.db' }));
afterEach(async () => {
  // The connection is closed before its file is deleted.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'boards.db' });
});

test('columns go by the order of their status first; completed work goes to the first complete one', async () => {
  const { PENDING, IN_PROGRESS, COMPLETE } = BoardStatuses;
  await tables.BoardStatuses.saveEntitiesLocally([
    { boardStatusID: PENDING, order: 0 },
    { boardStatusID: IN_PROGRESS, order: 1 },
    { boardStatusID: COMPLETE, order: 2 },
  ]);
  // Each entry is name, status and order within that status. 'withdrawn' has the lowest order
  // among the complete ones but is deleted, so 'done' with 1 has to win over 'archive' with 3.
  // 'unknown' points to a status that has no row.
  const columns = [
    ['waiting', PENDING, 0],
    ['archive', COMPLETE, 3],
    ['done', COMPLETE, 1],
    ['check', IN_PROGRESS, 5],
    ['work', IN_PROGRESS, 2],
    ['unknown', 'x', 4],
    ['withdrawn', COMPLETE, 0],
  ] as const;
  await tables.BoardColumns.saveEntitiesLocally(
    columns.map(([name, boardStatusID, order]) => ({
      boardColumnID: name,
      boardID: 'b',
      name,
      boardStatusID,
      order,
      deleted: name === 'withdrawn',
    })),
  );
  await tables.Boards.saveEntityLocally({ boardID: 'b', isWorkedDurationMinutes: 1 });
  await tables.WorkOrders.saveEntitiesLocally([
    { workOrderID: 'w', boardID: 'b' },
    { workOrderID: 'stray', boardID: 'x' },
  ]);
  await tables.Tasks.saveEntitiesLocally([{ taskID: 't', boardID: 'b' }, { taskID: 'stray' }]);

  const offered = await tables.BoardColumns.getBoardColumnsNotPending('b');
  // Status order 1 puts 'work' (2) before 'check' (5), then status order 2 puts 'done' (1) before
  // 'archive' (3).
  expect(offered.map((column) => column.name)).toEqual(['work', 'check', 'done', 'archive']);
  expect(await tables.Boards.getCompletedBoardColumnByWorkOrder('w')).toMatchObject({ name: 'done' });
  expect(await tables.Boards.getCompletedBoardColumnByWorkOrder('stray')).toBeNull();
  expect(await tables.Boards.getWorkBoardDurationForTasks(['t', 'stray'])).toEqual([
    { taskID: 't', isWorkedDurationMinutes: 1 },
  ]);
});

test('a change of the task layout or of its elements reaches the store', async () => {
  const element = { taskLayoutElementID: 'unit', tableName: 'Assets', columnName: 'UnitID' };
  await tables.TaskLayouts.saveData([
    { taskLayoutID: '1', taskLayoutElementID: 'unit', row: 1, rowOrder: 2 },
    { taskLayoutID: '2', taskLayoutElementID: 'dash', row: 1, rowOrder: 1 },
    { taskLayoutID: '3', taskLayoutElementID: 'none', row: 2, rowOrder: 1 },
    { taskLayoutID: '4', taskLayoutElementID: 'unit', row: 5, rowOrder: 1 },
    { taskLayoutID: '5', taskLayoutElementID: 'unit', row: 2, rowOrder: 2, deleted: 1 },
  ]);
  // Subscribed before the elements are saved, or the change could pass unseen and the wait would
  // never end.
  const published = new Promise<void>((resolve) => {
    const unsubscribe = store.subscribe(() => {
      unsubscribe();
      resolve();
    });
  });
  await tables.TaskLayoutElements.saveEntitiesLocally([
    element,
    { taskLayoutElementID: 'dash', keyName: '-' },
  ]);
  await published;
  // Row 1 becomes the title, sorted by rowOrder. A layout without an element keeps its place with
  // a null key, while row 5 and the deleted entry don't appear.
  expect(store.getState().taskCellLayout).toEqual({
    title: [
      { row: 1, rowOrder: 1, key: '-' },
      { row: 1, rowOrder: 2, key: 'AssetsUnitID' },
    ],
    description1: [{ row: 2, rowOrder: 1, key: null }],
    description2: [],
    description3: [],
  });
});
