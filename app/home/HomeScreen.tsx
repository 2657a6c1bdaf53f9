import { AppRoute, type HomeRoute, TabRoute, ToolsRoute } from '@/app/constants/routes';
import { MenuSettingIDs, type MenuSettingID } from '@/app/constants/tabs';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { switchTab } from '@/app/kit/navigation/switchTab';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { moveToOpenJobsScreen } from '@/app/store/uiChanges';
import { AnnouncementStrip } from './AnnouncementStrip';
import { DateHeaderView } from './DateHeaderView';
import { getHomeScreenData, HomeItemIDs, type HomeItemID } from './getHomeScreenData';
import { HomeCard } from './HomeCard';

declare global {
  interface RouteParams {
    [HomeRoute.HOME]: undefined;
  }
}

type AreaRoute = (typeof TabRoute)['TIME' | 'JOBS' | 'RELIBILITY'];

/** Where the work behind a card is done: an area that may have a tab. */
const areas: Partial<Record<HomeItemID, readonly [tab: MenuSettingID, route: AreaRoute]>> = {
  [HomeItemIDs.TODAY_SCHEDULE_ID]: [MenuSettingIDs.Time, TabRoute.TIME],
  [HomeItemIDs.WEEKLY_HOURS_ID]: [MenuSettingIDs.Time, TabRoute.TIME],
  [HomeItemIDs.UNFINISHED_JOBS_ID]: [MenuSettingIDs.Production, TabRoute.JOBS],
  [HomeItemIDs.UNFINISHED_WORK_ORDERS_ID]: [MenuSettingIDs.Reliability, TabRoute.RELIBILITY],
};

/** The user's day and week on one page. */
export function HomeScreen({ navigation }: ScreenProps<typeof HomeRoute.HOME>) {
  const dispatch = useAppDispatch();
  const { permissions, employeeID } = useAppSelector((state) => state.currentUser);
  const { menuItems, tabCount } = useAppSelector((state) => state.menuSettings);
  const visits = useVisits();

  const open = (id: HomeItemID) => {
    const [tab, route] = areas[id] ?? [];
    if (!tab || !route) return navigation.push(AppRoute.RECENT_LIST, { onlyOwn: true });
    if (!menuItems.slice(0, tabCount).includes(tab)) return navigation.push(route, { fromTab: false });
    if (id === HomeItemIDs.UNFINISHED_JOBS_ID) dispatch(moveToOpenJobsScreen());
    return switchTab(navigation, route);
  };
  return (
    <Page>
      <FlatListBase
        data={permissions ? getHomeScreenData(permissions, employeeID) : []}
        keyExtractor={({ id }) => id}
        ListHeaderComponent={
          <>
            <DateHeaderView
              notificationPressed={preventDoubleTap(() => navigation.push(ToolsRoute.NOTIFICATIONS, {}))}
            />
            <AnnouncementStrip />
          </>
        }
        renderItem={({ item }) => (
          <HomeCard item={item} visits={visits} onPress={preventDoubleTap(() => open(item.id))} />
        )}
        contentContainerStyle={globalSS.pb16}
      />
    </Page>
  );
}
