/*
 * Draws the PM setup landing page: two tabs, one with the groups read with a null parent and one
 * with the routes, above a bar that counts the assets outside any group. Both tabs hand their
 * reading to SearchedList, which filters the rows in memory, and report a pressed row upwards, so
 * navigation happens in PMSetupScreen alone. Reads take a useChanges value as their dependency,
 * which ties them to changes in the named tables.
 */
import { PMSetupMenuList } from '@/app/constants/menus';
import { PMSetupRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { TopTabs } from '@/app/kit/navigation/TopTabs';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { StoredAssetGroup } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import type { RouteView } from '@/KorvaneLib/Database/tables/pm/RoutesTable';
import { AddGroupMenu } from './CreateAssetGroup';
import { CountBar, SetupRow } from './rows';
import { SearchedList } from './SearchedList';

/**
 * Each screen adds its own entry to this global interface by declaration merging; undefined means
 * that the route takes no parameters.
 */
declare global {
  interface RouteParams {
    [PMSetupRoute.LANDING]: undefined;
  }
}

/**
 * Kept outside the component so that the array stays the same object over renders. SearchedList
 * has it among its useMemo dependencies, and an array written inline would run the search again on
 * each render.
 */
const GROUP_FIELDS = ['description'] as const;
const ROUTE_FIELDS = ['routeName'] as const;

function PMAssetGroupList({ assetGroupClicked }: { assetGroupClicked: (group: StoredAssetGroup) => void }) {
  const groups = useRead(() => tables.AssetGroups.getSubgroups(null), [useChanges('AssetGroups')]);
  return (
    <Page>
      <SearchedList
        source={groups}
        fields={GROUP_FIELDS}
        keyOf={(group) => group.assetGroupID}
        renderRow={(group) => <SetupRow title={group.description} onPress={() => assetGroupClicked(group)} />}
      />
    </Page>
  );
}

function PMRouteList({ routeClicked }: { routeClicked: (route: RouteView) => void }) {
  // A route row shows componentTaskCount beside its name, so the read depends on more tables than
  // Routes. A table left out of this list would no longer prompt a new read when its rows change.
  const routes = useRead(
    () => tables.Routes.getRouteViews(),
    [
      useChanges(
        'Routes',
        'ComponentTaskRoutes',
        'ComponentTasks',
        'Components',
        'Asset',
        'ApplicationTypes',
      ),
    ],
  );
  return (
    <Page>
      <SearchedList
        source={routes}
        fields={ROUTE_FIELDS}
        keyOf={(route) => route.routeID}
        renderRow={(route) => (
          <SetupRow
            title={route.routeName}
            count={route.componentTaskCount}
            onPress={() => routeClicked(route)}
          />
        )}
      />
    </Page>
  );
}

/** The groups at the top of the tree, the routes, and the way to the assets without a group. */
export function PMSetupScreen({ navigation }: ScreenProps<typeof PMSetupRoute.LANDING>) {
  // Until the read has a value the count is 0, and CountBar is disabled at 0, so the bar can't be
  // pressed before the number is there.
  const { value: ungrouped = 0 } = useRead(
    () => tables.AssetGroups.countUngroupedAssets(),
    [useChanges('Asset')],
  );
  // The group travels as the whole row, as it was when pressed, whereas openRoute below passes
  // only the key.
  const openGroup = (assetGroup: StoredAssetGroup) =>
    navigation.push(PMSetupRoute.PM_ASSET_GROUP, { assetGroup });
  const openRoute = ({ routeID }: RouteView) => navigation.push(PMSetupRoute.PM_ROUTE, { routeID });
  return (
    <Page>
      <TopTabs
        tabs={[
          {
            title: translator('global.entities.assetgroups_plural'),
            content: <PMAssetGroupList assetGroupClicked={openGroup} />,
          },
          {
            title: translator('global.entities.routes_plural'),
            content: <PMRouteList routeClicked={openRoute} />,
          },
        ]}
      />
      <CountBar
        title={translator('scenes.pmsetup.assetsnotingroup')}
        count={ungrouped}
        onPress={() => navigation.push(PMSetupRoute.PM_UNGROUPED_ASSETS)}
      />
      <AddGroupMenu menuList={PMSetupMenuList} />
    </Page>
  );
}
