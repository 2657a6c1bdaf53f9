/*
 * Moves, approves and deletes time entries at the office. All three deeds draw on thisWeeks, which
 * gives entries with a start, an end and an employee, and write through changeRow.
 */
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import type { Company } from '@/devserver/Company';
import { shownTimes } from '@/week/story';
import { changeRow, type OfficeDeeds } from './OfficeDeed';

const HOUR = 3_600_000;

const movedBy = (time: unknown, hours: number): string =>
  new Date(Date.parse(String(time)) + hours * HOUR).toISOString();

/**
 * The week is the last 168 hours and not a calendar week. An entry from eight days ago is out, and
 * one that starts in the future is in.
 */
const thisWeeks = (company: Company) =>
  company
    .rows('timers')
    .filter(({ start, end, employeeID, deleted }) => start && end && employeeID && !deleted)
    .filter(({ start }) => Date.now() - Date.parse(String(start)) < 7 * 24 * HOUR);

export const time: OfficeDeeds = {
  'moves a time entry': (hand, company) => {
    // Approved entries stay where they are; deleting below makes no such exception.
    const timer = hand.dice.pick(thisWeeks(company).filter(({ status }) => status !== APPROVED));
    if (!timer) return;
    const by = hand.dice.pick([-2, -1, 1, 2])!;
    // Both ends move by the same hours, so the length stays: 8 to 12 moved by 2 is 10 to 14.
    const moved = { start: movedBy(timer.start, by), end: movedBy(timer.end, by) };
    hand.say(`${shownTimes(timer)}, now ${shownTimes(moved)}`);
    changeRow(hand, company, 'timers', timer, moved);
  },

  'approves what was submitted': (hand, company) => {
    for (const timer of thisWeeks(company))
      if (timer.status === SUBMITTED) changeRow(hand, company, 'timers', timer, { status: APPROVED });
  },

  'deletes a time entry': (hand, company) => {
    const timer = hand.dice.pick(thisWeeks(company));
    if (!timer) return;
    hand.say(shownTimes(timer));
    changeRow(hand, company, 'timers', timer, { deleted: true });
  },
};
