import { useRead } from '@/app/kit/hooks/useRead';
import { JobInfoCard } from '@/app/widgets/cells/JobInfoCard';
import { tables } from '@/KorvaneLib/Database/registry';

export type CardJob = Parameters<typeof JobInfoCard>[0]['job'] & { clientID?: string | null };

/** The job that parts are taken for, with the name of its client. */
export function JobCard({ job }: { job: CardJob }) {
  const { clientID } = job;
  const { value: client } = useRead(async () => (clientID ? tables.Client.getEntity(clientID) : null), [clientID]);
  return <JobInfoCard job={job} clientName={client?.name ?? ''} />;
}
