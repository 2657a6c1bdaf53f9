import dayjs from 'dayjs';
import type { AppStateStatus } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { MAX_LAST_SYNC_TIME_BEFORE_DELTA_SYNC } from '@/app/constants/limits';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { KorvaneNativeSync, SYNC_STATUS_TYPES } from '@/KorvaneLib/bridges/KorvaneNativeSync';
import { Database } from '@/KorvaneLib/Database/Database';
import Korvane from '@/KorvaneLib/server/Korvane';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { trackEvent } from '@/platform/analytics';

/** In milliseconds; not a number when nothing was downloaded yet, and for text that is no time. */
async function readLastSyncTime(): Promise<number | null> {
  const text = await Korvane.getAsyncStorageBySession(AsyncStorageKeys.LAST_SYNC_TIME);
  return text ? parseInt(text, 10) : null;
}

/**
 * What has to be fetched when a user and the server come together. After a long absence, too, these are the changes:
 * which of them it still knows only the server can say, and what is here stays until the rest has come.
 */
export async function whatIsDue(): Promise<'everything' | 'changes'> {
  return (await readLastSyncTime()) === null ? 'everything' : 'changes';
}

/** Looks for changes; after an update of the database, for everything. */
export async function checkHardRefreshData(): Promise<void> {
  const isHardReset = await StorageManager.getUserItem(AsyncStorageKeys.FULL_DOWNLOAD_DUE);
  // Without the mark no full download has ended well: what it left out comes with the changes.
  if (isHardReset || (await Korvane.isDownloadOwed())) {
    await Korvane.refreshData(null, !isHardReset || isHardReset === 'false');
  }
}

/** Without a signal nothing arrives, and a person who unlocks the phone must not be told so each time. */
let lastLook = 0;

/** Looks for changes once the last download, and the last look, lie a while back. */
async function getNewNotifications(): Promise<void> {
  if (!Database.isReady()) return;
  const last = await readLastSyncTime();
  const recent = dayjs().subtract(MAX_LAST_SYNC_TIME_BEFORE_DELTA_SYNC, 'minute').valueOf();
  // A time ahead is from a clock that was wrong.
  const isBack = (time: number) => time < recent || time > Date.now();
  if (last !== null && isBack(last) && isBack(lastLook)) {
    lastLook = Date.now();
    await checkHardRefreshData();
  }
}

export async function handleAppStateChange(state: AppStateStatus): Promise<void> {
  if (state === 'active') {
    trackEvent(TrackEvent.APP_BECOME_ACTIVE);
    await getNewNotifications();
  } else if (state === 'background') {
    trackEvent(TrackEvent.APP_RESIGNED_ACTIVE);
    await KorvaneNativeSync.syncStatus(SYNC_STATUS_TYPES.APP_BACKGROUNDED);
  }
}
