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
}

export const browserFeed = new Emitter<BrowserFeed>();

new BroadcastChannel('korvane').onmessage = ({ data }: MessageEvent) => {
  browserFeed.emit(data.kind as keyof BrowserFeed, data.value);
};
