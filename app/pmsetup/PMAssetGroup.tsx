/*
 * Shows one asset group as a screen: the path to it, its subgroups, routes and assets, and a bar
 * leading to its unscheduled tasks. One combined read fills all of this and runs again when the
 * tables it watches change. Subgroups open this same screen again on top of the stack, and the
 * crumbs find their way back through those stacked entries. The group itself comes from the route
 * parameters, so its title is there before the read ends.
 */
import { Images } from '@/app/constants/images';
import { PMAssetGroupMenuList } from '@/app/constants/menus';
import { PMChartRoute, PMSetupRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadState } from '@/app/kit/lists/ReadState';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { textsOf, translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { StoredAssetGroup, AssetLabel } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { COMPONENT_TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import type { RouteView } from '@/KorvaneLib/Database/tables/pm/RoutesTable';
import { type BreadCrumb, BreadCrumbs, crumbsDownTo } from './BreadCrumbs';
import { AddGroupMenu } from './CreateAssetGroup';
import { AssetPicture, CountBar, LargeTitle, RowIcon, SetupRow } from './rows';

declare global {
  // Merges this screen's parameters into the shared RouteParams type, from which ScreenProps and
  // the navigation calls take their types.
  interface RouteParams {
    [PMSetupRoute.PM_ASSET_GROUP]: { assetGroup: StoredAssetGroup };
  }
}

const text = textsOf('scenes.pmsetup.assetgroup');

/**
 * The three kinds are told apart by which property is present, so a member must carry just one of
 * them. renderMember tests for group, then route, and takes what remains as an asset.
 */
type Member = { key: string } & ({ group: StoredAssetGroup } | { route: RouteView } | { asset: AssetLabel });

/**
 * The reads do not depend on each other and run side by side. If one fails the whole read fails,
 * so the screen never shows a part of the group as if it were all. A group without a parent skips
 * the first read and gets null, which becomes an empty path.
 */
async function readGroup({ assetGroupID, parentID }: StoredAssetGroup) {
  const [parent, subgroups, routes, assets, unscheduled] = await Promise.all([
    parentID ? tables.AssetGroups.getAssetGroupParents(parentID) : null,
    tables.AssetGroups.getSubgroups(assetGroupID),
    tables.Routes.getRouteViewsByAssetGroup(assetGroupID),
    tables.AssetGroups.getAssetsInGroup(assetGroupID),
    tables.Asset.getAssetsWithUnscheduledTasksByAssetGroup(assetGroupID),
  ]);
  // The title doubles as the section key, so the three titles must differ in each language.
  const section = (title: string, data: Member[]) => ({ key: title, title, data });
  // Sections without members are kept, so their heading still shows with the empty notice in the
  // footer. Once a read has succeeded the list therefore always has three sections, and its own
  // ListEmptyComponent is left to waiting and failure.
  const sections = [
    section(
      text('types.subgroup'),
      subgroups.map((group) => ({ key: group.assetGroupID, group })),
    ),
    section(
      translator('global.entities.routes_plural'),
      routes.map((route) => ({ key: route.routeID, route })),
    ),
    section(
      text('types.assets'),
      assets.map((asset) => ({ key: asset.assetID, asset })),
    ),
  ];
  return { crumbs: crumbsDownTo(parent), sections, unscheduledCount: unscheduled.length };
}

/** One group of the tree, with its subgroups, routes and assets. */
export function PMAssetGroup({ navigation, route }: ScreenProps<typeof PMSetupRoute.PM_ASSET_GROUP>) {
  const { assetGroup } = route.params;
  const changes = useChanges('Routes', ...COMPONENT_TASK_VIEW_TABLES);
  const { value, error, again } = useRead(() => readGroup(assetGroup), [assetGroup, changes]);

  // Goes back to the ancestor's screen already in the stack instead of opening a second one. When
  // the ancestor has no screen there, the press does nothing.
  const backTo = ({ id }: BreadCrumb) => {
    const { routes } = navigation.getState();
    // The stack also holds screens without parameters or without a group, hence both tests before
    // the ID is compared.
    const index = routes.findIndex(
      ({ params }) => params && 'assetGroup' in params && params.assetGroup.assetGroupID === id,
    );
    // Pops all that lies above the match. With landing, A, B and C stacked and A pressed, the
    // length is 4 and the index 1, so 4 - 1 - 1 = 2 screens go and A is on top.
    if (index >= 0) navigation.pop(routes.length - 1 - index);
  };

  const renderMember = ({ item }: { item: Member }) => {
    if ('group' in item) {
      // push adds an entry even though the route name is the same as the current one. backTo needs
      // this, since it looks for a separate entry for each ancestor.
      const open = () => navigation.push(PMSetupRoute.PM_ASSET_GROUP, { assetGroup: item.group });
      return (
        <SetupRow left={<RowIcon name={Images.GROUP} />} title={item.group.description} onPress={open} />
      );
    }
    if ('route' in item) {
      const { routeID, routeName, componentTaskCount } = item.route;
      const open = () => navigation.push(PMSetupRoute.PM_ROUTE, { routeID });
      const icon = <RowIcon name={Images.DIRECTIONS} />;
      return <SetupRow left={icon} title={routeName} count={componentTaskCount} onPress={open} />;
    }
    const { asset } = item;
    const open = () => navigation.navigate(PMChartRoute.ASSET_PM_CHART, { asset });
    return <SetupRow left={<AssetPicture asset={asset} />} title={assetTitle(asset)} onPress={open} />;
  };

  // On an error the sections are emptied on purpose: only an empty list shows ReadState, and with
  // it the way to try again.
  return (
    <Page>
      <BreadCrumbs breadCrumbs={value?.crumbs} breadCrumbPressed={backTo} />
      <LargeTitle title={assetGroup.description} />
      <SectionListBase
        sections={value && !error ? value.sections : []}
        keyExtractor={(member) => member.key}
        renderItem={renderMember}
        renderSectionHeader={({ section }) => <ListTitle title={section.title} />}
        renderSectionFooter={({ section }) => (section.data.length === 0 ? <ListEmptyComponent /> : null)}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<ReadState value={value} error={error} again={again} isEmpty={false} />}
      />
      <CountBar
        title={text('unscheduledtasks')}
        count={value?.unscheduledCount ?? 0}
        onPress={() => navigation.push(PMSetupRoute.PM_ASSET_GROUP_UNSCHEDULED, { assetGroup })}
      />
      <AddGroupMenu menuList={PMAssetGroupMenuList} parentID={assetGroup.assetGroupID} />
    </Page>
  );
}
