/*
 * Builds the frame around AppNavigator: gestures, safe area, navigation with its theme, and the
 * hosts for windows that can appear over any screen. On mounting it also reports the launch and
 * starts what has to run beside the screens. The hosts are siblings of the navigation container,
 * so they stay mounted whichever screen is shown, and an error caught by the boundary around
 * AppNavigator doesn't take them down.
 */
import { DefaultTheme, NavigationContainer, type Theme } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { Platform } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

import { TrackEvent } from '@/app/constants/events';
import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { SafeFrame } from '@/app/kit/layouts/SafeFrame';
import { reportMissingRoutes } from '@/app/kit/navigation/reportMissingRoutes';
import { PictureEditorHost } from '@/app/kit/pictures/PictureEditorHost';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { AlertHost } from '@/app/kit/windows/AlertHost';
import { Cover } from '@/app/kit/windows/Cover';
import { LastingWindowHost } from '@/app/kit/windows/LastingWindow';
import { TouchGuard } from '@/app/kit/windows/TouchGuard';
import { translator } from '@/app/strings/translator';
import { tellRescuedPhotos } from '@/app/widgets/attachments/tellRescuedPhotos';
import { trackEvent } from '@/platform/analytics';
import { PlainMapNotice } from '@/platform/maps/PlainMapNotice';
import { settings } from '@/platform/settings';
import { AppNavigator } from './AppNavigator';
import { followLostForms } from './followLostForms';
import { LeavingHost } from './LeavingHost';
import { holdNavigation } from './navigationRef';

/** The typeface of all other texts; in a browser the navigator would choose another. */
const font = (fontWeight: '400' | '500' | '600' | '700') => ({ fontFamily: 'System', fontWeight });

/**
 * Later keys win, so the fonts and colors must follow the spread of DefaultTheme. Colors is
 * replaced as a whole and therefore spreads the default colors again. Outside a browser the
 * condition is false, spreading it adds nothing, and the default fonts stay.
 */
const theme: Theme = {
  ...DefaultTheme,
  ...(Platform.OS === 'web' && {
    fonts: { regular: font('400'), medium: font('500'), bold: font('600'), heavy: font('700') },
  }),
  colors: {
    ...DefaultTheme.colors,
    primary: globalStyles.colorAction,
    background: globalStyles.colorBackgroundSecondary,
    card: globalStyles.colorBackgroundPrimary,
    text: globalStyles.colorLabelPrimary,
    border: globalStyles.colorGray300,
    notification: globalStyles.colorBadgeActive,
  },
};

/** Why a map has no ground. */
const noMap =
  Platform.OS === 'web'
    ? 'scenes.nomaptiles'
    : settings.HAS_MAPS_KEY
      ? 'scenes.nomapsservice'
      : 'scenes.nomapskey';

/** What all screens stand in. */
export function PendoApp() {
  // The empty list makes this run on mounting only. Telling of rescued photos isn't awaited, so
  // following lost forms begins at once. The cleanup needs the stop function, which is why it is
  // kept.
  useEffect(() => {
    trackEvent(TrackEvent.APP_LAUNCHED);
    void tellRescuedPhotos();
    const stop = followLostForms();
    return () => {
      stop();
      trackEvent(TrackEvent.APP_TERMINANTED);
    };
  }, []);
  // Among siblings, what comes later is drawn above what comes earlier, unless a style says
  // otherwise. So the order of the hosts matters, with AlertHost last. The initial metrics give
  // the first render its insets without waiting for a measurement.
  return (
    <GestureHandlerRootView style={globalSS.flex1}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <StatusBar style="dark" />
        <TouchGuard>
          <SafeFrame>
            <NavigationContainer ref={holdNavigation} theme={theme} {...reportMissingRoutes}>
              <FailureBoundary place="AppNavigator">
                <PlainMapNotice value={translator(noMap)}>
                  <AppNavigator />
                </PlainMapNotice>
              </FailureBoundary>
            </NavigationContainer>
          </SafeFrame>
          <Cover />
          <LastingWindowHost />
          <PictureEditorHost />
          <LeavingHost />
          <AlertHost />
        </TouchGuard>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}
