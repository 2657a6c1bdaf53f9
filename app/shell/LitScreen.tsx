import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { useEffect, useSyncExternalStore } from 'react';

import { currentAlert, subscribeToAlerts } from '@/platform/alerts';

const TAG = 'download';
const isAsked = () => currentAlert() !== null;
/** Some browsers can't, and all work without. */
const ignore = () => undefined;

/** Keeps the screen on, since a dark phone stops the app. While it waits for an answer, nothing is lost by that. */
export function LitScreen(): null {
  const isIdle = useSyncExternalStore(subscribeToAlerts, isAsked);
  useEffect(() => {
    if (isIdle) return undefined;
    activateKeepAwakeAsync(TAG).catch(ignore);
    return () => void deactivateKeepAwake(TAG).catch(ignore);
  }, [isIdle]);
  return null;
}
