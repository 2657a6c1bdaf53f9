import { useAppSelector } from '@/app/store/hooks';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';

/** `jobNumber` for a view, which is drawn again when the company chooses the other number. */
export function useJobNumber(): typeof jobNumber {
  useAppSelector((state) => state.globalSettings.useJobStatusReferenceNumber?.value);
  return jobNumber;
}
