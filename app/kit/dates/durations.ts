import { shownNumber } from '@/app/strings/decimalMark';
import { BoardWorkDurationType } from '@/app/constants/inputs';
import { formatQuantity, toHundredths } from '@/app/kit/inputs/numbers';
import { translator } from '@/app/strings/translator';

// Durations are stored as whole minutes. Boards that count in hours show and take hours, with two decimals.

export type DurationUnit = (typeof BoardWorkDurationType)[keyof typeof BoardWorkDurationType];

const { HOURS, MINUTES } = BoardWorkDurationType;

/**
 * What a field holds: the stored minutes until somebody types, then the text. So a tap on the unit shows the same time in
 * the other one, while a typed number keeps its digits.
 */
export type DurationInput = number | string;

/** The unit of a board. Screens differ in what a task without a board takes. */
export function unitOf(
  isWorkedDurationMinutes: number | boolean | null | undefined,
  withoutBoard: DurationUnit,
): DurationUnit {
  if (isWorkedDurationMinutes === null || isWorkedDurationMinutes === undefined) return withoutBoard;
  return isWorkedDurationMinutes ? MINUTES : HOURS;
}

export const otherUnit = (unit: DurationUnit): DurationUnit => (unit === HOURS ? MINUTES : HOURS);

export const unitLabel = (unit: DurationUnit): string =>
  translator(`global.datetime.${unit === HOURS ? 'hour' : 'minute'}timerabbreviation`);

/** As a field shows it: 90 stored minutes are "1.50" hours, 120 are "2". */
export const durationText = (input: DurationInput, unit: DurationUnit): string =>
  typeof input === 'number' && unit === HOURS ? formatQuantity(input / 60) : String(input);

export const isNegative = (text: string): boolean => parseFloat(text) < 0;

/**
 * The whole minutes of the number that a text begins with; null when there is none, or a negative one. Fractions are
 * cut: 0.33 hours are 19.
 */
export function toMinutes(input: DurationInput, unit: DurationUnit): number | null {
  if (typeof input === 'number') return input;
  const minutes = unit === HOURS ? Math.trunc(toHundredths(parseFloat(input)) * 60) : parseInt(input, 10);
  return Number.isFinite(minutes) && !isNegative(input) ? minutes : null;
}

/** "1.50 hr" or "2.00 hrs": the whole hours choose the word. */
export function hoursText(minutes: number, decimals: number): string {
  const time = (minutes / 60).toFixed(decimals);
  return translator('components.cells.tasklistcell.hours', {
    time: shownNumber(time),
    count: parseInt(time, 10),
  });
}

export const minutesText = (minutes: number): string =>
  translator('global.datetime.minuteunitofmeasure', { count: minutes, minutes });
