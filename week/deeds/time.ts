import dayjs from 'dayjs';

import { store } from '@/app/store/store';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { clockedIn } from '@/app/time/editor/punches';
import { getTimerData, splitEntry } from '@/app/time/editor/timerEditorEntry';
import { readWeek, type ShownTimer } from '@/app/time/week/readWeek';
import { submitWeeklyTimers } from '@/app/time/week/submitWeek';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { shownTimes } from '@/week/story';
import type { Deeds, Hand } from './Deed';

const author = () => {
  const { employeeID, userID } = store.getState().currentUser;
  return { employeeID, userID };
};

const thisWeek = () =>
  readWeek(author().employeeID, dayjs().startOf('week'), store.getState().taskCellLayout);

async function pickTimer({ dice }: Hand, isWanted: (shown: ShownTimer) => unknown = () => true) {
  const shown = (await thisWeek()).flatMap(({ timers }) => timers);
  const own = shown.filter(({ timer }) => timer.employeeID && timer.status !== APPROVED);
  return dice.pick(own.filter(isWanted))?.timer;
}

/** Whoever changes what was submitted has to submit it again. */
function enterTimes({ enter }: Hand, { timerID, start, end }: EditedTimer): void {
  enter('Timers', timerID!, { start, end });
  enter('Timers', timerID!, { status: UNSUBMITTED });
}

const settings = () => ({ userID: author().userID!, autosave: true });

export const time: Deeds = {
  'adds a time entry': async (hand) => {
    const { ownDice, say } = hand;
    const entry = await getTimerData({ startDay: dayjs() }, author());
    const start = dayjs()
      .startOf('day')
      .add(6 + ownDice.below(14), 'hour');
    const times = {
      start: serverTime(start.toDate()),
      end: serverTime(start.add(1 + ownDice.below(3), 'hour').toDate()),
    };
    const timerObject = { ...entry.timerObject, ...times };
    say(shownTimes(times));
    return () => {
      enterTimes(hand, timerObject);
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'clocks in': async (hand) => {
    const entry = await getTimerData({}, author());
    return async () => {
      const running = await tables.Timers.getRunningTimers(author().employeeID!);
      const timerObject = { ...entry.timerObject, ...clockedIn(running) };
      for (const timer of running) enterTimes(hand, { ...timer, end: timerObject.start });
      enterTimes(hand, timerObject);
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'clocks out': async (hand) => {
    const [running] = await tables.Timers.getRunningTimers(author().employeeID!);
    if (!running) return undefined;
    const entry = await getTimerData({ timerID: running.timerID }, author());
    return () => {
      const timerObject = { ...entry.timerObject, end: serverTime() };
      enterTimes(hand, timerObject);
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'moves the end of a time entry': async (hand) => {
    const timer = await pickTimer(hand, ({ timer }) => timer.start && timer.end);
    if (!timer) return undefined;
    const entry = await getTimerData({ timerID: timer.timerID }, author());
    const end = serverTime(
      dayjs(entry.timerObject.end)
        .add(15 * (1 + hand.ownDice.below(8)), 'minute')
        .toDate(),
    );
    const timerObject = { ...entry.timerObject, end };
    hand.say(`${shownTimes(entry.timerObject)}, now ${shownTimes(timerObject)}`);
    return () => {
      enterTimes(hand, timerObject);
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'splits a time entry': async (hand) => {
    const timer = await pickTimer(hand, ({ timer }) => timer.start && timer.end);
    if (!timer) return undefined;
    const [first, second] = await splitEntry(await getTimerData({ timerID: timer.timerID }, author()));
    hand.say(`${shownTimes(timer)} at ${shownTimes(second.timerObject)}`);
    return () => {
      for (const { timerObject } of [first, second]) enterTimes(hand, timerObject);
      return saveTimerEntries(first, [second], settings());
    };
  },

  'submits the week': async ({ enter }) => {
    const week = await thisWeek();
    return async () => {
      for (const { timerID, status } of await submitWeeklyTimers(week)) enter('Timers', timerID!, { status });
    };
  },
};
