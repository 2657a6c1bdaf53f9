/*
 * Lists a card for each figure the user may see, under the date and the announcements, and opens
 * the matching area on a press. `getHomeScreenData` decides from the permissions which cards there
 * are, and `open` maps the `id` of a card to its destination. The areas are pushed onto this
 * stack, so going back returns here.
 */
import { WOListType } from '@/app/constants/filterValues';
import {
  AppRoute,
  type HomeRoute,
  JobsRoute,
  ReliabilityRoute,
  TabRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { overdueFilters } from '@/app/maintenance/workOrderCounts';
import { useAppSelector } from '@/app/store/hooks';
import { JobType } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { readMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';
import { AnnouncementStrip } from './AnnouncementStrip';
import { DateHeaderView } from './DateHeaderView';
import { getHomeScreenData, HomeItemIDs, type HomeItemID } from './getHomeScreenData';
import { HomeCard } from './HomeCard';

declare global {
  interface RouteParams {
    [HomeRoute.HOME]: undefined;
  }
}

/** The user's day and week on one page. */
export function HomeScreen({ navigation }: ScreenProps<typeof HomeRoute.HOME>) {
  const { permissions, employeeID } = useAppSelector((state) => state.currentUser);
  // One value for all cards, so that a change in it makes each of them count again.
  const visits = useVisits();

  // The board is read first because its ids are parameters of the list. If there is none, the list
  // still opens, with both ids `undefined`. If the read throws, nothing is pushed.
  const openOverdue = async () => {
    const board = await readMaintenanceBoard();
    navigation.push(TabRoute.RELIBILITY, {
      fromTab: false,
      screen: ReliabilityRoute.WORK_ORDERS,
      params: {
        boardID: board?.boardID,
        frequencyID: board?.frequencyID,
        filterType: WOListType.ALL,
        initialWorkOrderFilters: overdueFilters(),
      },
    });
  };
  /** Above this screen, whatever stands in the tab of that area. */
  const open = (id: HomeItemID) => {
    // A new kind of card needs a case here: an `id` without one does nothing when pressed.
    switch (id) {
      case HomeItemIDs.TODAY_SCHEDULE_ID:
      case HomeItemIDs.WEEKLY_HOURS_ID:
        return navigation.push(TabRoute.TIME, { fromTab: false });
      case HomeItemIDs.UNFINISHED_JOBS_ID:
        return navigation.push(TabRoute.JOBS, {
          screen: JobsRoute.JOBS_LIST,
          params: { jobType: JobType.OPEN_JOBS },
        });
      case HomeItemIDs.UNFINISHED_WORK_ORDERS_ID:
        // The only destination that has to wait for a read. It goes through `attempt`, with
        // `tellReadFailure` for the case that it fails, and `void` marks the promise as
        // deliberately not awaited.
        return void attempt('HomeScreen.openOverdue', openOverdue, tellReadFailure);
      case HomeItemIDs.UNFINISHED_FORMS_ID:
        return navigation.push(AppRoute.RECENT_LIST, { onlyOwn: true });
    }
  };
  // Without permissions the list has no cards, but the date, the bell and the announcements are
  // still shown, since they belong to its header.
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
