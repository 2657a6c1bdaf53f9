/*
 * Checks the route, link and group tables through the database that they are kept in: a test saves
 * plain rows, calls a query or save method and compares what comes back. The order of a list is
 * part of what is expected, and so is its length, because toMatchObject on an array also fails on
 * an extra row. Many rows are there only to be left out, such as deleted ones.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { AssetGroups, ComponentTaskRoutes, Routes } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'routes.db' }));
afterEach(async () => {
  // The connection is closed before the file is deleted. The tests share one file name, so rows
  // left behind would show up in the next test.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'routes.db' });
});

test('routes count the tasks that they list, and are found by the groups of the assets', async () => {
  // The mixed case tells two orders apart: ignoring case gives monday, Old, Tuesday, while
  // comparing by character code gives Old, Tuesday, monday.
  await Routes.saveData([
    { routeID: 'mon', routeName: 'monday' },
    { routeID: 'tue', routeName: 'Tuesday' },
    { routeID: 'old', routeName: 'Old' },
  ]);
  await tables.Asset.saveData([{ assetID: 'pump' }, { assetID: 'fan' }, { assetID: 'sold', deleted: 1 }]);
  await AssetGroups.saveData([{ assetGroupID: 'north', description: 'North' }]);
  await tables.AssetGroupAssetTable.saveData([
    { assetGroupAssetID: '1', assetGroupID: 'north', assetID: 'pump' },
  ]);
  await tables.ApplicationTypes.saveData([{ applicationTypeID: 'type', name: 'Part' }]);
  await tables.Components.saveData([
    { componentID: 'seal', assetID: 'pump', applicationTypeID: 'type' },
    { componentID: 'other', assetID: 'fan', applicationTypeID: 'type' },
    { componentID: 'sold with it', assetID: 'sold', applicationTypeID: 'type' },
  ]);
  await tables.ComponentTasks.saveData([
    { componentTaskID: 'check', componentID: 'seal' },
    { componentTaskID: 'gone', componentID: 'seal', deleted: 1 },
    { componentTaskID: 'elsewhere', componentID: 'other' },
    { componentTaskID: 'sold', componentID: 'sold with it' },
  ]);
  // Route mon has three links but counts 2, since the asset behind link 6 is deleted. Route old
  // counts only link 5, as the task of link 3 is deleted. Route tue has only link 4, itself
  // deleted, so it counts 0 and is still listed.
  await ComponentTaskRoutes.saveData([
    { mobileID: '1', componentTaskID: 'check', routeID: 'mon', sequenceNumber: 2 },
    { mobileID: '2', componentTaskID: 'elsewhere', routeID: 'mon' },
    { mobileID: '3', componentTaskID: 'gone', routeID: 'old' },
    { mobileID: '4', componentTaskID: 'check', routeID: 'tue', deleted: 1 },
    { mobileID: '5', componentTaskID: 'check', routeID: 'old' },
    { mobileID: '6', componentTaskID: 'sold', routeID: 'mon' },
  ]);
  const counts = (views: readonly { routeID: string | null; componentTaskCount: number }[]) =>
    views.map(({ routeID, componentTaskCount }) => [routeID, componentTaskCount]);
  expect(counts(await Routes.getRouteViews())).toEqual([
    ['mon', 2],
    ['old', 1],
    ['tue', 0],
  ]);
  // Only pump is in the group, and it brings in mon and old through the task check. The count
  // still covers the whole route: mon stays at 2 although one of those tasks belongs to fan. Here
  // Old comes before monday, unlike in the list above.
  expect(counts(await Routes.getRouteViewsByAssetGroup('north'))).toEqual([
    ['old', 1],
    ['mon', 2],
  ]);
  expect(await ComponentTaskRoutes.getComponentTaskRouteViewsByComponentTaskID('check')).toMatchObject([
    { mobileID: '5', routeName: 'Old' },
    { mobileID: '1', routeName: 'monday' },
  ]);
});

test('the links of a task are saved as far as they changed', async () => {
  // Builds a full link from the defaults of a new record. The sequence number is taken as unknown
  // so that a test can pass text such as '3' or '' where the type wants a number or null.
  const link = async (mobileID: string, sequenceNumber: unknown) => ({
    ...(await ComponentTaskRoutes.getNewRecord()),
    ...{ mobileID, routeID: `to ${mobileID}`, componentTaskID: 'check' },
    sequenceNumber: sequenceNumber as number | null,
    // A second may begin between the two lists.
    updatedOn: null,
  });
  const before = [
    await link('kept', 3),
    await link('moved', 3),
    await link('placed', null),
    await link('off', 1),
  ];
  await ComponentTaskRoutes.saveAll('check', [], before);
  // With an empty list before, all four links are new, so each is posted once. These posts stay in
  // the queue, which is why the later check skips the first four.
  expect((await databaseService.getPostables()).posts).toHaveLength(4);

  // Text that means the same value is no change: '3' equals 3 and '' equals null, so kept and
  // placed must cause no patch. The link off is missing from this list, which stands for its
  // removal.
  const after = [
    await link('kept', '3'),
    await link('moved', '4'),
    await link('placed', ''),
    await link('new', ''),
  ];
  await ComponentTaskRoutes.saveAll('check', before, after);
  const { posts, patches } = await databaseService.getPostables();
  expect(posts.slice(4)).toMatchObject([{ entityID: 'new' }]);
  // The changes are stored as JSON text. A removed link is patched as deleted, and moved sends the
  // number 4, not the text '4'.
  expect(
    patches.map(({ entityID, changes }) => [entityID, JSON.parse(String(changes)).patch.changes]),
  ).toEqual([
    ['off', { deleted: true }],
    ['moved', { sequenceNumber: 4 }],
  ]);
  expect(await ComponentTaskRoutes.getEntity('new')).toMatchObject({ sequenceNumber: null });
});

test('groups show their place in the tree, and the health of their worst asset', async () => {
  // The coordinate 0 of yard is a real place, while unplaced has none and must be missing from the
  // points. The group line lies under hall, one level too deep for the points of plant.
  await AssetGroups.saveData([
    { assetGroupID: 'plant', description: 'plant' },
    { assetGroupID: 'hall', description: 'Hall "A"', parentID: 'plant', xHealthCoordinate: 0.5 },
    { assetGroupID: 'yard', description: 'Yard', parentID: 'plant', xHealthCoordinate: 0 },
    { assetGroupID: 'unplaced', description: 'Attic', parentID: 'plant' },
    { assetGroupID: 'line', description: 'Line', parentID: 'hall' },
  ]);
  await tables.Asset.saveData([
    { assetID: 'good', unitID: '1', healthScore: 90 },
    { assetID: 'bad', unitID: '2', healthScore: 10 },
    { assetID: 'scrapped', unitID: '3', healthScore: 1, deleted: 1 },
  ]);
  // The scrapped asset has the lowest score and the only coordinate in hall. Counting it by
  // mistake would give 3 assets and a score of 1.
  await tables.AssetGroupAssetTable.saveData([
    { assetGroupAssetID: '1', assetGroupID: 'hall', assetID: 'good' },
    { assetGroupAssetID: '2', assetGroupID: 'hall', assetID: 'bad' },
    { assetGroupAssetID: '3', assetGroupID: 'hall', assetID: 'scrapped', xHealthCoordinate: 0.2 },
  ]);
  await tables.AssetHealthEventColorTable.saveData([
    { assetHealthEventColorID: '1', minValue: -1, maxValue: -1, hexCode: 'grey' },
    { assetHealthEventColorID: '2', minValue: 0, maxValue: 50, hexCode: 'red' },
  ]);
  // The score of hall is the lower of 90 and 10, which falls in the red range from 0 to 50. A
  // group without assets has a null score and takes the colour of the range from -1 to -1.
  expect(await AssetGroups.getAssetGroupPoints('plant')).toMatchObject([
    { assetGroupID: 'hall', assetCount: 2, healthScore: 10, hexCode: 'red' },
    { assetGroupID: 'yard', assetCount: 0, healthScore: null, hexCode: 'grey' },
  ]);
  expect(await tables.Asset.getAssetPoints('hall')).toEqual([]);
  const groups = await AssetGroups.getAssetGroups();
  expect(groups.map(({ assetGroupID, hasChildren }) => [assetGroupID, hasChildren])).toEqual([
    ['unplaced', 0],
    ['hall', 1],
    ['line', 0],
    ['plant', 1],
    ['yard', 0],
  ]);
  // Parents are numbered from 2 upwards, starting with the direct parent, and the levels above the
  // top group are null.
  expect(await AssetGroups.getAssetGroupParents('line')).toMatchObject({
    parent2ID: 'hall',
    parent3Description: 'plant',
    parent4ID: null,
  });
});
