import { FrequencyIDs } from '@/app/constants/seededIDs';

interface DueFields {
  /** How much an asset may still run; work that falls due by date has a window of days instead. */
  threshold: 'dueHrs' | 'dueMilesKm' | null;
  overdue: 'showOverDue' | 'showOverDueHrs' | 'showOverDueMiles';
  missing: 'showMissingHrsDue' | 'showMissigMilesKmDue' | null;
}

/** The filters that tell what is due on a board of this frequency. */
export function dueFields(frequencyID: string | null | undefined): DueFields {
  switch (frequencyID) {
    case FrequencyIDs.FrequencyHours:
      return { threshold: 'dueHrs', overdue: 'showOverDueHrs', missing: 'showMissingHrsDue' };
    case FrequencyIDs.FrequencyMilesKm:
      return { threshold: 'dueMilesKm', overdue: 'showOverDueMiles', missing: 'showMissigMilesKmDue' };
    default:
      return { threshold: null, overdue: 'showOverDue', missing: null };
  }
}
