import { shownNumber } from '@/app/strings/decimalMark';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { type DueText, dueText, type DueTextName, type Translate } from './DueText';

type Amount = string | number | null | undefined;

/** What the meters of a work order's asset show. Lists hold them as text. */
export interface AssetReading {
  id?: string | null;
  hours?: Amount;
  mileage?: Amount;
}

type GivenReading = AssetReading | string | null | undefined;

function readingOf(given: GivenReading): AssetReading | null {
  try {
    const reading = (typeof given === 'string' ? JSON.parse(given) : given) as AssetReading | null;
    return reading?.id ? reading : null;
  } catch {
    return null;
  }
}

/** NaN when there is none. A meter that was never read holds the number 0; a "0" was typed by somebody. */
const amountOf = (amount: Amount): number => (amount ? Number(amount) : NaN);

const badge = (duration: string, badgebackgroundColor: string): DueText => ({
  duration,
  badgebackgroundColor,
  textcolor: globalStyles.colorWhite,
});

interface DifferenceTexts {
  missing: DueTextName;
  ahead: DueTextName;
  past: DueTextName;
}

function differenceText(
  difference: number,
  { missing, ahead, past }: DifferenceTexts,
  t: Translate,
  written: (difference: number) => string = shownNumber,
): DueText {
  if (Number.isNaN(difference)) return badge(dueText(missing, undefined, t), globalStyles.colorError);
  if (difference === 0) return badge(dueText('now', undefined, t), globalStyles.colorSuccess);
  return difference > 0
    ? badge(dueText(ahead, written(difference), t), globalStyles.colorBlack)
    : badge(dueText(past, -difference, t), globalStyles.colorError);
}

/** How many hours the asset may still run until the work is due. */
export function generateHoursString(reading: GivenReading, dueHours: Amount, t: Translate): DueText {
  // Work may be due at 0 hours, unlike at 0 miles.
  const due = dueHours === 0 ? 0 : amountOf(dueHours);
  const difference = due - amountOf(readingOf(reading)?.hours);
  // 1000.3 - 950.1 would read 50.19999999999993.
  const exact = Number(difference.toPrecision(12));
  return differenceText(exact, { missing: 'noduehrs', ahead: 'hrs', past: 'hrsago' }, t);
}

/** How far the asset may still go until the work is due. */
export function generateMilesKMString(reading: GivenReading, dueMilesKM: Amount, t: Translate): DueText {
  const difference = amountOf(dueMilesKM) - amountOf(readingOf(reading)?.mileage);
  const rounded = Math.round(difference * 100) / 100;
  const texts: DifferenceTexts = { missing: 'noduemileskm', ahead: 'mikm', past: 'mikmago' };
  return differenceText(rounded, texts, t, (ahead) => shownNumber(ahead.toFixed(2)));
}
