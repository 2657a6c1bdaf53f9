/*
 * Lists the stored notifications, with a search, a filter for unread ones and a way to mark them
 * as read. If the screen was reached by a tap on a phone notification, it first downloads what
 * that one tells of, and the rows are read again once the download ends. Tapping a row marks it as
 * read and opens what it is about. When the device lacks that, the user is offered a download,
 * whose progress is shown in a window on top.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import type { ToolsRoute } from '@/app/constants/routes';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure, tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { searchData } from '@/app/kit/lists/searchData';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { type ScreenProps, useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { DownloadWindow } from '@/app/session/DownloadWindow';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { SearchAndFilterComponent2 } from '@/app/widgets/filters/SearchAndFilterComponent2';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { Console } from '@/KorvaneLib/bridges/Console';
import { tables } from '@/KorvaneLib/Database/registry';
import type { HubNotificationRow } from '@/KorvaneLib/Database/tables/hub/HubNotificationTable';
import { pullToRefresh } from '@/KorvaneLib/server/downloads';
import Korvane from '@/KorvaneLib/server/Korvane';
import { clearTray } from '@/platform/push';
import { NotificationListCell } from './notifications/NotificationListCell';
import { type MissingEntity, openNotification } from './notifications/openNotification';

declare global {
  interface RouteParams {
    /** `refresh` is when a notification of the phone was tapped: what it told of has to be downloaded. */
    [ToolsRoute.NOTIFICATIONS]: { refresh?: number } | undefined;
  }
}

/** The message in which somebody is mentioned comes with the notification, which would lead nowhere without it. */
const news = () => [tables.Message, tables.MessageTag, tables.HubNotification];

/**
 * Nothing waits for this: the row on screen changes when the table reports the change and the list
 * is read again. The flag is stored as 0 or 1.
 */
const setRead = ({ hubNotificationID }: HubNotificationRow, isRead: boolean) =>
  void attempt('NotificationScreen.setRead', () =>
    tables.HubNotification.changeEntity(hubNotificationID!, { isRead: Number(isRead) }),
  );

function MarkAllMenu() {
  const [markAllRead] = useAction('NotificationScreen.markAllRead', () =>
    tables.HubNotification.markAllNotificationsRead(),
  );
  // The handler ignores which entry was pressed, since the menu has just one. A second entry would
  // need a look at the id.
  return (
    <MenuButtonIcon
      accessibilityLabel="notificationsmenu"
      iconName={Images.DOTS_VERTICAL}
      menuList={[{ id: 'readAll', name: 'scenes.tools.notifications.markallread' }]}
      menuItemPressed={() => markAllRead()}
    />
  );
}

function showSyncNowAlert({ entity }: MissingEntity, isDownloading: boolean, syncData: () => void): void {
  const title = translator('utils.alerts.title.entitynotfound', { entity });
  // While a download is already running, the message goes away by itself and offers no further
  // one, since the missing item may be on its way.
  if (isDownloading) {
    return showAutoDismissAlert(
      title,
      translator('utils.alerts.messages.entitynotavailablesyncprogress', { entity }),
    );
  }
  showAlertWithMultipleActions(title, translator('utils.alerts.messages.entitynotavailable', { entity }), [
    { text: translator('global.cancel') },
    { text: translator('scenes.tools.toolsscreen.syncnowbutton'), onPress: syncData },
  ]);
}

/** What the user was told in the last 30 days. */
export function NotificationScreen({ route }: ScreenProps<typeof ToolsRoute.NOTIFICATIONS>) {
  const navigation = useStackNavigation();
  // A layout effect runs before the screen is painted, so the header doesn't show up first without
  // its menu.
  useLayoutEffect(() => navigation.setOptions({ headerRight: () => <MarkAllMenu /> }), [navigation]);

  const refresh = route.params?.refresh;
  const visits = useVisits();
  // Without a tap there is no refresh value, and the read ends at once without a download. A
  // further tap brings a new value and so a new download, even if the screen is already open.
  const { reading: isFetching } = useRead(async () => refresh && pullToRefresh(news()), [refresh]);
  // The rows are read at each visit, at each change of the table, and when isFetching turns. The
  // last makes sure that what the download brought is in the list.
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () => tables.HubNotification.getNotifications(),
    [visits, isFetching, useChanges('HubNotification')],
  );
  // Clears the phone's tray at each visit, and again when a tap arrives while the screen is open.
  // A failure is only logged, as the list works without it.
  useEffect(() => {
    if (visits > 0)
      clearTray().catch((failure: unknown) => Console.debug('The tray was not cleared: ', failure));
  }, [visits, refresh]);

  const [isUnreadOnly, setIsUnreadOnly] = useState(false);
  const [search, setSearch] = useState('');
  // With the filter off the condition lets all rows through; with it on, only those not read. The
  // search then looks in the body of what is left. Until the first read has ended, this is an
  // empty list.
  const shown = searchData(search, rows?.filter(({ isRead }) => !(isUnreadOnly && isRead)) ?? [], ['body']);

  const isDownloading = useAppSelector((state) => state.downloading.isDownloading);
  const [isProgressOpen, setIsProgressOpen] = useState(false);
  const [open] = useAction(
    'NotificationScreen.open',
    async (notification: HubNotificationRow) => {
      // Marked before the target is looked up, so a notification counts as read even if it leads
      // to something the device lacks.
      if (!notification.isRead) setRead(notification, true);
      // Gives undefined when the target could be opened, and otherwise what is missing and the
      // lists to download for it. It rejects for a target that was deleted, so no download is
      // offered for that.
      const missing = await openNotification(navigation, notification);
      if (!missing) return;
      showSyncNowAlert(missing, isDownloading, () => {
        // The window opens before the download starts, so that its progress can be seen from the
        // beginning. This runs only if the user chooses to sync.
        setIsProgressOpen(true);
        void Korvane.getData(missing.lists, true);
      });
    },
    tellReadFailure,
  );

  // True until there are rows, and during the download after a tap. It holds back the text for an
  // empty list, which would otherwise claim that there is nothing while the answer is still open.
  // An error ends the loading, and ReadFailure is shown with its way to try again.
  const isLoading = !error && (!rows || isFetching);
  return (
    <Page>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent2
          accessibilityLabel="Unread Only"
          searchOnTextChangedEvent={setSearch}
          filterButtonClickOverrideEvent={() => setIsUnreadOnly(!isUnreadOnly)}
          filterCount={Number(isUnreadOnly)}
          showCount={false}
        />
      </View>
      {error ? <ReadFailure again={again} /> : null}
      <FlatListBase
        data={shown}
        keyExtractor={({ hubNotificationID }) => hubNotificationID!}
        renderItem={({ item }) => (
          <NotificationListCell
            notification={item}
            onPress={() => open(item)}
            onToggleRead={() => setRead(item, !item.isRead)}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={isLoading || error ? null : <ListEmptyComponent />}
        ListFooterComponent={
          <ListFooterComponent
            loading={isLoading}
            count={shown.length}
            footerText={translator('scenes.tools.notifications.last30days')}
          />
        }
        refreshControl={usePullToRefresh(news())}
      />
      {isProgressOpen ? <DownloadWindow onClose={() => setIsProgressOpen(false)} /> : null}
    </Page>
  );
}
