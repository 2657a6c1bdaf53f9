import dayjs from 'dayjs';

import { endAfter, type TimeSpan } from '@/app/kit/dates/timeSpan';
import type { UserDetails } from '@/app/store/currentUser';
import { fullName } from '@/app/widgets/people/names';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { type PickerEntry, SelectionListItem } from '@/app/widgets/pickers/SelectionListItem';
import { type AnyRow, idsOf, isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** What the form of a job holds. */
export interface JobForm
  extends Record<SingleChoice, PickerEntry | null>, Record<ListChoice, readonly ChosenEntry[]> {
  description: string | null;
  notes: string | null;
  privateNotes: string | null;
  dates: TimeSpan;
  /** Minutes. */
  travelTime: number;
  /** Ids of the job's lists whose rows aren't on the device. Nobody can see them here, so nobody takes them away. */
  unseen: Record<ListChoice, readonly string[]>;
}

export type SingleChoice = 'status' | 'client' | 'owner' | 'region';
export type ListChoice = 'contacts' | 'locations' | 'crew' | 'conditions';

function newJobForm({ employeeID, firstName, lastName, regionID, regionName }: UserDetails): JobForm {
  const start = dayjs();
  return {
    status: null,
    client: null,
    owner: employeeID ? { id: employeeID, name: fullName({ firstName, lastName }) } : null,
    region: regionID ? { id: regionID, name: regionName ?? '' } : null,
    contacts: [],
    locations: [],
    crew: [],
    conditions: [],
    description: null,
    notes: null,
    privateNotes: null,
    dates: { start, end: endAfter(start) },
    travelTime: 0,
    unseen: { contacts: [], locations: [], crew: [], conditions: [] },
  };
}

async function readChoice(table: Table, id: string | null): Promise<PickerEntry | null> {
  const row: AnyRow | null = id ? await table.getEntity(id) : null;
  // The address of a location names its state.
  const state = row?.stateID ? await tables.States.getEntity(row.stateID) : null;
  return SelectionListItem.listItemMapper(row && { ...row, ...(state && { state: state.name }) }, table);
}

/** One whose row isn't on the device has no name here, and stays until another is chosen. */
const readSingle = async (table: Table, id: string | null): Promise<PickerEntry | null> =>
  (await readChoice(table, id)) ?? (id ? { id, name: '' } : null);

async function readChoices(table: Table, list: unknown) {
  const ids = idsOf(list);
  const entries = await Promise.all(ids.map((id) => readChoice(table, id)));
  return {
    seen: entries.filter((entry) => entry !== null),
    unseen: ids.filter((_, place) => !entries[place]),
  };
}

/** The form as it opened, with the row that it began from. */
export interface OpenedJob extends JobForm {
  row: JobRow;
  isNew: boolean;
}

export const openJob = async (job: JobRow | undefined, user: UserDetails): Promise<OpenedJob> =>
  job
    ? { ...(await readJobForm(job)), row: job, isNew: false }
    : { ...newJobForm(user), row: await tables.Jobs.getNewRecord(), isNew: true };

/** The form of a stored job. */
export async function readJobForm(job: JobRow): Promise<JobForm> {
  const [status, client, owner, region, contacts, locations, crew, conditions] = await Promise.all([
    readSingle(tables.JobStatuses, job.jobStatusID),
    readSingle(tables.Client, job.clientID),
    readSingle(tables.Employee, job.ownerID),
    readSingle(tables.Region, job.regionID),
    readChoices(tables.Contacts, job.contactIDs),
    readChoices(tables.JobLocations, job.locationIDs),
    readChoices(tables.Employee, job.assignedCrewIDs),
    readChoices(tables.SpecialConditions, job.specialConditionIDs),
  ]);
  return {
    status,
    client,
    owner,
    region,
    contacts: contacts.seen,
    locations: locations.seen,
    crew: crew.seen,
    conditions: conditions.seen,
    description: job.description || null,
    notes: job.notes || null,
    privateNotes: job.privateNotes || null,
    dates: spanOfJob(job),
    travelTime: job.travelTimeToJobSite ?? 0,
    unseen: {
      contacts: contacts.unseen,
      locations: locations.unseen,
      crew: crew.unseen,
      conditions: conditions.unseen,
    },
  };
}

/** A job without dates starts now and takes an hour. */
export function spanOfJob({
  startDate,
  estimatedEndDate,
}: Pick<JobRow, 'startDate' | 'estimatedEndDate'>): TimeSpan {
  const start = dayjs(startDate || estimatedEndDate || undefined);
  return { start, end: estimatedEndDate ? dayjs(estimatedEndDate) : endAfter(start) };
}

/** Contacts belong to their client, and go with it. */
export function changeJobForm(form: JobForm, changes: Partial<JobForm>): JobForm {
  const next = { ...form, ...changes };
  if (isSameID(next.client?.id, form.client?.id)) return next;
  return { ...next, contacts: [], unseen: { ...next.unseen, contacts: [] } };
}

export const isList = (name: SingleChoice | ListChoice): name is ListChoice =>
  ['contacts', 'locations', 'crew', 'conditions'].includes(name);

/** Whether the job has any, seen here or not. */
export const hasAny = (form: JobForm, name: SingleChoice | ListChoice): boolean =>
  isList(name) ? form[name].length > 0 || form.unseen[name].length > 0 : form[name] !== null;

const REQUIRED = ['status', 'client', 'contacts', 'locations', 'region', 'owner'] as const;

export const isJobFormComplete = (form: JobForm): boolean => REQUIRED.every((name) => hasAny(form, name));

function columnsOf(form: JobForm) {
  const ids = (list: ListChoice) => [...form[list].map(({ id }) => id), ...form.unseen[list]];
  const end = serverTime(form.dates.end.toDate());
  // The columns of a group are written together or not at all.
  return [
    { clientID: form.client?.id ?? null },
    { description: form.description },
    { startDate: serverTime(form.dates.start.toDate()), estimatedEndDate: end, runOverEndDate: end },
    { jobStatusID: form.status?.id ?? null },
    { ownerID: form.owner?.id ?? null },
    { regionID: form.region?.id ?? null },
    { notes: form.notes },
    { privateNotes: form.privateNotes },
    { travelTimeToJobSite: form.travelTime },
    { contactIDs: ids('contacts') },
    { locationIDs: ids('locations') },
    { assignedCrewIDs: ids('crew') },
    { specialConditionIDs: ids('conditions') },
  ] satisfies Partial<JobRow>[];
}

/** The order of a list's ids means nothing. */
const contentOf = (group: object | undefined) =>
  JSON.stringify(group, (_, value: unknown) => (Array.isArray(value) ? [...value].sort() : value));

/**
 * The columns that the form sets: all of a new job, and of a stored one what differs from the form as it was `loaded`.
 * So a corrected note doesn't take away the days that the job runs over.
 */
export function jobChanges(form: JobForm, loaded?: JobForm): Partial<JobRow> {
  const before = loaded && columnsOf(loaded);
  const changed = columnsOf(form).filter((group, place) => contentOf(group) !== contentOf(before?.[place]));
  return changed.reduce<Partial<JobRow>>((all, group) => ({ ...all, ...group }), {});
}
