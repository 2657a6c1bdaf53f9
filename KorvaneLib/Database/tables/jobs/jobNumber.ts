import { numberText } from '@/app/constants/numberText';
import { store } from '@/app/store/store';
import type { JobRow } from './JobsTable';

type NumberedJob = Partial<Pick<JobRow, 'jobNumber' | 'jobStatusReferenceNumber' | 'displayID'>>;

/** Where lists and pickers search for a job J by its name or its number, as it is shown. */
export const JOB_NAMES = [
  'J.name',
  "'#' || J.jobNumber",
  "'#' || J.jobStatusReferenceNumber",
  "'#' || J.displayID",
];

/** The same for rows that have been read. */
export const namesOfJob = ({ name, ...job }: NumberedJob & Pick<JobRow, 'name'>) => [
  name,
  `#${job.jobNumber}`,
  `#${job.jobStatusReferenceNumber}`,
  `#${job.displayID}`,
];

/** The company's own number for a job. The server leaves it out where it is one of the other two. */
export const ownJobNumber = (job: NumberedJob): string | number | null | undefined =>
  job.jobNumber ?? job.jobStatusReferenceNumber ?? job.displayID;

/** The number by which the company knows a job; a setting chooses which of the two that is. Shown behind a "#". */
export function jobNumber(job: NumberedJob): string {
  const { useJobStatusReferenceNumber } = store.getState().globalSettings;
  return numberText(useJobStatusReferenceNumber?.value ? ownJobNumber(job) : job.displayID, '');
}
