import type { JobsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

export interface JobInfoParams {
  /** Shown until the stored job is read, and in its place where the device has none. */
  job: JobRow;
  /** Whether the jobs tab remembers the job; it does unless this is false. */
  updateRecentJobs?: boolean;
  updateDispatchRecentJob?: boolean;
}

declare global {
  interface RouteParams {
    [JobsRoute.JOB_INFO]: JobInfoParams;
  }
}

export const JobInfo = (_: ScreenProps<typeof JobsRoute.JOB_INFO>) => <ComingSoon />;
