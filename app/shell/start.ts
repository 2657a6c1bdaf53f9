/*
 * Connects the parts of the app that work without a screen, then registers the root component. The
 * server code gets its hold on open input through the `screens` object, which is filled here.
 */
import { registerRootComponent } from 'expo';
import { LogBox } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { holdsMore, takeInAll } from '@/app/kit/hooks/takeIn';
import { inputClosed, isInputOpen, isInputOpenAfterPress } from '@/app/kit/windows/openedWindows';
import { forwardTrackerEvents, KorvaneNativeTracker } from '@/app/tracker';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { _KorvaneAPI } from '@/KorvaneLib/server/KorvaneAPI';
import { screens } from '@/KorvaneLib/server/leaving';
import { ApplicationStates, notificationReceived } from '@/KorvaneLib/server/notificationReceived';
import { trackEvent } from '@/platform/analytics';
import { setBackgroundMessageHandler } from '@/platform/push';
import { declareLanguage } from './declareLanguage';
import { followBackButton } from './followBackButton';
import { followMouse } from './followMouse';
import { keepLayouts } from './keepLayouts';
import { discardInput } from './navigationRef';
import { RNKorvaneApp } from './RNKorvaneApp';

async function readyToLeave(): Promise<void> {
  // Input may be opened again while `takeInAll` runs, so both steps are repeated until none is
  // open afterwards.
  do {
    await inputClosed();
    await takeInAll();
  } while (isInputOpen());
}

/** Runs once in each process, also when the system starts it without a screen to deliver a message. */
export function start(): void {
  setBackgroundMessageHandler((message) => notificationReceived(message, ApplicationStates.BACKGROUND));
  void KorvaneNativeTracker.startTracker({ type: 'none' });
  forwardTrackerEvents();
  // Not awaited: the app starts without the ID, and a failure is only tracked.
  KorvaneNative.getDeviceID().then(
    (deviceID) => _KorvaneAPI.setDeviceID(deviceID),
    (error: unknown) => trackEvent(TrackEvent.DEVICE_ID_ERROR, { error }),
  );
  // Routes carry callbacks and rows, which is safe as long as no navigation state is stored.
  LogBox.ignoreLogs(['Non-serializable values were found in the navigation state']);
  screens.readyToLeave = readyToLeave;
  // Null instead of a promise tells that nothing had to be taken in.
  screens.takeIn = () => (holdsMore() ? takeInAll() : null);
  screens.isInputOpen = isInputOpenAfterPress;
  screens.discardInput = discardInput;
  followBackButton();
  followMouse();
  // Replaces the browser's `ResizeObserver`, so it has to run before a component creates one.
  keepLayouts();
  declareLanguage();
  // Comes last, so the hooks and listeners above are in place when the first screen is drawn.
  registerRootComponent(RNKorvaneApp);
}
