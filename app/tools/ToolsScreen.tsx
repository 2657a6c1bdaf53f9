/*
 * Lays out the tools screen: a column of cards that lead to other areas, with the scan windows and
 * the menu arranger beside it in the page. Local state decides whether the arranger is shown,
 * while the scan action only dispatches showQRModal to the store. Codes that arrive as route
 * params go to ScanWindows. Whether the session has an adminUserID governs both the row for
 * switching accounts and what the profile button in the header is told.
 */
import { useLayoutEffect, useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { ToolsRoute } from '@/app/constants/routes';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppDispatch } from '@/app/store/hooks';
import { updateQrObj } from '@/app/store/qrModelStatus';
import { textsOf } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { NotificationBell } from '@/app/widgets/notifications/NotificationBell';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import Korvane from '@/KorvaneLib/server/Korvane';
import { MenuSettingsScreen } from './menu/MenuSettingsScreen';
import { OverflowCard } from './menu/OverflowCard';
import { ProfileButton } from './menu/ProfileButton';
import { ResourcesCard } from './menu/ResourcesCard';
import { RowsCard } from './menu/RowsCard';
import { type ArrivedCodes, ScanWindows } from './menu/ScanWindows';
import { SupportCard } from './menu/SupportCard';
import { SyncCard } from './menu/SyncCard';

declare global {
  interface RouteParams {
    /**
     * Undefined when the screen is opened plainly; spreading it into ScanWindows then adds no
     * props.
     */
    [ToolsRoute.TOOLS]: ArrivedCodes | undefined;
  }
}

const text = textsOf('scenes.tools.toolsscreen');

/** The way to all that has no tab, and to support, settings and the exchange with the server. */
export function ToolsScreen({ navigation, route }: ScreenProps<typeof ToolsRoute.TOOLS>) {
  const dispatch = useAppDispatch();
  // Used here only to disable the row for switching accounts while there is no connection.
  const isOnline = useHookInternetReachable();
  // Read once, when the screen mounts: the initializer doesn't run again on later renders, so a
  // session that changes meanwhile is noticed only after a new mount.
  const [isClientManager] = useState(() => Boolean(currentSession()?.adminUserID));
  const [isArranging, setIsArranging] = useState(false);

  // A layout effect runs before the screen is painted, so the header doesn't first appear without
  // its title and buttons. It depends on isClientManager because headerRight closes over it.
  useLayoutEffect(() => {
    navigation.setOptions({
      title: text('title'),
      headerRight: () => (
        <Row>
          <NotificationBell
            notificationPressed={preventDoubleTap(() => navigation.navigate(ToolsRoute.NOTIFICATIONS))}
          />
          <ProfileButton isClientManager={isClientManager} />
        </Row>
      ),
    });
  }, [navigation, isClientManager]);

  return (
    <Page>
      <ScrollViewBase testID="toolsTab">
        <PageBody style={globalSS.pt0}>
          <Pressable
            {...testProps(text('menusettings'))}
            onPress={() => setIsArranging(true)}
            style={globalSS.as_flex_end}
          >
            <Text style={globalSS.sectionHeaderActionText}>{text('menusettings')}</Text>
          </Pressable>
          <OverflowCard onScan={() => dispatch(updateQrObj({ showQRModal: true }))} />
          <ResourcesCard />
          <SupportCard />
          <RowsCard
            rows={[
              {
                icon: Images.COG_OUTLINE,
                label: text('settingsbutton'),
                accessibilityLabel: 'settingsbutton',
                hasLink: true,
                onPress: () => navigation.push(ToolsRoute.SETTINGS),
              },
              isClientManager && {
                icon: Images.ACCOUNT_SWITCH,
                label: text('switchaccounts'),
                hasLink: true,
                disabled: !isOnline,
                // The void drops the result, so nothing here waits for the switch or sees its
                // outcome.
                onPress: () => void Korvane.switchUserPressed(),
              },
            ]}
          />
          <SyncCard />
        </PageBody>
      </ScrollViewBase>
      <ScanWindows {...route.params} />
      {isArranging ? <MenuSettingsScreen onClose={() => setIsArranging(false)} /> : null}
    </Page>
  );
}
