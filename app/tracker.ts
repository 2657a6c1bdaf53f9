import { trackEvent } from '@/platform/analytics';
import { TrackerModule, type TrackerConfiguration } from '@/platform/tracker';

export const KorvaneNativeTracker = {
  startTracker: (configuration: TrackerConfiguration) => TrackerModule.setupTracker(configuration),
};

/** Passes what the phone's tracker notices on to the event sink, once each, however often the scripts are loaded. */
export function forwardTrackerEvents(): void {
  TrackerModule.removeAllListeners('Tracker.track');
  TrackerModule.addListener('Tracker.track', (event) => {
    // eslint-disable-next-line no-console -- for whoever reads the device's log
    console.warn(`Native tracker event ${event.trackEvent}`);
    trackEvent(event.trackEvent, event);
  });
}
