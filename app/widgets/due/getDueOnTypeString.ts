/*
 * Chooses the calculation for a due text by the kind of frequency: by days it reads the date in
 * nextDue and leaves the meters alone, by hours or distance it sets the reading against dueAt.
 */
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { generateDurationString } from './generateDurationString';
import type { DueText, Translate } from './DueText';
import { generateHoursString, generateMilesKMString } from './generateReadingString';

/** When a work order falls due, in the unit by which its board repeats work. */
export function getDueOnTypeString(
  frequencyID: string | null | undefined,
  reading: Parameters<typeof generateHoursString>[0],
  nextDue: string | null | undefined,
  dueAt: string | number | null | undefined,
  t: Translate,
): DueText {
  // A missing ID stays undefined here and ends in the default branch.
  switch (frequencyID?.toLowerCase()) {
    case FrequencyIDs.FrequencyDays:
      return generateDurationString(nextDue, t);
    case FrequencyIDs.FrequencyHours:
      return generateHoursString(reading, dueAt, t);
    case FrequencyIDs.FrequencyMilesKm:
      return generateMilesKMString(reading, dueAt, t);
    default:
      // An empty object has neither text nor colours.
      return {};
  }
}
