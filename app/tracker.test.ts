/*
 * Checks that a second call of forwardTrackerEvents, as after a reload, replaces the first
 * listener.
 */
import { trackedEvents } from '@/platform/analytics';
import { TrackerModule } from '@/platform/tracker';
import { forwardTrackerEvents } from './tracker';

test('an event of the tracker reaches the event sink once, after a reload too', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  forwardTrackerEvents();
  forwardTrackerEvents();

  TrackerModule.emit('Tracker.track', { trackEvent: 'app_launched', cold: true });

  // The whole list is compared, so an event passed on twice would fail as a second entry.
  expect(trackedEvents.map(({ name, properties }) => ({ name, properties }))).toEqual([
    { name: 'app_launched', properties: { trackEvent: 'app_launched', cold: true } },
  ]);
  expect(warn).toHaveBeenCalledWith('Native tracker event app_launched');
});
