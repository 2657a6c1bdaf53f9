/*
 * Tests the asset table against a real database that is built before each test and deleted after
 * it. The setup stores three live assets and a deleted one, with a make, a location and health
 * colours for them to point to. The tests then read lists, edit files, look at the patches waiting
 * to be sent, and check the edit screen, work orders and the section tree.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { Asset } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'assets.db' });
  await Asset.saveData([
    {
      assetID: 'pump',
      unitID: 'p-2',
      description: 'Pump 100%',
      assetMakeID: 'make',
      assetGroupIDs: ['north'],
    },
    { assetID: 'truck', unitID: 'P-10', description: 'Truck "Élan"', locationID: 'yard', healthScore: 50 },
    { assetID: 'crane', unitID: 'a-1', description: null, locationID: 'yard', assetGroupIDs: ['south', 'x'] },
    { assetID: 'scrap', unitID: 'a-0', locationID: 'yard', deleted: 1 },
  ]);
  await tables.AssetMake.saveData([{ assetMakeID: 'make', name: "O'Neil" }]);
  await tables.Location.saveData([
    { locationID: 'yard', name: 'Yard 7', latitude: '52.5', longitude: '13.4' },
  ]);
  await tables.AssetHealthEventColorTable.saveData([
    { assetHealthEventColorID: '1', hexCode: 'grey', minValue: -1, maxValue: -1 },
    { assetHealthEventColorID: '2', hexCode: 'red', minValue: 0, maxValue: 49 },
    { assetHealthEventColorID: '3', hexCode: 'green', minValue: 50, maxValue: 100 },
  ]);
});
// The connection is closed before the file is deleted, and the next test starts from the setup
// rows alone.
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'assets.db' });
});

/**
 * Each patch keeps its content as JSON text; this digs out just the changed fields. The setup's
 * saveData adds none, as the exact comparison further down shows.
 */
const patches = async () =>
  (await databaseService.getPostables()).patches.map(
    ({ changes }) => JSON.parse(String(changes)).patch.changes,
  );

test('the list names what assets point to, and narrows by search, filters and ids', async () => {
  const ids = async (...request: Parameters<typeof Asset.getAssetViewsByFilter>) =>
    (await Asset.getAssetViewsByFilter(...request)).map(({ assetID }) => assetID);
  const groups = (...picked: string[]) => ({
    filterProperties: [{ entityTableName: 'AssetGroups', value: picked.map((id) => ({ id })) }],
  });

  expect(await Asset.getAssetViews(['truck', 'pump'])).toMatchObject([
    { assetID: 'truck', locationName: 'Yard 7', latitude: 52.5, hexCode: 'green', assetMakeName: null },
    { assetID: 'pump', locationName: null, latitude: null, hexCode: 'grey', assetMakeName: "O'Neil" },
  ]);
  // Unit numbers sort as text and without regard to case: a-1, P-10, p-2. As numbers 2 would
  // precede 10, and by case P-10 would precede a-1. The deleted a-0 is left out.
  expect(await ids()).toEqual(['crane', 'truck', 'pump']);
  // The two words stand in different columns, the make's name and the description, and the
  // apostrophe must survive the way into SQL.
  expect(await ids({}, " o'neil PUMP ")).toEqual(['pump']);
  // Neither unit number nor description holds this word; both assets are found through their
  // location.
  expect(await ids({}, 'yard')).toEqual(['crane', 'truck']);
  // Picked groups are alternatives: the pump is in north, the crane in south.
  expect(await ids(groups('north', 'south'))).toEqual(['crane', 'pump']);
  // Search and filter must both hold, so the pump, which has no location, drops out.
  expect(await ids(groups('north', 'south'), 'yard')).toEqual(['crane']);
  // A filter on a table that the asset list does not know leaves the list as it was.
  expect(await ids({ filterProperties: [{ entityTableName: 'Tasks', value: [{ id: 'x' }] }] })).toHaveLength(
    3,
  );
  expect(await ids({ isPlaced: false })).toEqual(['pump']);
  expect(await ids({ isPlaced: true, exceptIDs: ['crane'] })).toEqual(['truck']);
  expect(await Asset.getAssetViewsByLocation('yard')).toHaveLength(2);
  expect(await Asset.getAssetViewsByLocation(null)).toEqual([]);
  expect(await Asset.getAssetView('scrap')).toBeNull();
  expect(await Asset.getAssetView(null)).toBeNull();

  // The crane sorts before the pump and passes the filter too, so the pump comes first here
  // because it is selected.
  const [first] = await Asset.getSelectionListItems({
    selectedIDs: ['pump'],
    filters: groups('north', 'south'),
  });
  expect(first).toMatchObject({ assetID: 'pump' });
  expect(Asset.getSelectionListItemTitle(first!)).toBe('p-2 - Pump 100%');
});

test('edits of the files keep each other, and the former profile image stays an attachment', async () => {
  const file = async () => tables.File.getNewRecord();
  const [a, b, c] = [await file(), await file(), await file()];
  // Both calls start from the same stored list. Neither may overwrite the other's file.
  await Promise.all([Asset.addAttachments('pump', [a]), Asset.addAttachments('pump', [b])]);
  await Asset.editAttachment('pump', a.fileID!, c.fileID!);
  // The id to be replaced is not attached, so nothing changes and lost does not appear in the list
  // below.
  await Asset.editAttachment('pump', 'unknown', 'lost');
  // This sets the image without attaching it; old enters the list when the next line replaces it.
  await Asset.setAssetImage('pump', 'old');
  const asset = await Asset.setProfileImage('pump', b);
  expect(asset.assetImageID).toBe(b.fileID);
  expect(JSON.parse(String(asset.fileIDs))).toEqual([c.fileID, b.fileID, 'old']);
  expect(await Asset.deleteAttachment('pump', 'old')).toMatchObject({
    fileIDs: JSON.stringify([c.fileID, b.fileID]),
  });
});

// The asset is stored with all three fields, but the patch holds the notes alone.
test('make and model are kept on the device, but only their ids are sent', async () => {
  await Asset.changeEntity('pump', { make: 'Own text', model: 'M1', notes: 'new' });
  expect(await patches()).toEqual([{ notes: 'new' }]);
  expect(await Asset.getEntity('pump')).toMatchObject({ make: 'Own text', model: 'M1' });
});

test('the edit screen gets a record for everything the asset points to, there or not', async () => {
  await tables.AssetClasses.saveData([{ assetClassID: 'class', name: 'Gone', deleted: 1 }]);
  await tables.Employee.saveData([
    { employeeID: 'ann', firstName: 'Ann "A"', lastName: 'Lee' },
    { employeeID: 'cher', firstName: 'Cher' },
  ]);
  // The stored make text loses to the name of the make row, and the deleted class comes back as a
  // record with empty fields.
  await Asset.changeEntity('pump', {
    make: 'typed once',
    assetClassID: 'class',
    responsibleEmployeeID: 'ann',
    supervisorEmployeeID: 'cher',
  });
  // The id is given in capitals and still finds the asset. The quotes in the first name must come
  // through unharmed, and a missing last name leaves no trailing blank.
  expect(await Asset.getAssetData('PUMP')).toMatchObject({
    make: "O'Neil",
    model: null,
    fileIDs: [],
    assetMake: { id: 'make', assetMakeID: 'make', name: "O'Neil" },
    assetClass: { id: '', assetClassID: '', name: '' },
    responsibleEmployee: { responsibleEmployeeID: 'ann', name: 'Ann "A" Lee' },
    supervisorEmployee: { supervisorEmployeeID: 'cher', name: 'Cher' },
    location: { id: '', latitude: '' },
  });
  expect(await Asset.getAssetData('unknown')).toBeNull();
});

test('the assets along a work order come in the order of its tasks', async () => {
  // Task 3 is deleted and not completed. If it counted, the truck could not be complete.
  await tables.Tasks.saveData([
    { taskID: '1', workOrderID: 'wo', assetID: 'truck', workOrderSequence: 2, completedOn: '2024-05-01' },
    { taskID: '2', workOrderID: 'wo', assetID: 'pump', workOrderSequence: 1, completedOn: '2024-05-01' },
    { taskID: '3', workOrderID: 'wo', assetID: 'truck', workOrderSequence: 3, deleted: 1 },
    { taskID: '4', workOrderID: 'other', assetID: 'pump' },
  ]);
  expect(await Asset.getAssetsByTaskWorkOrder('wo')).toMatchObject([
    { assetID: 'pump', complete: 1, locName: '', latitude: null },
    { assetID: 'truck', complete: 1, locName: 'Yard 7', latitude: 52.5 },
  ]);
  expect(await Asset.getAssetByTask('4')).toMatchObject({ assetID: 'pump' });
});

test('the section tree takes whole assets, with their sections as JSON', async () => {
  await tables.AssetSections.saveData([
    { assetSectionID: 's1', assetID: 'pump', name: 'Left, "upper"' },
    { assetSectionID: 's2', assetID: 'pump', name: 'Right' },
  ]);
  // Unlike the lists, the tree also holds the deleted asset.
  const tree = await Asset.getAssetAssetSections();
  expect(tree.map(({ id, hasChildren }) => [id, hasChildren])).toEqual([
    ['scrap', 0],
    ['crane', 0],
    ['truck', 0],
    ['pump', 1],
  ]);
  const [pump] = await Asset.getAssetAssetSections('100%');
  expect(pump!.name).toBe('p-2 - Pump 100%');
  // The children are JSON objects joined by commas without outer brackets, so the reader adds
  // them. The comma and quotes in the first name would break any plain splitting.
  expect(JSON.parse(`[${pump!.children}]`)).toEqual([
    { id: 's1', name: 'Left, "upper"', assetID: 'pump' },
    { id: 's2', name: 'Right', assetID: 'pump' },
  ]);
});
