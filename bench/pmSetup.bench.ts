/*
 * Prints how long the queries for routes, groups and unscheduled tasks take on a fleet that is
 * added to the large company. The fleet is one asset group whose assets each have as many tasks on
 * a single route as on none. There is no bare side: each query is read once for its count and then
 * timed three times, and the best time is printed.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import type { ComponentTaskRow } from '@/KorvaneLib/Database/tables/pm/ComponentTasksTable';
import { sql } from '@/platform/database/sql';
import { time } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchPMSetup.db';
const ASSETS = 168;
const COMPONENTS = 20;
const TASKS = 5;
const routeID = 'long round';
const assetGroupID = 'fleet';
/**
 * Filled by `addFleet`, long after the table of cases is built, so a case may read it only inside
 * its function.
 */
let assetIDs: string[];

const times = (count: number) => Array.from({ length: count }, (_, index) => index);

/** A group whose assets have 16,800 tasks on one route, and as many on none. */
async function addFleet(): Promise<void> {
  const { db } = tables.Asset;
  const assets = await db.getData2<{ assetID: string }>(
    'Asset',
    sql`SELECT assetID FROM Asset LIMIT ${ASSETS}`,
  );
  // A task of the sample serves as the pattern for the new ones, which replace just its ids and
  // its frequency. The sample must therefore hold at least one.
  const like = (await db.getItemByQuery2<ComponentTaskRow>(
    'ComponentTasks',
    sql`SELECT * FROM ComponentTasks`,
  ))!;
  assetIDs = assets.map(({ assetID }) => assetID);
  await tables.Routes.saveData([{ routeID, routeName: 'Long round' }]);
  await tables.AssetGroups.saveData([{ assetGroupID, description: 'Fleet' }]);
  for (const assetID of assetIDs) {
    const components = times(COMPONENTS).map((index) => ({
      componentID: `${assetID} ${index}`,
      assetID,
      applicationTypeID: like.applicationTypeID,
    }));
    // Ten tasks for each component, from 7 to 70 days apart. With 20 components that is 200 for an
    // asset and 33,600 for the group.
    const tasks = components.flatMap(({ componentID }) =>
      times(2 * TASKS).map((index) => ({
        ...like,
        componentTaskID: `${componentID} ${index}`,
        componentID,
        frequencyDays: 7 * (index + 1),
      })),
    );
    await tables.AssetGroupAssetTable.saveData([{ assetGroupAssetID: assetID, assetGroupID, assetID }]);
    await tables.Components.saveData(components);
    await tables.ComponentTasks.saveData(tasks);
    // Every second task goes on the route. As each component has an even number of them, the same
    // ones are picked everywhere: those of 7, 21, 35, 49 and 63 days are on it, those of 14, 28,
    // 42, 56 and 70 stay unscheduled.
    await tables.ComponentTaskRoutes.saveData(
      tasks
        .filter((_, index) => index % 2 === 0)
        .map(({ componentTaskID }) => ({ mobileID: componentTaskID, componentTaskID, routeID })),
    );
  }
}

beforeAll(async () => {
  // The fleet borrows its assets and its pattern task from the company, so that has to be there
  // first.
  await openLargeCompany(file);
  await addFleet();
});
afterAll(() => closeLargeCompany(file));

test.each([
  ['cards of a route with 16,800 tasks', () => tables.ComponentTasks.getAssetsOnRoute(routeID)],
  ['rows of one asset on it', () => tables.ComponentTasks.getComponentTaskViewsByRoute(routeID, assetIDs[0])],
  ['routes with their counts', () => tables.Routes.getRouteViews()],
  ['routes of a group', () => tables.Routes.getRouteViewsByAssetGroup(assetGroupID)],
  [
    'assets of it with unscheduled tasks',
    () => tables.Asset.getAssetsWithUnscheduledTasksByAssetGroup(assetGroupID),
  ],
  ['unscheduled frequencies of it', () => tables.ComponentTasks.getUnscheduledFrequencies(assetGroupID)],
])('the %s', async (what, read: () => Promise<unknown[]>) => {
  const { length } = await read();
  const best = Math.min(await time(read), await time(read), await time(read));
  process.stdout.write(`The ${length} ${what}, in the large company: ${best.toFixed(1)} ms\n`);
});
