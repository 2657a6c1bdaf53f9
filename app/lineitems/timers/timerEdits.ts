import dayjs from 'dayjs';

import { wholeMinute } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { getEntityTypeIDByAssociation, VALID_TIMER_ASSOCIATIONS } from '@/app/constants/timerAssociations';
import { getTimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { endAfter } from '@/app/kit/dates/timeSpan';
import { store } from '@/app/store/store';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { keepJoined } from '@/app/widgets/timers/keepJoined';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerLink } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';

const { JOBS, ASSIGNMENTS } = EntityTypeID;

/** A stored timer as editors hold it: of this copy only what is changed gets saved. */
export const asEdited = (timer: EditedTimer | TimerView): EditedTimer => ({
  ...timer,
  base: { ...timer, timeEntryTimerTags: timer.timeEntryTimerTags },
});

/** Whether the tenant has timers linked to jobs. */
const linksJobs = (): boolean =>
  Boolean(getTimerConfigurationModalHelper().getAssociationSettings()[JOBS]?.visible);

const newLink = async (
  { timerID }: EditedTimer,
  entityTypeID: number,
  entityID: string | null | undefined,
): Promise<TimerLink> => ({
  ...(await tables.TimerAssociations.getNewRecord(store.getState().currentUser.userID)),
  timerID,
  entityTypeID,
  entityID,
});

/** The timer with a link to the job, unless it has one. */
export async function linkedToJob(
  timer: EditedTimer,
  jobID: string | null | undefined,
): Promise<EditedTimer> {
  const links = timer.newTimerAssociations ?? [];
  if (links.some(({ entityTypeID }) => entityTypeID === JOBS)) return timer;
  return { ...timer, newTimerAssociations: [...links, await newLink(timer, JOBS, jobID)] };
}

/** Gives a timer what the editor of all timers needs: its links, and the row to compare it with. */
export async function prepareTimer(
  given: EditedTimer | TimerView,
  { jobID }: LineItem,
): Promise<EditedTimer> {
  let timer: EditedTimer = { ...given };
  if (!timer.base && (await tables.Timers.getEntity(timer.timerID))) timer = asEdited(timer);
  if (!timer.newTimerAssociations) {
    const links = await tables.TimerAssociations.getTimerAssociationsByTimerID(
      timer.timerID!,
      VALID_TIMER_ASSOCIATIONS,
    );
    timer = {
      ...timer,
      originalTimerAssociations: links.map((link) => ({ ...link })),
      newTimerAssociations: links.map((link) => ({ ...link })),
    };
  }
  return linksJobs() ? linkedToJob(timer, jobID) : timer;
}

export interface Person {
  employeeID: string | null | undefined;
  employeeName?: string | null;
}

/** When somebody works on a line item: as long as that lasts, or for an hour where it lasts for days or has no times. */
function hoursOn({ start, end }: LineItem): Pick<EditedTimer, 'start' | 'end'> {
  if (start && end && !tables.Timers.lastsDays({ start, end })) return { start, end };
  const from = start ? dayjs(start) : wholeMinute();
  return { start: from.format(SERVER_TIME_FORMAT), end: endAfter(from).format(SERVER_TIME_FORMAT) };
}

/** A person's timer on a line item. Its first link is to that. */
export async function newTimerOn(
  lineItem: LineItem,
  person: Person,
  linksJob: boolean,
): Promise<EditedTimer> {
  const record = await tables.Timers.getNewRecord(person.employeeID);
  const timer: EditedTimer = {
    ...record,
    employeeName: person.employeeName,
    ...hoursOn(lineItem),
    status: UNSUBMITTED,
    timeEntryTimerTags: [],
    originalTimerAssociations: [],
    newTimerAssociations: [await newLink(record, ASSIGNMENTS, lineItem.assignmentID)],
  };
  return linksJob ? linkedToJob(timer, lineItem.jobID) : timer;
}

export const timersForPeople = (lineItem: LineItem, people: readonly Person[]): Promise<EditedTimer[]> =>
  Promise.all(people.map((person) => newTimerOn(lineItem, person, linksJobs())));

/** What a plan for everybody begins with. A segment is never saved itself. */
export async function firstSegment(lineItem: LineItem): Promise<EditedTimer> {
  const { employeeID } = store.getState().currentUser;
  const segment = await newTimerOn(lineItem, { employeeID }, linksJobs());
  return { ...segment, plannedStart: segment.start, plannedEnd: segment.end };
}

/** One that a plan has replaced stays in its list, marked, until the save. */
export const isLive = ({ deleted }: Pick<EditedTimer, 'deleted'>): boolean => !isSet(deleted);

export const isApproved = ({ status }: Pick<EditedTimer, 'status'>): boolean => status === APPROVED;

/** The timer's links after a pick. Links to what was picked again stay as they are. */
export async function linksAfterPick(
  timer: EditedTimer,
  picked: TimerSelections,
  customFieldID: string | null = null,
): Promise<readonly TimerLink[]> {
  const before = timer.newTimerAssociations ?? [];
  const userID = store.getState().currentUser.userID ?? '';
  let links = before;
  for (const [kind, entities] of Object.entries(picked)) {
    const entityTypeID = getEntityTypeIDByAssociation(kind);
    links = [
      ...links.filter(
        (link) => link.entityTypeID !== entityTypeID || (link.customFieldID || null) !== customFieldID,
      ),
      ...(await tables.TimerAssociations.getEditedAssociationsByType(
        timer.timerID!,
        entityTypeID,
        before,
        entities,
        userID,
        customFieldID,
      )),
    ];
  }
  return links;
}

/** If not, the person has been told why. */
export const isValidTimer = (timer: EditedTimer): boolean =>
  tables.Timers.hasPossibleTimes(timer) &&
  tables.Timers.validateTimerWithAssociations(timer, timer.newTimerAssociations, timer.timeEntryTimerTags) &&
  !tables.CustomFields.validateCustomFieldViewsWithValues(timer.customFields);

/** Fields to lay over a timer; those that follow from what it holds by then are made by a function. */
export type TimerChanges = EditedTimer | ((now: EditedTimer) => EditedTimer);

export const changeTimerIn = (
  timers: readonly EditedTimer[],
  timerID: unknown,
  changes: TimerChanges,
): EditedTimer[] =>
  keepJoined(
    timers,
    timers.map((timer) =>
      timer.timerID === timerID
        ? { ...timer, ...(typeof changes === 'function' ? changes(timer) : changes) }
        : timer,
    ),
  );
