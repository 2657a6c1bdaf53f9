/*
 * Checks certification counts, filter text and expiry dates. The first test seeds a temporary
 * database with certifications, assets and holdings, then reads the same holdings back per
 * certification, per holder and per asset. Expiry days are offsets from today, so the expected
 * counts hold on whatever day the test runs. The other two tests call pure functions and need no
 * rows, though the database hooks run around them as well.
 */
import dayjs from 'dayjs';

import { CertificationTypesEnum, getCertificationTypeName } from '@/app/constants/certifications';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { filterCertificationStatus } from './certificationQueries';
import { getExpirationDateFromCertificationDate } from './expirationDate';

const { Asset, CertificationsTable, CertificationInstancesTable } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'certifications.db' }));
// The connection is closed before its file is deleted. Each test then starts from a new file, so
// fixed ids such as 'lift' can't collide with rows of an earlier test.
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'certifications.db' });
});

const picked = (...ids: string[]) => ids.map((id) => ({ id }));
/**
 * Counts from the local date, as the queries do with date('now', 'localtime'); a UTC day here
 * could be one off near midnight.
 */
const day = (offset: number) => dayjs().add(offset, 'day').format('YYYY-MM-DD');

test('holdings are counted by their state, and holders found by it', async () => {
  const { id: certificationType } = CertificationTypesEnum.ASSET;
  // Only lift has a notice period. Without one a holding is never "expiring soon", however near
  // its last day is.
  await CertificationsTable.saveData([
    { certificationID: 'lift', name: 'lift', certificationType, daysOutToNotify: 30 },
    { certificationID: 'crane', name: 'Crane', certificationType },
    { certificationID: 'gone', name: 'Gone', certificationType, deleted: 1 },
  ]);
  // The lower-case unit b matters for the order expected below: a plain binary sort on unitID
  // would give A, C, b.
  await Asset.saveData([
    { assetID: 'a', unitID: 'A' },
    { assetID: 'b', unitID: 'b', assetGroupIDs: ['north'] },
    { assetID: 'c', unitID: 'C' },
    { assetID: 'scrap', unitID: 'D', deleted: 1 },
  ]);
  const instance = (id: string, certificationID: string, entityID: string, expires: number | null) => ({
    certificationInstanceID: id,
    certificationID,
    entityID,
    certifiedOn: '2020-01-01',
    expiresOn: expires === null ? null : day(expires),
  });
  // Holdings 1 to 4 probe the edges of lift's 30 days: offset 0 is still not expired, 30 is the
  // first day of notice, 31 is one day too early for it, and -1 is expired. Holding 6 belongs to a
  // deleted certification and 7 to a deleted asset, so neither may count. Holding 8 is both
  // revoked and expired.
  await CertificationInstancesTable.saveData([
    instance('1', 'lift', 'a', 0),
    instance('2', 'lift', 'a', 30),
    instance('3', 'lift', 'a', 31),
    instance('4', 'lift', 'b', -1),
    instance('5', 'crane', 'b', 1),
    instance('6', 'gone', 'b', -1),
    instance('7', 'crane', 'scrap', -1),
    { ...instance('8', 'lift', 'b', -1), revokedOn: day(-2) },
  ]);

  // Lift has holdings 1, 2, 3, 4 and 8: 4 and 8 are expired, since revoking doesn't hide expiry,
  // and 1 and 2 are expiring soon. Crane keeps only holding 5.
  expect(await CertificationsTable.getCertificationSummaries()).toMatchObject([
    { certificationID: 'crane', totalCount: 1, expiredCount: 0, expiringSoonCount: 0 },
    { certificationID: 'lift', totalCount: 5, expiredCount: 2, expiringSoonCount: 2 },
  ]);
  const holders = await CertificationInstancesTable.getCertificationInstances('crane');
  expect(holders.map(({ entityID }) => entityID)).toEqual(['b']);
  // Lift alone would pass the expired filter, but it is of the asset type. The empty result shows
  // that the two filters are combined with AND.
  expect(
    await CertificationsTable.getCertificationSummaries({
      certificationStatus: picked('expired'),
      certificationTypes: [{ id: CertificationTypesEnum.CLIENT.id }],
    }),
  ).toEqual([]);

  // Asset b counts 4, 5 and 8. Asset c has no holdings and must still appear, with zeros.
  expect(await Asset.getAssetCertificationSummaries()).toMatchObject([
    { assetID: 'a', totalCount: 3, expiredCount: 0, expiringSoonCount: 2 },
    { assetID: 'b', totalCount: 3, expiredCount: 2, expiringSoonCount: 0 },
    { assetID: 'c', totalCount: 0, expiredCount: 0, expiringSoonCount: 0 },
  ]);
  const valid = { certificationStatus: picked('valid'), assetGroups: picked('north') };
  // Asset a also has a valid holding, number 3, but isn't in the north group. Asset b qualifies
  // through holding 5 although its other holdings are expired: one holding in a picked state is
  // enough.
  expect(await Asset.getAssetCertificationSummaries(valid)).toMatchObject([{ assetID: 'b' }]);
});

test('the condition on the state keeps its order whatever was picked first', () => {
  const text = (...ids: string[]) => filterCertificationStatus({ certificationStatus: picked(...ids) }).sql;
  // The order comes from the fixed list of conditions, not from the picks, and an unknown id is
  // dropped.
  expect(text('valid', 'nonsense', 'expired')).toBe('AND (expiredCount > 0 OR validCount > 0)');
  // With no known id left there is no condition at all, so the statement returns everything rather
  // than nothing.
  expect(text('nonsense')).toBe('');
});

test('a renewable certification expires after its period', () => {
  // Starts from a renewable certification without a period, and each case overrides what it needs.
  // A null result turns into undefined through the optional call.
  const expires = (certification: object, date = '2023-08-31') =>
    getExpirationDateFromCertificationDate(
      { renewable: 1, interval: null, frequency: null, ...certification },
      dayjs(date),
    )?.format('YYYY-MM-DD');
  // Six months after 31 August would be 31 February, so the date is clamped to the last day of
  // that month, the 29th in a leap year.
  expect(expires({ interval: 6, frequency: 2 })).toBe('2024-02-29');
  expect(expires({ interval: 2, frequency: 1 })).toBe('2023-09-14');
  // Without a complete period the holding expires on the day it was certified; an unknown
  // frequency, as in the next case, does the same.
  expect(expires({ frequency: 2 })).toBe('2023-08-31');
  expect(expires({ interval: 6, frequency: 9 })).toBe('2023-08-31');
  expect(expires({ renewable: 0, interval: 6, frequency: 2 })).toBeUndefined();
  expect(getCertificationTypeName(650)).toBe('Certification');
  expect(getCertificationTypeName(0)).toBe('');
});
