import { useRead } from '@/app/kit/hooks/useRead';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { JobInfoCard } from './JobInfoCard';

export type CardJob = Partial<JobRow>;

/** The job that parts are taken for, with the name of its client. */
export function JobCard({ job }: { job: CardJob }) {
  const { clientID } = job;
  const { value: client } = useRead(
    async () => (clientID ? tables.Client.getEntity(clientID) : null),
    [clientID],
  );
  return <JobInfoCard job={job} clientName={client?.name ?? ''} />;
}
