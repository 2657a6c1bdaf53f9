import { store } from '../../../../app/store/store';
import type { JobRow } from './JobsTable';

/** The number by which the company knows a job; a setting chooses which of the two that is. Shown behind a "#". */
export function jobNumber(job: Partial<Pick<JobRow, 'jobNumber' | 'displayID'>>): string {
  const { useJobStatusReferenceNumber } = store.getState().globalSettings;
  return String((useJobStatusReferenceNumber?.value ? job.jobNumber : job.displayID) ?? '');
}
