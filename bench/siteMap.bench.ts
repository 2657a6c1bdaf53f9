/*
 * Compares the script time that one changed asset costs on an open map of 4,000 points with the
 * same change among 100. Each map gets an app of its own, which is filled through the local
 * tables, goes online to open the map and is offline again before anything is measured. What comes
 * back is a function that renames one asset and waits until the new name is on the map.
 */
import type { App } from '@/e2e/appTest';
import { press } from '@/e2e/steps/screen';
import { openTool } from '@/e2e/steps/tools';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { compareMeasured } from './compare';
import { openInside } from './insideApp';
import { scriptTimer } from './scriptTime';

const SITE = 'Alder Ridge site';

async function addPoints({ site, count }: { site: string; count: number }): Promise<void> {
  const { Asset, AssetGroupAssetTable, AssetGroups } = window.benchExport<Tables>('tables');
  const { assetGroupID } = (await AssetGroups.getAssetGroups()).find(
    ({ description }) => description === site,
  )!;
  const assets = Array.from({ length: count }, (_, index) => ({
    assetID: `point ${index}`,
    unitID: `P-${index}`,
    deleted: 0,
  }));
  await Asset.saveEntitiesLocally(assets);
  // The steps of 37 and 53 scatter the points: number 100 lies at 5 + 3700 % 310 = 295 and 5 +
  // 5300 % 180 = 85. A pair of coordinates returns only after 5,580 points, so 4,000 of them never
  // coincide.
  await AssetGroupAssetTable.saveEntitiesLocally(
    assets.map(({ assetID }, index) => ({
      assetGroupAssetID: assetID,
      assetGroupID,
      assetID,
      xHealthCoordinate: 5 + ((index * 37) % 310),
      yHealthCoordinate: 5 + ((index * 53) % 180),
    })),
  );
}

const apps: App[] = [];
afterAll(() => Promise.all(apps.map((app) => app.close())));

/** Gives the way to change one of so many assets on a map. */
async function mapWithPoints(count: number): Promise<() => Promise<number>> {
  const app = await openInside('lead@sample.test', false);
  // Noted before the steps that may fail, so that afterAll closes this app even then.
  apps.push(app);
  await app.page.evaluate(addPoints, { site: SITE, count });
  // The site's image comes from the server.
  await app.goOnline();
  await openTool(app, 'Asset Maps');
  await press(app, SITE);
  await app.byID(`P-${count - 1} Point`).waitFor({ state: 'attached' });
  await app.goOffline();
  const measure = await scriptTimer(app);
  let change = 0;
  const changeAsset = async () => {
    // A new name each time, since the wait below would end at once on a name already shown.
    const unitID = `Changed ${(change += 1)}`;
    await app.page.evaluate(
      (name) =>
        window
          .benchExport<Tables>('tables')
          .Asset.saveEntityLocally({ assetID: 'point 0', unitID: name, deleted: 0 }),
      unitID,
    );
    await app.byID(`${unitID} Point`).waitFor({ state: 'attached' });
  };
  return () => measure(changeAsset);
}

test('an open site map', async () => {
  await compareMeasured('Script time when one asset changes on a site map, 4,000 points against 100', {
    ours: await mapWithPoints(4000),
    bare: await mapWithPoints(100),
    goal: 5,
  });
});
