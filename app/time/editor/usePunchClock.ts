import { useState } from 'react';

import { takeIn } from '@/app/kit/hooks/takeIn';
import { useAction } from '@/app/kit/hooks/useAction';
import { textsOf, translator } from '@/app/strings/translator';
import { getRequiredLocation } from '@/app/widgets/position/getRequiredLocation';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';
import { showAlert } from '@/platform/alerts';
import {
  asksForEnd,
  clockedIn,
  clockedOut,
  isForgotten,
  isTooShort,
  runningSince,
  tellWrongStart,
} from './punches';
import { readForgottenTimer, type PunchLocations } from './timerEditorEntry';

interface PunchClockSettings {
  timer: EditedTimer | undefined;
  /** Settles once the punch would outlive the app. */
  onPunched: (changes: EditedTimer, where: PunchLocations) => Promise<void>;
  /** The person would rather have no timer than one of less than a minute. */
  onDiscard: () => unknown;
}

const titles = textsOf('utils.alerts.title');
const messages = textsOf('utils.alerts.messages');

async function confirm(title: string, message: string, action: string): Promise<boolean> {
  const agree = { text: action };
  const pressed = await showAlert({
    title,
    message,
    buttons: [{ text: translator('global.cancel'), style: 'cancel' }, agree],
    dismissable: false,
  });
  return pressed === agree;
}

/** Null when the company wants to know the place and the person refuses. A phone that finds none stops nobody. */
async function takeLocation(which: keyof PunchLocations): Promise<PunchLocations | null> {
  if (!tables.Timers.timerConfigurationModalHelper.requiresLocation()) return {};
  const location = await getRequiredLocation();
  return location && (typeof location.longitude === 'number' ? { [which]: location } : {});
}

/**
 * Clocking in and out. All of it waits for the editor's Save, also the end of what runs already, and a Save that comes
 * sooner waits for the punch. One that was forgotten on an earlier day ends when its person says so: see `forgotten`.
 */
export function usePunchClock({ timer, onPunched, onDiscard }: PunchClockSettings) {
  const [isLocating, setIsLocating] = useState(false);
  const [forgotten, setForgotten] = useState<EditedTimer | null>(null);

  /** `changes` hold the moment of the press: the place may take long. False when the person refuses to tell it. */
  const punch = async (which: keyof PunchLocations, changes: EditedTimer): Promise<boolean> => {
    setIsLocating(true);
    const where = await takeLocation(which).finally(() => setIsLocating(false));
    if (where) await onPunched(changes, where);
    return where !== null;
  };

  /** Whether somebody who is clocked in may clock in once more. */
  const mayStart = async (running: readonly TimerRow[]): Promise<boolean> => {
    if (running.length === 0) return true;
    const old = running.find(isForgotten);
    const agrees = await confirm(
      titles('runningtimer'),
      `${runningSince(old ? [old] : running)} ${messages(old ? 'enteritsend' : 'stoprunningtimer')}`,
      translator(old ? 'global.continue' : 'global.stop'),
    );
    if (agrees && old) setForgotten(await readForgottenTimer(old.timerID!));
    return agrees && !old;
  };

  const [startTimer] = useAction('CreateEditTimerScreen.startTimer', () =>
    takeIn(async () => {
      const running = timer?.employeeID ? await tables.Timers.getRunningTimers(timer.employeeID) : [];
      if (!(await mayStart(running))) return;
      await punch('locationIn', clockedIn(running));
    }),
  );

  const [endTimer] = useAction('CreateEditTimerScreen.endTimer', async () => {
    if (isTooShort(timer!)) {
      const agrees = await confirm(
        titles('timertooshort'),
        messages('timertooshort'),
        translator('global.delete'),
      );
      if (agrees) await onDiscard();
      return;
    }
    const changes = clockedOut(timer!);
    if (!(await takeIn(() => punch('locationOut', changes)))) return;
    tellWrongStart(timer!);
    asksForEnd({ ...timer, ...changes });
  });

  const leaveForgotten = () => setForgotten(null);
  return {
    startTimer,
    endTimer,
    isLocating,
    /** It still runs since an earlier day. Its end is to be entered before the person can clock in. */
    forgotten,
    leaveForgotten,
    endedForgotten: () => {
      leaveForgotten();
      startTimer();
    },
  };
}
