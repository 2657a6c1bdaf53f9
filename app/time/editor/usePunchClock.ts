import dayjs from 'dayjs';
import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { type TextKey, translator } from '@/app/strings/translator';
import { getRequiredLocation } from '@/app/widgets/position/getRequiredLocation';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { showAlert } from '@/platform/alerts';
import type { PunchLocations } from './saveTimerEntries';

interface PunchClockSettings {
  employeeID: string | null | undefined;
  start: string | null | undefined;
  onPunched: (time: { start: string } | { end: string }) => void;
  /** The person would rather have no timer than one of less than a minute. */
  onDiscard: () => unknown;
}

async function confirm(title: TextKey, message: TextKey, action: TextKey): Promise<boolean> {
  const agree = { text: translator(action) };
  const pressed = await showAlert({
    title: translator(title),
    message: translator(message),
    buttons: [{ text: translator('global.cancel'), style: 'cancel' }, agree],
    dismissable: false,
  });
  return pressed === agree;
}

/** Clocking in and out. The times and places wait for the editor's Save; only other timers are stopped at once. */
export function usePunchClock({ employeeID, start, onPunched, onDiscard }: PunchClockSettings) {
  const [locations, setLocations] = useState<PunchLocations>({});
  const [isLocating, setIsLocating] = useState(false);

  /** False when the company wants to know the place and the person refuses. A phone that finds none stops nobody. */
  const takeLocation = async (which: keyof PunchLocations): Promise<boolean> => {
    if (!tables.Timers.timerConfigurationModalHelper.requiresLocation()) return true;
    setIsLocating(true);
    const location = await getRequiredLocation().finally(() => setIsLocating(false));
    if (typeof location?.longitude === 'number') setLocations((before) => ({ ...before, [which]: location }));
    return location !== null;
  };

  const [startTimer] = useAction('CreateEditTimerScreen.startTimer', async () => {
    const isRunning = employeeID && (await tables.Timers.getRunningTimers(employeeID)).length > 0;
    const agrees =
      !isRunning ||
      (await confirm(
        'utils.alerts.title.runningtimer',
        'utils.alerts.messages.stoprunningtimer',
        'global.stop',
      ));
    // The place comes first: were it refused after the stop, no timer would run at all.
    if (!agrees || !(await takeLocation('locationIn'))) return;
    if (isRunning) await tables.Timers.stopRunningTimers(employeeID);
    onPunched({ start: serverTime() });
  });

  const [endTimer] = useAction('CreateEditTimerScreen.endTimer', async () => {
    if (dayjs().diff(start, 'minute') >= 1) {
      if (await takeLocation('locationOut')) onPunched({ end: serverTime() });
    } else if (
      await confirm(
        'utils.alerts.title.timertooshort',
        'utils.alerts.messages.timertooshort',
        'global.delete',
      )
    ) {
      await onDiscard();
    }
  });

  return { startTimer, endTimer, locations, isLocating };
}
