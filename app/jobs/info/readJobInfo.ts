/*
 * Gathers a job and the records tied to it into one `JobRecords` object. The job row is settled
 * first, because the reads that follow take their IDs from it. Those reads then run side by side,
 * and the tickets and documents are sorted by age at the end.
 */
import dayjs from 'dayjs';

import { idsOf } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import type { ContactRow } from '@/KorvaneLib/Database/tables/jobs/ContactsTable';
import type { JobLocationView } from '@/KorvaneLib/Database/tables/jobs/JobLocationsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { ServiceTicketRow } from '@/KorvaneLib/Database/tables/jobs/ServiceTicketsTable';

export interface JobRecords {
  job: JobRow;
  /** False for a job that the dispatch board has only borrowed from the server. */
  isStored: boolean;
  /**
   * Null both when no client is found and when the client has no name.
   */
  clientName: string | null;
  contacts: ContactRow[];
  locations: JobLocationView[];
  inspections: FormSubmissionView[];
  serviceTickets: ServiceTicketRow[];
  documents: FileRow[];
}

/**
 * A row without a date counts as time 0, so `newestFirst` puts it after the rows dated since 1970.
 */
const timeOf = ({ createdOn }: { createdOn: string | null }) => (createdOn ? dayjs(createdOn).valueOf() : 0);
/**
 * Sorts the given array in place and returns that same array, so pass only one that nobody else
 * relies on for its order.
 */
const newestFirst = <Dated extends { createdOn: string | null }>(rows: Dated[]) =>
  rows.sort((a, b) => timeOf(b) - timeOf(a));

/** All that the device holds about a job. */
export async function readJobInfo(given: JobRow): Promise<JobRecords> {
  const jobID = given.jobID ?? '';
  const stored = await tables.Jobs.getEntity(jobID);
  // The stored row wins over the one passed in, which may be older or only borrowed.
  const job = stored ?? given;
  // Nothing here depends on another's result, but one failed read rejects the whole call. The
  // filter on `deleted` is set for service tickets alone; the other reads get no such condition
  // from here.
  const [client, contacts, locations, inspections, serviceTickets, documents] = await Promise.all([
    tables.Client.getEntity(job.clientID),
    DatabaseBase.getFilteredData<ContactRow>({
      table: tables.Contacts,
      filter: new Filter('contactID', idsOf(job.contactIDs)),
    }),
    tables.JobLocations.getJobLocationsByLocationIDs(idsOf(job.locationIDs)),
    tables.FormSubmission.getFormSubmissionsByJob(jobID),
    DatabaseBase.getFilteredData<ServiceTicketRow>({
      table: tables.ServiceTickets,
      filter: new Filter('deleted', 0).and([new Filter('jobID', jobID)]),
    }),
    tables.File.getFiles(idsOf(job.fileIDs)),
  ]);
  return {
    job,
    isStored: stored !== null,
    clientName: client?.name ?? null,
    contacts,
    locations,
    inspections,
    serviceTickets: newestFirst(serviceTickets),
    documents: newestFirst(documents),
  };
}
