/*
 * Runs the chart tables against a database file of their own and checks which tasks count as
 * unscheduled, how rows multiply by asset group, and how a move between routes is stored. Each
 * test starts from the same small chart: a pump in two groups with the tasks planned, late and
 * soon, and a deleted asset that still has the task never. Tests add their own rows on top, and
 * the file is deleted afterwards, so that no test sees the rows of another.
 */
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { haveChartData } from '@/testing/haveChartData';

const { Asset, ComponentTasks } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'componentTasks.db' });
  // The session must be there before rows are saved, because table code asks it who is working.
  // The cast lets it hold a userID alone.
  currentSessionSubject.next({ userID: 'tech' } as Session);
  await haveChartData('tech');
  // Only the asset row of scrap is deleted. Its group link, component and task stay live, so a
  // query that forgets to look at the asset's own flag would show the task never.
  await Asset.saveData([
    { assetID: 'pump', unitID: 'P-1' },
    { assetID: 'scrap', unitID: 'P-2', deleted: 1 },
  ]);
  await tables.AssetGroups.saveData([
    { assetGroupID: 'north', description: 'North' },
    { assetGroupID: 'wet', description: 'Wet' },
  ]);
  await tables.AssetGroupAssetTable.saveData([
    { assetGroupAssetID: '1', assetGroupID: 'north', assetID: 'pump' },
    { assetGroupAssetID: '2', assetGroupID: 'wet', assetID: 'pump' },
    { assetGroupAssetID: '3', assetGroupID: 'north', assetID: 'scrap' },
  ]);
  await tables.ApplicationTypes.saveData([{ applicationTypeID: 'type', name: 'Seal' }]);
  await tables.Components.saveData([
    { componentID: 'seal', assetID: 'pump', applicationTypeID: 'type', description: 'Shaft seal' },
    { componentID: 'rust', assetID: 'scrap', applicationTypeID: 'type' },
  ]);
  // The task soon carries another application type than its component. The view is expected to
  // give the component's, which is 'type'.
  await ComponentTasks.saveData([
    { componentTaskID: 'planned', componentID: 'seal', taskTypeID: 'check', maintenanceMethodTypeID: 'eye' },
    { componentTaskID: 'late', componentID: 'seal', frequencyDays: 90, unitOfMeasureID: 'litre' },
    { componentTaskID: 'soon', componentID: 'seal', frequencyDays: 7, applicationTypeID: 'former' },
    { componentTaskID: 'never', componentID: 'rust' },
  ]);
  // The task late does have a link to monday, but a deleted one, and so it must count as being on
  // no route.
  await tables.ComponentTaskRoutes.saveData([
    { mobileID: 'link', componentTaskID: 'planned', routeID: 'monday' },
    { mobileID: 'unlinked', componentTaskID: 'late', routeID: 'monday', deleted: 1 },
  ]);
  await tables.UnitsOfMeasure.saveData([{ unitOfMeasureID: 'litre', name: 'Litre' }]);
});
afterEach(async () => {
  // The connection is closed before its file is deleted. If the file stayed, the next test would
  // open it again with the old rows inside.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'componentTasks.db' });
});

test('tasks are found by their route, or by being on none', async () => {
  // Sorted by frequencyDays, soon (7) comes before late (90), although it was saved after it.
  const unscheduled = await ComponentTasks.getComponentTaskViewsUnscheduledByAssetGroup('north');
  expect(unscheduled).toMatchObject([
    {
      componentTaskID: 'soon',
      assetUnitID: 'P-1',
      applicationTypeID: 'type',
      assetGroupDescription: 'North',
    },
    { componentTaskID: 'late', unitOfMeasureAbbreviation: 'Litre', componentDescription: 'Shaft seal' },
  ]);
  // Once for each group of the asset.
  expect(await ComponentTasks.getComponentTaskViewsByRoute('monday')).toMatchObject([
    { componentTaskID: 'planned', componentTaskRouteID: 'link' },
    { componentTaskID: 'planned', componentTaskRouteID: 'link' },
  ]);
  const views = await ComponentTasks.getComponentTaskViewsUnscheduledByComponentTasks([
    'late',
    'planned',
    'never',
  ]);
  // Late appears twice because the pump is in two groups. Planned is on a route, and never belongs
  // to a deleted asset.
  expect(views.map(({ componentTaskID }) => componentTaskID)).toEqual(['late', 'late']);
  expect(await ComponentTasks.getComponentTaskViewsUnscheduledByComponentTasks([])).toEqual([]);

  expect(await Asset.getAssetsWithUnscheduledTasksByAssetGroup('wet')).toMatchObject([{ assetID: 'pump' }]);
  // With these two links all three tasks of the pump are on a route, so the asset itself must drop
  // out of the list.
  await tables.ComponentTaskRoutes.saveData([
    { mobileID: 'a', componentTaskID: 'late', routeID: 'monday' },
    { mobileID: 'b', componentTaskID: 'soon', routeID: 'monday' },
  ]);
  expect(await Asset.getAssetsWithUnscheduledTasksByAssetGroup('wet')).toEqual([]);
});

test('what is planned is counted once, by the interval that it has, and without what is deleted', async () => {
  // The two tasks differ in frequencyHours alone. Zero hours are no interval, so 'in days' falls
  // back to 90 days and joins late there (count 2), while 'in hours' is counted under 250 hours.
  const onHours = { componentID: 'seal', boardID: 'meter', frequencyDays: 90 };
  await tables.Boards.saveData([{ boardID: 'meter', frequencyID: FrequencyIDs.FrequencyHours }]);
  await ComponentTasks.saveData([
    { componentTaskID: 'gone', componentID: 'seal', frequencyDays: 7, deleted: 1 },
    { componentTaskID: 'in days', ...onHours, frequencyHours: 0 },
    { componentTaskID: 'in hours', ...onHours, frequencyHours: 250 },
  ]);
  expect(await ComponentTasks.getUnscheduledFrequencies('north')).toEqual([
    { unit: 'days', amount: 7, count: 1 },
    { unit: 'days', amount: 90, count: 2 },
    { unit: 'hours', amount: 250, count: 1 },
  ]);
  expect(await ComponentTasks.getAssetsOnRoute('monday')).toMatchObject([
    { assetID: 'pump', assetGroupDescription: 'North', taskCount: 1 },
    { assetID: 'pump', assetGroupDescription: 'Wet', taskCount: 1 },
  ]);
});

test('a task that was shown without a route is moved from the one it has got, and never linked twice', async () => {
  const links = tables.ComponentTaskRoutes;
  await links.putOnRoute('planned', 'friday');
  await links.putOnRoute('planned', 'friday');
  // The old link keeps its route and is marked as deleted. The new place is a row of its own,
  // which the second call must not double.
  expect(await links.getEntity('link')).toMatchObject({ routeID: 'monday', deleted: 1 });
  expect(await ComponentTasks.getAssetsOnRoute('friday')).toMatchObject([{ taskCount: 1 }, { taskCount: 1 }]);
});

test('an asset that has got a group since it was ticked keeps it', async () => {
  await Asset.saveData([
    { assetID: 'loose', assetGroupIDs: [] },
    { assetID: 'taken', assetGroupIDs: ['wet'] },
  ]);
  await tables.AssetGroups.groupUngroupedAssets(['loose', 'taken'], ['north']);
  // The matcher compares the length of the array too, so this also proves that 'taken' was left
  // out.
  expect(await tables.AssetGroups.getAssetsInGroup('north')).toMatchObject([{ assetID: 'loose' }]);
});

test("the editor's record names what the task points to", async () => {
  expect(await ComponentTasks.getComponentTaskDetails('unknown')).toBeNull();
  await tables.TaskTypes.saveData([{ taskTypeID: 'check', description: 'Check "dry"' }]);
  await tables.MaintenanceMethods.saveData([{ maintenanceMethodTypeID: 'eye', description: 'Visual' }]);
  await tables.Boards.saveData([{ boardID: 'hours', name: 'Shop', isWorkedDurationMinutes: 0 }]);
  // Two different gaps: productID points to a row that doesn't exist, which gives an object full
  // of nulls, while unitOfMeasureID is missing altogether, which gives plain null.
  const task = { taskTypeID: 'check', maintenanceMethodTypeID: 'eye', boardID: 'hours', productID: 'gone' };
  await tables.ProgramComponentTasks.saveData([{ programComponentTaskID: 'model', ...task }]);

  const details = await ComponentTasks.getComponentTaskDetailsByProgramComponentTaskID('model');
  // Each reference arrives as JSON text, so quotes within a name have to survive the way through
  // the query.
  expect(JSON.parse(details!.taskType)).toEqual({ id: 'check', name: 'Check "dry"' });
  expect(JSON.parse(details!.board!)).toEqual({ id: 'hours', name: 'Shop', isWorkedDurationMinutes: 0 });
  expect(JSON.parse(details!.product!)).toEqual({ id: null, name: null, number: null });
  expect(details!.unitOfMeasure).toBeNull();
  expect(await ComponentTasks.getComponentTaskDetails('planned')).toMatchObject({ board: null });
});
