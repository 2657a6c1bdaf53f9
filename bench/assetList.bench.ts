/*
 * Checks that reads around the asset list hardly slow down as a company grows from 100 assets to
 * 20,000. Each size has its own database file, filled once before the tests and deleted after
 * them. Since one `databaseService` serves both, `inCompany` opens a file for a piece of work and
 * closes it again, and the sizes take turns.
 */
import { getAssetData } from '@/app/assets/list/useAssetSearch';
import { AssetFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import { pinsOf } from '@/app/widgets/maps/places';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { compareMeasured, time } from './compare';

const sizes = [20_000, 100];
const fileOf = (size: number) => ({ dbFileName: `benchAssets${size}.db` });

/** Fifty places, and a hundred assets on the map of each group. */
async function addAssets(size: number) {
  // The asset with index 7 stands at place 7, as do 57, 107 and so on: 400 assets in the large
  // file, two in the small one. Group 0 links assets 0 to 99 in both files, so its map has equally
  // many points.
  const indexes = Array.from({ length: size }, (_, index) => index);
  const lists = {
    Location: indexes.slice(0, 50).map((index) => ({
      locationID: `place ${index}`,
      name: `Place ${index}`,
      latitude: `40.${index}`,
      longitude: '-100',
    })),
    Asset: indexes.map((index) => ({
      assetID: `asset ${index}`,
      unitID: `U-${index}`,
      description: 'Pump',
      locationID: `place ${index % 50}`,
      healthScore: index % 100,
      deleted: 0,
    })),
    AssetGroups: [{ assetGroupID: 'group 0', parentID: 'site', xHealthCoordinate: 1, yHealthCoordinate: 1 }],
    AssetGroupAsset: indexes.map((index) => ({
      assetGroupAssetID: `link ${index}`,
      assetID: `asset ${index}`,
      assetGroupID: `group ${Math.floor(index / 100)}`,
      xHealthCoordinate: 1,
      yHealthCoordinate: 1,
    })),
  };
  for (const [tableName, entities] of Object.entries(lists))
    await databaseService.mergeEntities({ tableName, entities });
}

async function inCompany<Result>(size: number, work: () => Promise<Result>): Promise<Result> {
  await databaseService.createDatabaseIfNotExists(fileOf(size));
  // Closes the file even when the work fails, so that the next size doesn't meet an open
  // connection.
  return work().finally(() => databaseService.closeDatabaseConnection({}));
}

beforeAll(async () => {
  // One after the other, because the sizes share a connection.
  for (const size of sizes) await inCompany(size, () => addAssets(size));
});
afterAll(async () => {
  for (const size of sizes) await databaseService.deleteDatabase(fileOf(size));
});

const reads = {
  'The list of assets with its pins': async () =>
    pinsOf(await getAssetData({}, '', { template: AssetFilterTemplate })),
  'The points of a site image': () =>
    Promise.all([tables.Asset.getAssetPoints('group 0'), tables.AssetGroups.getAssetGroupPoints('site')]),
  'Whether a location has assets': () => tables.AssetLocation.hasAssets('place 7'),
};

test.each(Object.entries<() => Promise<unknown>>(reads))('%s', async (what, read) => {
  // The first read of a file that was just opened fills its cache.
  const measured = (size: number) => () => inCompany(size, () => read().then(() => time(read)));
  // Opening, the first read and closing are not in the figure; `time` wraps the second read alone.
  await compareMeasured(`${what}, 20,000 assets against 100`, {
    ours: measured(20_000),
    bare: measured(100),
    goal: 1.5,
  });
});
