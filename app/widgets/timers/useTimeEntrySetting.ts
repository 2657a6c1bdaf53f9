/*
 * Wraps the store's timer setting in its helper, and keeps the same helper across renders for as
 * long as the setting is unchanged.
 */
import { useMemo } from 'react';

import { TimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { useAppSelector } from '@/app/store/hooks';

/** How the company wants time to be entered. */
export function useTimeEntrySetting(): TimerConfigurationModalHelper {
  const setting = useAppSelector((state) => state.globalSettings.timerConfigurationModal);
  return useMemo(() => new TimerConfigurationModalHelper(setting), [setting]);
}
