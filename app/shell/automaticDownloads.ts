import dayjs from 'dayjs';
import type { AppStateStatus } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { MAX_LAST_SYNC_TIME_BEFORE_DELTA_SYNC } from '@/app/constants/limits';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import Korvane from '@/KorvaneLib/server/Korvane';
import { trackEvent } from '@/platform/analytics';

/** Without a signal nothing arrives, and a look tries for a minute: not each unlocking of the phone begins another. */
let lastLook = 0;

/** Looks for changes once the last whole download, and the last look, lie a while back. Nobody has asked for it. */
async function getNewNotifications(): Promise<void> {
  // The first download comes by itself.
  if (!(await Korvane.hasData())) return;
  const last = Number(await Korvane.getAsyncStorageBySession(AsyncStorageKeys.LAST_SYNC_TIME)) || 0;
  const recent = dayjs().subtract(MAX_LAST_SYNC_TIME_BEFORE_DELTA_SYNC, 'minute').valueOf();
  // A time ahead is from a clock that was wrong.
  const isBack = (time: number) => time < recent || time > Date.now();
  if (isBack(last) && isBack(lastLook)) {
    lastLook = Date.now();
    await Korvane.refreshData(null, true, true);
  }
}

export async function handleAppStateChange(state: AppStateStatus): Promise<void> {
  if (state === 'active') {
    trackEvent(TrackEvent.APP_BECOME_ACTIVE);
    await getNewNotifications();
  } else if (state === 'background') trackEvent(TrackEvent.APP_RESIGNED_ACTIVE);
}
