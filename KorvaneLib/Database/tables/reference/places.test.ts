/*
 * Checks how places get their display names, where an address takes its state and country from,
 * and how the locations of an asset are listed. The tests write rows through the table objects and
 * read them back from a real database.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

// Each test gets its own database, so the short ids can be used again; the connection is closed
// before the file is deleted.
beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'places.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'places.db' });
});

// A name of blanks counts as none. The street comes next, and the coordinates only when that is
// blank too.
test.each([
  [{ name: ' ', street: '5 "Old" Rd', latitude: '1' }, '5 "Old" Rd'],
  [{ name: ' ', street: ' ', latitude: '1.5', longitude: '-2' }, '1.5, -2'],
  [{ name: null }, '(UNKNOWN)'],
])('a location without a name: %j', (row, name) => {
  expect(tables.Location.getDisplayName(row)).toBe(name);
});

test('an address takes its country from the state, not from its own columns', async () => {
  await tables.States.saveData([{ stateID: 'qc', name: 'Québec', countryID: 'ca' }]);
  await tables.Countries.saveData([
    { countryID: 'ca', name: 'Canada' },
    { countryID: 'us', name: 'USA' },
  ]);
  // Address 'a' contradicts its state on purpose: 'us' against the 'ca' of 'qc'. The state of 'b'
  // has no row, so its old texts must give way to null.
  await tables.Addresses.saveData([
    { addressID: 'a', street: 'Rue 1', stateID: 'qc', state: 'old', countryID: 'us' },
    { addressID: 'b', stateID: 'gone', state: 'old', countryID: 'us' },
  ]);
  expect(await tables.Addresses.getAddressByID('a')).toMatchObject({ state: 'Québec', country: 'Canada' });
  expect(await tables.Addresses.getAddressByID('b')).toMatchObject({ state: null, country: null });
});

test('the places of an asset, the latest first, and who else is there', async () => {
  const { AssetLocation, Location, Asset } = tables;
  await Location.saveData([
    { locationID: 'yard', name: "Miller's yard" },
    { locationID: 'hall', isDeleted: 1 },
  ]);
  // As text, the hall's time sorts before the yard's, but 23:00 at -05:00 is 04:00 UTC on May 2,
  // three hours after it. The row without a location must not show up in the history.
  await AssetLocation.saveData([
    { assetLocationID: '1', assetID: 'a', locationID: 'hall', updatedOn: '2024-05-01T23:00:00-05:00' },
    { assetLocationID: '2', assetID: 'a', locationID: 'yard', updatedOn: '2024-05-02T01:00:00+00:00' },
    { assetLocationID: '3', assetID: 'a', locationID: null, updatedOn: '2024-05-03T01:00:00+00:00' },
  ]);
  // This adds a visit dated later than the others, so 'yard' comes first and again last.
  await AssetLocation.saveAssetLocation('a', 'yard');
  const history = await AssetLocation.getAssetLocationViews('a');
  expect(history.map((row) => row.locationID)).toEqual(['yard', 'hall', 'yard']);
  // Four rows were written for the asset, yet one creation waits for its upload.
  expect((await databaseService.getPostables()).posts).toHaveLength(1);

  await Asset.saveData([
    { assetID: 'a', locationID: 'yard' },
    { assetID: 'b', locationID: 'yard' },
    { assetID: 'c', locationID: 'yard', deleted: 1 },
    { assetID: 'd', locationID: 'hall' },
  ]);
  // Of the three at the yard, 'a' is left out by the list and 'c' is deleted.
  const others = await AssetLocation.getOtherAssetsAtLocation('yard', ['a']);
  expect(others.map((asset) => asset.assetID)).toEqual(['b']);
});
