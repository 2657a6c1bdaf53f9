import dayjs, { type Dayjs } from 'dayjs';

import { VALID_TIMER_ASSOCIATIONS, WORK_TYPES } from '@/app/constants/timerAssociations';
import { atTimeOf, endAfter } from '@/app/kit/dates/timeSpan';
import { keepValues } from '@/app/widgets/customfields/useTypedFields';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { AssignmentCommentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentCommentsTable';
import type { LocationRow } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import type { AttachedTag, EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { AutopopulateIDs, TimerLink } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import {
  ownerKindOf,
  type SelectedLineItem,
  selectedKinds,
  type TimerSelections,
} from '@/KorvaneLib/Database/tables/time/timerSelections';
import { clockedOut } from './punches';

type NewComment = Pick<AssignmentCommentRow, 'assignmentID' | 'employeeID' | 'comment'>;

/** Where the person stood when clocking in and out; not stored yet. */
export interface PunchLocations {
  locationIn?: WholeRow<LocationRow>;
  locationOut?: WholeRow<LocationRow>;
}

/** One duration in the timer editor, with all that is chosen for it. */
export interface TimerEditorEntry {
  timerObject: EditedTimer;
  /** There once the person has clocked in or out here. */
  punched?: PunchLocations;
  associationTypes: TimerSelections;
  /** The supporting assets. */
  customFieldTimerAssociationTypes: TimerSelections;
  timerTags: readonly AttachedTag[];
  customFields: CustomFieldView[];
  /** The stored links, against which saving finds those that came and went. */
  originalTimerAssociations: readonly TimerLink[];
  /** Links to what isn't on this device. */
  unseenLinks: readonly TimerLink[];
  newAssignmentComments: NewComment[];
  /** One that was typed and not sent: Save takes it along. */
  typedComment?: NewComment | null;
  showDetails: boolean;
}

/** Which timer the editor opens. With neither `timerID` nor `timer` it makes a new one. */
export interface TimerToOpen {
  timerID?: string | null;
  /** A timer as its caller holds it, stored or not. It wins over `timerID`. */
  timer?: EditedTimer | null;
  /** These are selected, with what follows from them, and can't be changed. */
  autopopulateIDs?: AutopopulateIDs | null;
  /** The line item behind `assignmentID`, where it needn't or can't be read. */
  autoPopulateObjects?: { assignment?: SelectedLineItem | null } | null;
  /** The day of a new timer. */
  startDay?: Dayjs | null;
  /** What the editor held when the phone ended the app: it goes on with that. */
  entries?: TimerEditorEntry[];
}

/** Who has opened the editor. */
export interface TimerAuthor {
  employeeID?: string | null;
  userID?: string | null;
}

const setting = () => tables.Timers.timerConfigurationModalHelper;

/** Where people punch in, only a past day gets times to correct. */
async function newTimer(
  { startDay, autopopulateIDs }: TimerToOpen,
  { employeeID, userID }: TimerAuthor,
): Promise<EditedTimer> {
  const { Timers, TimerAssociations } = tables;
  const row = await Timers.getNewRecord(employeeID);
  const links = await TimerAssociations.getSettledLinks(row.timerID!, autopopulateIDs ?? {}, userID!);
  const timer = { ...row, newTimerAssociations: links };
  const now = dayjs();
  if (setting().isClockinClockOut() && !(setting().isEditable() && startDay?.isBefore(now, 'day')))
    return timer;
  const start = startDay ? atTimeOf(startDay, now) : now;
  return { ...timer, start: serverTime(start.toDate()), end: serverTime(endAfter(start).toDate()) };
}

async function storedTimer(timerID: string): Promise<EditedTimer> {
  const [row, timeEntryTimerTags, links] = await Promise.all([
    tables.Timers.getEntity(timerID),
    tables.TimerTags.getTimerTagsByTimer(timerID),
    tables.TimerAssociations.getTimerAssociationsByTimerID(timerID, VALID_TIMER_ASSOCIATIONS),
  ]);
  if (!row) throw new Error(`There is no timer ${timerID}`);
  return {
    ...row,
    base: { ...row, timeEntryTimerTags },
    timeEntryTimerTags,
    originalTimerAssociations: links,
    newTimerAssociations: links,
  };
}

/** One that still runs since an earlier day, with the latest end that it can have: only the person knows the right one. */
export async function readForgottenTimer(timerID: string): Promise<EditedTimer> {
  const timer = await storedTimer(timerID);
  return { ...timer, ...clockedOut(timer) };
}

/** Planned times stand in for missing ones. Somebody who is clocked in keeps his start, also past midnight. */
function withPlannedTimes(timer: EditedTimer): EditedTimer {
  const { start, end, plannedStart, plannedEnd } = timer;
  if (end || !plannedStart || !setting().isEditable()) return timer;
  if (setting().isClockinClockOut() && (start || !dayjs(plannedStart).isBefore(dayjs(), 'day'))) return timer;
  const beganAfterPlan = Boolean(start) && dayjs(start).isAfter(plannedEnd);
  return { ...timer, start: start ?? plannedStart, end: beganAfterPlan ? null : plannedEnd };
}

/** Which custom fields a timer has depends on the kinds of work that are selected. */
export const readCustomFields = (
  timer: EditedTimer,
  selections: TimerSelections,
): Promise<CustomFieldView[]> =>
  tables.CustomFields.getCustomFieldViewWithValuesByTimer(timer, selectedKinds(selections));

export async function getTimerData(toOpen: TimerToOpen, author: TimerAuthor): Promise<TimerEditorEntry> {
  const { TimerAssociations } = tables;
  const { timerID, timer, autopopulateIDs, autoPopulateObjects } = toOpen;
  const opened = timer ?? (await (timerID ? storedTimer(timerID) : newTimer(toOpen, author)));
  const chosen = await TimerAssociations.getTimerAssociationValues(opened.newTimerAssociations);
  const associationTypes = await TimerAssociations.prepopulateTimerAssociations(
    chosen.workTypeAssociations,
    autopopulateIDs,
    autoPopulateObjects,
  );
  return {
    timerObject: withPlannedTimes(opened),
    associationTypes,
    customFieldTimerAssociationTypes: chosen.customFieldTimerAssociations ?? {},
    timerTags: opened.timeEntryTimerTags ?? [],
    customFields: keepValues(await readCustomFields(opened, associationTypes), opened.customFields ?? []),
    originalTimerAssociations: opened.originalTimerAssociations ?? [],
    // A line item that isn't stored yet is shown all the same.
    unseenLinks: (chosen.unseenLinks ?? []).filter(
      ({ entityID }) => !isSameID(entityID, autoPopulateObjects?.assignment?.assignmentID),
    ),
    newAssignmentComments: [],
    showDetails: true,
  };
}

/** With another job go the former one's line items, also those that aren't on this device; a work order takes its tasks. */
function unseenAfter({ associationTypes: before, unseenLinks }: TimerEditorEntry, now: TimerSelections) {
  const { JOBS, WORK_ORDERS } = WORK_TYPES;
  const isAnother = {
    [JOBS]: !isSameID(before[JOBS]?.[0]?.jobID, now[JOBS]?.[0]?.jobID),
    [WORK_ORDERS]: !isSameID(before[WORK_ORDERS]?.[0]?.workOrderID, now[WORK_ORDERS]?.[0]?.workOrderID),
  };
  return unseenLinks.filter((link) => !isAnother[ownerKindOf(link) as keyof typeof isAnother]);
}

/** A line item that was made in the editor and is given up will never be stored: its comments go with it. */
export function withSelections(entry: TimerEditorEntry, associationTypes: TimerSelections): TimerEditorEntry {
  const [before, now] = [entry.associationTypes, associationTypes].map(
    (chosen) => chosen[WORK_TYPES.ASSIGNMENTS]?.[0],
  );
  const isGivenUp = before?.pendingSave && !isSameID(before.assignmentID, now?.assignmentID);
  const newAssignmentComments = entry.newAssignmentComments.filter(
    ({ assignmentID }) => !isGivenUp || !isSameID(assignmentID, before.assignmentID),
  );
  const typedComment = isSameID(before?.assignmentID, now?.assignmentID) ? entry.typedComment : null;
  const unseenLinks = unseenAfter(entry, associationTypes);
  return { ...entry, associationTypes, unseenLinks, newAssignmentComments, typedComment };
}

/** The two halves of a duration. The second is a new timer with the same choices. */
export async function splitEntry(entry: TimerEditorEntry): Promise<[TimerEditorEntry, TimerEditorEntry]> {
  const { timerObject, customFields } = entry;
  const { originalTimer, newTimer } = await tables.Timers.splitTimer({ ...timerObject, customFields });
  return [
    { ...entry, timerObject: originalTimer, showDetails: false },
    {
      ...entry,
      timerObject: { ...newTimer, splitFrom: timerObject.splitFrom ?? timerObject.timerID },
      punched: undefined,
      customFields: newTimer.customFields ?? [],
      originalTimerAssociations: [],
      newAssignmentComments: [],
      typedComment: null,
      showDetails: true,
    },
  ];
}

export const isSameDuration = (one: TimerEditorEntry, other: TimerEditorEntry): boolean =>
  one.timerObject.timerID === other.timerObject.timerID;

/**
 * All durations but one. When the one of the opened timer goes, the next takes that timer over: nothing is deleted
 * before the person saves, and what is left isn't lost with it.
 */
export function withoutDuration(
  entries: readonly TimerEditorEntry[],
  removed: TimerEditorEntry,
): TimerEditorEntry[] {
  const [next, ...others] = entries.filter((entry) => !isSameDuration(entry, removed));
  if (!next) return [];
  if (entries[0] === next) return [next, ...others];
  const { timerObject, punched, originalTimerAssociations } = removed;
  const { start, end, notes } = next.timerObject;
  // What was emptied before the split is still to be emptied in the stored timer.
  const wasEdited = (id: string | null) =>
    removed.customFields.some(({ customFieldID, fieldValue }) => customFieldID === id && fieldValue.edited);
  const customFields = next.customFields.map(({ fieldValue, ...field }) => ({
    ...field,
    fieldValue: {
      ...fieldValue,
      itemID: timerObject.timerID,
      edited: fieldValue.edited || wasEdited(field.customFieldID),
    },
  }));
  // The comments that were written there still show, the field with what was typed in it too.
  const { newAssignmentComments, typedComment } = withSelections(removed, next.associationTypes);
  const takingOver = {
    timerObject: { ...timerObject, start, end, notes },
    punched,
    originalTimerAssociations,
    newAssignmentComments: [
      ...newAssignmentComments,
      ...next.newAssignmentComments,
      ...(next.typedComment ? [next.typedComment] : []),
    ],
    typedComment,
  };
  return [{ ...next, ...takingOver, customFields }, ...others];
}

/** Whether a timer has a day in common with a line item. */
export const durationSpanContainsAssignment = (
  { start, end }: EditedTimer,
  lineItem: SelectedLineItem,
): boolean => !dayjs(start).isAfter(lineItem.end, 'day') && !dayjs(end).isBefore(lineItem.start, 'day');
