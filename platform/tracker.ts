import { Emitter } from './emitter';

/** An analytics event: its name, and its properties beside it. */
export interface TrackedUsage {
  trackEvent: string;
  [property: string]: unknown;
}

export interface TrackerConfiguration {
  /** "none" is the only one there is: nothing is recorded but what the app itself sends. */
  type: string;
}

/** The phone's usage tracker. What it notices arrives as "Tracker.track". */
class Tracker extends Emitter<{ 'Tracker.track': TrackedUsage }> {
  async setupTracker({ type }: TrackerConfiguration): Promise<void> {
    if (type !== 'none') throw new Error(`There is no usage tracker of the type "${type}"`);
  }
}

export const TrackerModule = new Tracker();
