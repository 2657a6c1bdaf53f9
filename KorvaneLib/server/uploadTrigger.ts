import { combineLatest, distinctUntilChanged, map, startWith, type Subscription } from 'rxjs';

import { SessionStatus } from '@/app/constants/sessionStatus';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { userDatabaseName } from '@/KorvaneLib/Database/ShardDbClient';
import { types } from '@/KorvaneLib/Database/types';
import { delayInFront } from '@/platform/delayInFront';
import { addLineListener } from '@/platform/reachability';
import { followRefusals } from './closedChanges';
import { connectionAuthCombined } from './connection';
import { pullToRefresh } from './downloads';
import { noteSigned, settleSigned } from './signedTickets';
import { startPost, uploadEvents } from './uploadLoop';

/** Milliseconds without news after which the upload begins: a burst of edits goes up together. */
export const uploadDelay = { milliseconds: 2000 };

/** The connection and the session with the two queues, whenever one of them has news. */
export const postConnectionCombined = combineLatest([
  connectionAuthCombined,
  types.POST.changes.pipe(startWith(undefined)),
  types.PATCH.changes.pipe(startWith(undefined)),
]);

/** From one tenant or user straight to another the state of the session stays the same, but the queue is another. */
const queueOwner = currentSessionSubject.pipe(
  map(currentSession),
  map((session) => session && userDatabaseName(session)),
  distinctUntilChanged(),
);

let cancelStart: (() => void) | undefined;

/** Uploads by itself from now on, whenever something changes that could let it get further. */
export function startUploadTrigger(): Subscription {
  followRefusals();
  uploadEvents.addListener('taken', (body) => void noteSigned(body));
  uploadEvents.addListener('setOff', (lists) => void pullToRefresh(lists, true));
  let before: string | null = null;
  addLineListener(() => {
    KorvaneNativePost.tryAll();
    // Nobody may have noticed that there was no line: a locked phone doesn't.
    void startPost();
  });
  return combineLatest([postConnectionCombined, queueOwner]).subscribe(([[[connected, status]], owner]) => {
    // Another line may let through what the last one cut off, and the next person doesn't wait for what hangs there.
    const now = connected ? owner : null;
    if (now && now !== before) {
      KorvaneNativePost.tryAll();
      void settleSigned();
    }
    before = now;
    if (status !== SessionStatus.authenticated && status !== SessionStatus.stale) return;
    cancelStart?.();
    cancelStart = delayInFront(() => void startPost(connected), uploadDelay.milliseconds);
  });
}
