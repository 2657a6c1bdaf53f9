import { pluralFrequencyUnits, singularFrequencyUnits } from '@/app/constants/menus';
import { translator } from '@/app/strings/translator';

/** Days, weeks, months and years, in the order of their menus. */
const MULTIPLIERS = [1, 7, 30, 365] as const;

export type Multiplier = (typeof MULTIPLIERS)[number];

export interface FrequencyData {
  frequencyValue: number;
  multiplier: Multiplier;
  /** The unit's name. */
  displayValue: string;
}

/** The menu of units, named as they are after this number. */
export const frequencyUnits = (count: number) =>
  (count > 1 ? pluralFrequencyUnits : singularFrequencyUnits).map((unit, index) => ({
    ...unit,
    multiplier: MULTIPLIERS[index]!,
  }));

export const getUpdatedFrequencyDisplayValue = (count: number, multiplier: Multiplier): string =>
  translator(frequencyUnits(count)[MULTIPLIERS.indexOf(multiplier)]!.name);

/** So many days in the largest unit that divides them. */
export function calculateDayWeekMonthYear(frequencyDays: number | null | undefined): FrequencyData {
  const days = frequencyDays ?? 0;
  const multiplier = ([365, 30, 7] as const).find((unit) => days % unit === 0) ?? 1;
  const frequencyValue = Math.trunc(days / multiplier);
  return {
    frequencyValue,
    multiplier,
    displayValue: getUpdatedFrequencyDisplayValue(frequencyValue, multiplier),
  };
}

/** Nothing for what falls due by meters alone. */
export function frequencyText(days: number | null | undefined): string {
  if (!days) return '';
  const { frequencyValue, displayValue } = calculateDayWeekMonthYear(days);
  return `${frequencyValue} ${displayValue}`;
}
