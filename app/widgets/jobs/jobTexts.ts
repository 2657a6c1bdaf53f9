import dayjs from 'dayjs';

import { DATE_SLASH_FORMAT } from '@/app/constants/formats';
import { useAppSelector } from '@/app/store/hooks';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** `jobNumber` for a view, which is drawn again when the company chooses the other number. */
export function useJobNumber(): typeof jobNumber {
  useAppSelector((state) => state.globalSettings.useJobStatusReferenceNumber?.value);
  return jobNumber;
}

export const capitalize = (text?: string | null): string =>
  text ? text.charAt(0).toUpperCase() + text.slice(1) : '';

/** The days of a job as they are written in it, whatever the zone of the device. */
export const jobDays = (
  { startDate, estimatedEndDate }: Pick<JobRow, 'startDate' | 'estimatedEndDate'>,
  format = DATE_SLASH_FORMAT,
): string =>
  [startDate, estimatedEndDate]
    .flatMap((date) => (date ? dayjs(date.split('T')[0]).format(format) : []))
    .join(' - ');
