import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { time } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchPMSetup.db';
let busiest: { routeID: string; assetGroupID: string };
beforeAll(async () => {
  await openLargeCompany(file);
  busiest = (await tables.Routes.db.getItemByQuery2<typeof busiest>(
    'Routes',
    sql`SELECT
      (SELECT routeID FROM ComponentTaskRoutes GROUP BY routeID ORDER BY COUNT(*) DESC) AS routeID,
      (SELECT assetGroupID FROM AssetGroupAsset GROUP BY assetGroupID ORDER BY COUNT(*) DESC) AS assetGroupID`,
  ))!;
});
afterAll(() => closeLargeCompany(file));

test.each([
  ['assets of a route', () => tables.ComponentTasks.getAssetsOnRoute(busiest.routeID)],
  ['routes of a group', () => tables.Routes.getRouteViewsByAssetGroup(busiest.assetGroupID)],
  [
    'unscheduled frequencies of a group',
    () => tables.ComponentTasks.getUnscheduledFrequencies(busiest.assetGroupID),
  ],
])('the %s', async (what, read: () => Promise<unknown[]>) => {
  const { length } = await read();
  const best = Math.min(await time(read), await time(read), await time(read));
  process.stdout.write(`The ${length} ${what}, in the large company: ${best.toFixed(1)} ms\n`);
});
