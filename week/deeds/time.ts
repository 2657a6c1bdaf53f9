/*
 * Acts out how the signed-in person keeps time: clocking in and out, adding, changing, splitting
 * and tagging entries, and submitting the week. Most deeds open an entry with getTimerData, change
 * a copy of it, and return a function that enters the new values and calls saveTimerEntries. A
 * change also sets the status back to unsubmitted. Punches on the clock go through keepPunch,
 * which stores them before they are saved, and pickTimer passes over timers with such a punch. One
 * of the splitting deeds already saves while it prepares, as its second step needs the stored
 * halves.
 */
import dayjs from 'dayjs';

import { store } from '@/app/store/store';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { keptPunchID, punchToKeep } from '@/app/time/editor/keptPunch';
import { clockedIn, clockedOut, isForgotten } from '@/app/time/editor/punches';
import {
  getTimerData,
  readForgottenTimer,
  splitEntry,
  type TimerEditorEntry,
} from '@/app/time/editor/timerEditorEntry';
import { readWeek, type ShownTimer } from '@/app/time/week/readWeek';
import { submitWeeklyTimers } from '@/app/time/week/submitWeek';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { openInput, readKeptInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerTagRow } from '@/KorvaneLib/Database/tables/time/TimerTagsTable';
import { sql } from '@/platform/database/sql';
import { shownTimes } from '@/week/story';
import type { Deed, Deeds, Hand } from './Deed';

/**
 * Read from the store at each call, so it gives whoever is signed in at that moment.
 */
const author = () => {
  const { employeeID, userID } = store.getState().currentUser;
  return { employeeID, userID };
};

/**
 * The week begins where the locale of dayjs puts it, on Sunday if none says otherwise.
 */
const thisWeek = () =>
  readWeek(author().employeeID, dayjs().startOf('week'), store.getState().taskCellLayout);

/**
 * The result of isWanted counts as true or false whatever its type, so callers can pass a plain
 * chain of fields such as start && end.
 */
async function pickTimer({ dice }: Hand, isWanted: (shown: ShownTimer) => unknown = () => true) {
  const shown = (await thisWeek()).flatMap(({ timers }) => timers);
  // Approved timers are left out, as are those without an employee.
  const own = shown.filter(({ timer }) => timer.employeeID && timer.status !== APPROVED);
  // The editor of an unsaved punch covers all others of its timer.
  const punches = await Promise.all(own.map(({ timer }) => readKeptInput(keptPunchID(timer.timerID!))));
  // The place in own is also the place in punches. Both conditions therefore have to be tested in
  // this one filter; an earlier one would shift the places.
  return dice.pick(own.filter((one, place) => !punches[place] && isWanted(one)))?.timer;
}

/** Whoever changes what was submitted has to submit it again. */
function enterTimes({ enter }: Hand, { timerID, start, end }: EditedTimer): void {
  enter('Timers', timerID!, { start, end });
  enter('Timers', timerID!, { status: UNSUBMITTED });
}

/** Between the press on the clock and that on Save the phone may end the app, in a pocket above all. */
async function keepPunch(hand: Hand, entry: TimerEditorEntry): ReturnType<Deed> {
  const { timerID, start, end } = entry.timerObject;
  // The same marked copy is kept now and saved later.
  const punched = { ...entry, punched: {} };
  const editor = openInput(keptPunchID(timerID!));
  // Stored under the ID of the timer before anything else happens, so the punch outlasts the end
  // of the app.
  await editor.keep(punchToKeep({ timerID }, [punched]));
  hand.keep('Timers', timerID!, { start, end });
  hand.say(shownTimes({ start, end }));
  // One time in three it ends here, with the punch kept and not saved. pickTimer then leaves this
  // timer alone for as long as the punch is there.
  if (hand.ownDice.oneIn(3)) return undefined;
  return async () => {
    enterTimes(hand, entry.timerObject);
    await saveTimerEntries(punched, [], settings());
    // Closed only after the save has succeeded. If the save throws, this line isn't reached.
    await editor.close();
  };
}

/** Whoever wants to clock in, and hasn't clocked out since yesterday, says first when that was. */
async function endForgotten(hand: Hand, timerID: string): Promise<() => Promise<unknown>> {
  const entry = await getTimerData({ timer: await readForgottenTimer(timerID) }, author());
  const { start, end } = entry.timerObject;
  const own = dayjs(start).add(1 + hand.ownDice.below(10), 'hour');
  // The rolled end lies 1 to 10 hours after the start and is taken only if it comes before the
  // proposed one. With a start at 08:00 and a proposed end at 17:00, 4 hours give 12:00, whereas
  // 10 hours would give 18:00, so 17:00 stays.
  const timerObject = { ...entry.timerObject, end: own.isBefore(end) ? serverTime(own.toDate()) : end };
  hand.say(`has forgotten to clock out, ${shownTimes(timerObject)}`);
  return () => {
    enterTimes(hand, timerObject);
    return saveTimerEntries({ ...entry, timerObject }, [], settings());
  };
}

const settings = () => ({ userID: author().userID!, autosave: true });

export const time: Deeds = {
  'adds a time entry': async (hand) => {
    const { ownDice, say } = hand;
    const entry = await getTimerData({ startDay: dayjs() }, author());
    // Starts on a full hour from 06:00 to 19:00 and lasts 1 to 3 hours. The latest end is thus
    // 22:00, within the same day unless the clocks change.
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
      // The list in the middle is for further entries to save along with the first, as when
      // splitting. Here there are none.
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'clocks in': async (hand) => {
    const running = await tables.Timers.getRunningTimers(author().employeeID!);
    const forgotten = running.find(isForgotten);
    // A forgotten timer takes the whole deed: it is ended, and no new one is started this time.
    if (forgotten) return endForgotten(hand, forgotten.timerID!);
    const entry = await getTimerData({}, author());
    const timerObject = { ...entry.timerObject, ...clockedIn(running), end: null };
    // What was running ends at the very moment the new entry starts. Running since 08:00 and
    // clocking in at 10:30 gives 08:00 to 10:30 for the old one.
    for (const { timerID, start } of running)
      hand.keep('Timers', timerID!, { start, end: timerObject.start });
    return keepPunch(hand, { ...entry, timerObject });
  },

  'clocks out': async (hand) => {
    // If several timers run, the first is clocked out and the others stay as they are.
    const [running] = await tables.Timers.getRunningTimers(author().employeeID!);
    if (!running) return undefined;
    const entry = await getTimerData({ timerID: running.timerID }, author());
    return keepPunch(hand, { ...entry, timerObject: { ...entry.timerObject, ...clockedOut(running) } });
  },

  'goes home earlier than planned': async (hand) => {
    const timer = await pickTimer(hand, ({ timer }) => timer.plannedStart && !timer.start);
    if (!timer) return undefined;
    const entry = await getTimerData({ timerID: timer.timerID }, author());
    // Counted from the start in the opened entry, since the timer itself was picked for having
    // none. The end comes 1 to 6 hours later.
    const end = dayjs(entry.timerObject.start).add(1 + hand.ownDice.below(6), 'hour');
    const timerObject = { ...entry.timerObject, end: serverTime(end.toDate()) };
    hand.say(`${shownTimes(entry.timerObject)}, now ${shownTimes(timerObject)}`);
    return () => {
      enterTimes(hand, timerObject);
      return saveTimerEntries({ ...entry, timerObject }, [], settings());
    };
  },

  'moves the end of a time entry': async (hand) => {
    const timer = await pickTimer(hand, ({ timer }) => timer.start && timer.end);
    if (!timer) return undefined;
    const entry = await getTimerData({ timerID: timer.timerID }, author());
    // Moves the end by 15 to 120 minutes in steps of a quarter of an hour: a roll of 3 makes 60
    // minutes, and 17:00 becomes 18:00. The check below counts full hours, so 23 hours and 45
    // minutes still pass.
    const end = serverTime(
      dayjs(entry.timerObject.end)
        .add(15 * (1 + hand.ownDice.below(8)), 'minute')
        .toDate(),
    );
    // Nobody types that he has worked for days.
    if (dayjs(end).diff(entry.timerObject.start, 'hour') >= 24) return undefined;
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
    // Both halves exist only in memory until the returned function saves them together.
    const [first, second] = await splitEntry(await getTimerData({ timerID: timer.timerID }, author()));
    hand.say(`${shownTimes(timer)} at ${shownTimes(second.timerObject)}`);
    return () => {
      for (const { timerObject } of [first, second]) enterTimes(hand, timerObject);
      return saveTimerEntries(first, [second], settings());
    };
  },

  'splits a time entry, and moves the boundary later': async (hand) => {
    const timer = await pickTimer(hand, ({ timer }) => timer.start && timer.end);
    // Full hours, rounded down. Below two there is no full hour strictly inside the entry to put
    // the boundary on.
    const hours = timer ? dayjs(timer.end).diff(timer.start, 'hour') : 0;
    if (!timer || hours < 2) return undefined;
    const parts = await splitEntry(await getTimerData({ timerID: timer.timerID }, author()));
    for (const { timerObject } of parts) enterTimes(hand, timerObject);
    // Saved during the preparation already, because both halves are then opened again by their own
    // IDs.
    await saveTimerEntries(parts[0], [parts[1]], settings());
    const opened = parts.map(({ timerObject: { timerID } }) => getTimerData({ timerID }, author()));
    // Promise.all keeps the order of parts, so first remains the earlier half whichever read ends
    // sooner.
    const [first, second] = (await Promise.all(opened)) as [TimerEditorEntry, TimerEditorEntry];
    // From one hour after the start to one hour less than the full hours. An entry from 08:00 to
    // 12:30 has 4, so the boundary falls on 09:00, 10:00 or 11:00, and neither half becomes empty.
    const boundary = serverTime(
      dayjs(timer.start)
        .add(1 + hand.ownDice.below(hours - 1), 'hour')
        .toDate(),
    );
    hand.say(`${shownTimes(timer)}, then at ${shownTimes({ start: boundary })}`);
    return async () => {
      // The halves are saved one after the other, each with one side changed. They meet at the
      // boundary only once both saves are done.
      for (const [entry, moved] of [
        [first, { end: boundary }],
        [second, { start: boundary }],
      ] as const) {
        const timerObject = { ...entry.timerObject, ...moved };
        enterTimes(hand, timerObject);
        await saveTimerEntries({ ...entry, timerObject }, [], settings());
      }
    };
  },

  'writes down what was done': async (hand) => {
    // Without a condition, so a planned timer that hasn't started can be picked too.
    const timer = await pickTimer(hand);
    if (!timer) return undefined;
    const entry = await getTimerData({ timerID: timer.timerID }, author());
    const notes = `Done ${hand.ownDice.below(100)}`;
    hand.say(`"${notes}", ${shownTimes(timer)}`);
    return () => {
      hand.enter('Timers', timer.timerID!, { notes });
      // The times stay as they were, so the status is entered here and not through enterTimes.
      hand.enter('Timers', timer.timerID!, { status: UNSUBMITTED });
      return saveTimerEntries({ ...entry, timerObject: { ...entry.timerObject, notes } }, [], settings());
    };
  },

  'tags a time entry': async (hand) => {
    const timer = await pickTimer(hand);
    const tag = hand.dice.pick(
      await tables.TimerTags.db.getData2<TimerTagRow>(
        'TimerTags',
        sql`SELECT * FROM TimerTags WHERE deleted = 0 ORDER BY name`,
      ),
    );
    if (!timer || !tag) return undefined;
    const entry = await getTimerData({ timerID: timer.timerID }, author());
    const others = entry.timerTags.filter(({ timerTagID }) => !isSameID(timerTagID, tag.timerTagID));
    // A tag already on the entry is taken off, and one that isn't is added. With tags A and B,
    // picking B leaves one of two, so B goes; picking C leaves both, so C is added.
    const isOn = others.length < entry.timerTags.length;
    hand.say(`${shownTimes(timer)}: ${isOn ? 'no longer' : 'now'} ${tag.name}`);
    return () => {
      hand.enter('Timers', timer.timerID!, { status: UNSUBMITTED });
      return saveTimerEntries({ ...entry, timerTags: isOn ? others : [...others, tag] }, [], settings());
    };
  },

  'submits the week': async ({ enter }) => {
    // The week is read now and submitted as it was then, even if entries change before the
    // returned function runs.
    const week = await thisWeek();
    return async () => {
      // The statuses come from the result of submitting, so what is entered is what that call
      // reports for each timer.
      for (const { timerID, status } of await submitWeeklyTimers(week)) enter('Timers', timerID!, { status });
    };
  },
};
