import type { BeaconFrame } from './beacons/decodeFrame';
import { Emitter } from './emitter';
import type { PushMessage } from './push';

/**
 * What a phone would notice and a browser can't. Any page of the same origin may send it, and so do the tests:
 *
 *   new BroadcastChannel('korvane').postMessage({ kind: 'link', value: 'https://…/r2/…' });
 */
export interface BrowserFeed {
  push: PushMessage & { state: 'active' | 'background' | 'opened' };
  link: string;
  /** The text of a code that the open scanner is to read. */
  code: string;
  /** The frames that the beacons nearby send from now on. */
  beacons: BeaconFrame[];
  /** The text of a tag that is held to the phone. Empty text gives the browser a reader and no tag. */
  tag: string;
}

export const browserFeed = new Emitter<BrowserFeed>();

/** What came last of each kind, for those who begin to listen later. */
export const lastFed: Partial<BrowserFeed> = {};

new BroadcastChannel('korvane').onmessage = ({ data }: MessageEvent) => {
  lastFed[data.kind as keyof BrowserFeed] = data.value;
  browserFeed.emit(data.kind as keyof BrowserFeed, data.value);
};
