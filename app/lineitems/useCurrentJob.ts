import { useRead } from '@/app/kit/hooks/useRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

interface BilledJob {
  job: JobRow;
  clientName?: string | null;
}

/** What is added is billed to the job's client at that client's prices, and the office may name another one meanwhile. */
export function useCurrentJob(given: BilledJob): BilledJob {
  const { jobID } = given.job;
  const { value } = useRead(async () => {
    const job = await tables.Jobs.getEntity(jobID);
    return job && { job, clientName: (await tables.Client.getEntity(job.clientID))?.name };
  }, [jobID, useChanges('Jobs', 'Client')]);
  return value ?? given;
}
