/*
 * Shows one route with its tasks, as asset cards gathered under their asset groups. The route and
 * its assets are read together and shaped into sections for the card list, while the tasks
 * themselves are read by each card as it unfolds.
 */
import type { PMSetupRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { groupBy } from '@/app/kit/lists/groupBy';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import { COMPONENT_TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import { AssetCardList } from './AssetCardList';
import { LargeTitle } from './rows';

declare global {
  interface RouteParams {
    [PMSetupRoute.PM_ROUTE]: { routeID: string };
  }
}

async function readRoute(routeID: string) {
  const [route, assets] = await Promise.all([
    tables.Routes.getEntity(routeID),
    tables.ComponentTasks.getAssetsOnRoute(routeID),
  ]);
  // An asset in several groups appears under each, so its key includes the group: a1 in g1 and g2
  // gives "g1 a1" and "g2 a1", and the two cards unfold separately. The first asset of a group
  // supplies its title. The routeID put on each card makes it read its tasks by route.
  const sections = groupBy(assets, (asset) => asset.assetGroupID).map(({ key, data }) => ({
    key: `group ${key}`,
    title: data[0].assetGroupDescription || translator('scenes.pmsetup.pmroute.nogroup'),
    data: data.map((asset) => ({
      ...asset,
      key: `${key} ${asset.assetID}`,
      description: asset.description || translator('scenes.reliability.tasklist.noasset'),
      routeID,
    })),
  }));
  // A route that is not found leaves the name undefined instead of failing the read.
  return { name: route?.routeName, sections };
}

/** The tasks on a route, by asset group and asset. */
export function PMRoute({ route }: ScreenProps<typeof PMSetupRoute.PM_ROUTE>) {
  const { routeID } = route.params;
  const { value, error, again } = useRead(
    () => readRoute(routeID),
    [routeID, useChanges('Routes', ...COMPONENT_TASK_VIEW_TABLES)],
  );
  return (
    <Page>
      <ReadState value={value} error={error} again={again} isEmpty={false} />
      {value ? (
        <>
          <LargeTitle title={value.name} />
          <AssetCardList sections={value.sections} />
        </>
      ) : null}
    </Page>
  );
}
