import type { Week } from '@/week/Week';

const DAY = 86_400_000;

/** Whoever forgets to clock out hasn't worked for days. Nobody types that either. */
export async function noShiftIsTooLong({ office: { company } }: Week): Promise<string[]> {
  return company
    .rows('timers')
    .filter(({ start, end, employeeID, deleted }) => start && end && employeeID && !deleted)
    .filter(({ start, end }) => Date.parse(String(end)) - Date.parse(String(start)) >= DAY)
    .map(({ timerID, start, end }) => `${String(timerID)} lasts from ${String(start)} to ${String(end)}`);
}
