/*
 * Checks what follows a scanned code: the entity it leads to, the presence it records and the
 * order of an asset's rows. The first two run against a real database that is filled once and
 * shared, so the tests lean on the same identifiers; the last needs no database.
 */
import { SET_CURRENT_USER } from '@/app/constants/actionTypes';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { getAssetDetailsData } from './getAssetDetailsData';
import { getEtityDetailsFromScanCode } from './getEtityDetailsFromScanCode';
import { recordPresence } from './recordPresence';

// The database must exist before the rows are saved. The asset is stored as 'Pump' but its
// identifier says 'pump', and 'gone' has no product row, so both cases can be tested.
beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'lookup.db' });
  await tables.Asset.saveData([{ assetID: 'Pump', unitID: 'P-1' }]);
  await tables.Identifiers.saveData([
    { identifierID: '1', code: 'asset', entityID: 'pump', entityTypeID: 150 },
    { identifierID: '2', code: 'part', entityID: 'gone', entityTypeID: 1870 },
    { identifierID: '3', code: 'component', entityID: 'seal', entityTypeID: 770 },
  ]);
});
// The connection is closed before its file is deleted.
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'lookup.db' });
});

test('a code leads to an asset or a part, stored or not; all others are told', async () => {
  expect(await getEtityDetailsFromScanCode('ASSET')).toMatchObject({
    type: 'Asset',
    entity: { unitID: 'P-1' },
  });
  expect(await getEtityDetailsFromScanCode('part')).toEqual({ type: 'Products', entity: undefined });
  // A part that isn't stored still counts as found, so no alert may have appeared yet.
  expect(currentAlert()).toBeNull();
  expect(await getEtityDetailsFromScanCode('component')).toBeNull();
  expect(currentAlert()?.message).toBe('Failed to find an associated inventory item');
});

test('only whoever scans an asset has been there', async () => {
  // Without a user recordPresence returns early and records nothing.
  store.dispatch({ type: SET_CURRENT_USER, payload: { userID: 'ann' } } as never);
  for (const code of ['asset', 'part', 'unknown']) await recordPresence(code);
  // Asks for the part's id too, so a presence wrongly recorded for it would show up.
  const actions = await tables.PresenceAction.getRecentPresenceActionsByAssets(['pump', 'gone'], 'ann');
  // The label spells its id in other letters.
  expect(actions.map(({ presentAtEntityID }) => presentAtEntityID)).toEqual(['Pump']);
});

test('the pinned rows of an asset lead, in their order', () => {
  const asset = {
    type: { name: 'Pump' },
    make: 'Atlas',
    vin: '1FT',
    hours: 0,
    yearManufactured: 0,
    region: null,
    serialNumber: '',
  };
  // Hours of 0 stay as a row, while a year of 0, an empty serial number and a null region are
  // dropped.
  const ids = (pinned?: string) => getAssetDetailsData(asset, pinned).map(({ id }) => id);
  expect(ids()).toEqual(['assetType.name', 'assetMake.name', 'vin', 'hours']);
  // The pinned region has no value here, so its id is skipped and leaves no gap.
  expect(ids('["vin","region.name","assetType.name"]')).toEqual([
    'vin',
    'assetType.name',
    'assetMake.name',
    'hours',
  ]);
  // Text that can't be parsed counts as no pins at all.
  expect(ids('not a list')).toEqual(ids());
});
