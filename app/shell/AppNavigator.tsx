/*
 * Decides which view fills the screen, from the session, the menu settings, the running download
 * and the forced update. The hooks run first in every render, since React needs them in the same
 * order, and the returns come after them. Each flag builds on those above it: sign-in goes before
 * the splash, and the splash before the update page or the tabs. The same flags tell useFirstTab
 * and useArrivals when they may act.
 */
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { SessionStatus } from '@/app/constants/sessionStatus';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { ClientAccountsList } from '@/app/session/ClientAccountsList';
import { SignInScreen } from '@/app/session/SignInScreen';
import { SyncingUIModal } from '@/app/session/SyncingUIModal';
import { useAppSelector } from '@/app/store/hooks';
import { getDayOfWeekNumberFrom, updateLocale } from '@/app/strings/translator';
import { useSessionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { BottomTabs } from './BottomTabs';
import { ForceUpdateScreen } from './ForceUpdateScreen';
import { LitScreen } from './LitScreen';
import { LostPunch } from './LostPunch';
import { SplashScreen } from './SplashScreen';
import { useArrivals } from './useArrivals';
import { useAutomaticDownloads } from './useAutomaticDownloads';
import { useFirstTab } from './useFirstTab';
import { useForcedUpdate } from './useForcedUpdate';
import { useFreshToken } from './useFreshToken';
import { useStoredFilters } from './useStoredFilters';
import { useTabMenu } from './useTabMenu';

const { none, waiting, clientManager, authenticated } = SessionStatus;

/** Before any screen reads what belongs to a week. */
function useWeekStart(): void {
  const day = useAppSelector((state) => state.globalSettings.dayStartSetting.value);
  useLayoutEffect(() => updateLocale(getDayOfWeekNumberFrom(day)), [day]);
}

/** Chooses what the whole screen shows. All other screens are reached through the tabs. */
export function AppNavigator() {
  const [session] = useSessionStatus();
  const { authState, connected } = session;
  const renewal = useFreshToken(session);
  useWeekStart();
  useStoredFilters();
  useTabMenu();
  const firstDownload = useAutomaticDownloads(session);
  const hasTabMenu = useAppSelector((state) => state.menuSettings.initialRouteName !== null);
  const isUpdateForced = useForcedUpdate();
  const isFullDownload = useAppSelector(
    ({ downloading }) => downloading.isDownloading && !downloading.isDelta,
  );
  // A later delta download leaves the screen free; a full one or the first one covers it.
  const isCovered = isFullDownload || firstDownload.isRunning;

  // A menu already in the store is enough, so only somebody without one waits for the first
  // download to begin.
  const contentReady = hasTabMenu || firstDownload.hasBegun;
  const isAtSignIn = authState === none || (authState === clientManager && connected);
  // Null means that it isn't known yet whether an update is forced, and only an authenticated
  // session waits for that. With a menu in the store, null keeps the splash, false leads to the
  // tabs and true to the update page.
  const isOpen =
    authState !== waiting &&
    !isAtSignIn &&
    contentReady &&
    (authState !== authenticated || isUpdateForced !== null);
  const showsTabs = isOpen && !isUpdateForced;
  // During the first download the rights come bit by bit. A later one takes nobody away from where they are.
  useFirstTab(showsTabs && !firstDownload.isRunning);
  // Stricter than the line above: it also needs the stored menu, and waits out later full
  // downloads.
  useArrivals(showsTabs && hasTabMenu && !isCovered);

  if (isAtSignIn) return authState === none ? <SignInScreen /> : <ClientAccountsList />;
  if (!isOpen) return <SplashScreen stateData={session} contentReady={contentReady} renewal={renewal} />;
  return (
    <View style={globalSS.flex1}>
      {isUpdateForced ? <ForceUpdateScreen /> : <BottomTabs />}
      <LostPunch />
      {/* The window slides in, and leaves a strip free: tabs without data would show there. */}
      {firstDownload.isRunning ? <View style={[StyleSheet.absoluteFill, globalSS.bg_color_primary]} /> : null}
      {isCovered ? <SyncingUIModal isBlockingUI /> : null}
      {isCovered && connected ? <LitScreen /> : null}
    </View>
  );
}
