import { isMinuteBefore } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { UNSUBMITTED } from '@/app/constants/timers';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { isApproved, isLive } from './timerEdits';

/** Somebody with all of his time on a line item, which may be in several pieces. */
export interface CrewMember {
  employeeID: string;
  employeeName: string | null | undefined;
  /** What a plan replaces. */
  open: EditedTimer[];
  approved: EditedTimer[];
}

/** Whoever is among the timers of an editor, in their order. It may not hold the approved ones. */
export async function readCrew(
  timers: readonly EditedTimer[],
  { assignmentID }: LineItem,
): Promise<CrewMember[]> {
  const stored = await tables.Timers.getTimerViewsByAssignment(assignmentID!);
  const approved = [...stored, ...timers].filter(isApproved);
  const isOpen = (timer: EditedTimer) =>
    isLive(timer) && !approved.some(({ timerID }) => timerID === timer.timerID);
  const people = new Map(timers.filter(isLive).map((timer) => [timer.employeeID!.toLowerCase(), timer]));
  return [...people.values()].map((one) => {
    const { employeeName } = one;
    const employeeID = one.employeeID!;
    const own = (all: readonly EditedTimer[]) =>
      all.filter((timer) => isSameID(timer.employeeID, employeeID));
    return {
      employeeID,
      employeeName,
      open: tables.Timers.sort(own(timers).filter(isOpen)),
      approved: [...new Map(own(approved).map((timer) => [timer.timerID, timer])).values()],
    };
  });
}

/** Whether a timer has time in common with a segment. */
function meets(segment: EditedTimer, timer: EditedTimer): boolean {
  const { start, end } = tables.Timers.spanOf(timer);
  return Boolean(start && end) && isMinuteBefore(segment.start, end) && isMinuteBefore(start, segment.end);
}

/** What a timer leaves of a segment: nothing, a piece, or one before and one after it. */
function without(segment: EditedTimer, timer: EditedTimer): EditedTimer[] {
  if (!meets(segment, timer)) return [segment];
  const { start, end } = tables.Timers.spanOf(timer);
  return [
    { ...segment, end: start },
    { ...segment, start: end },
  ].filter((piece) => isMinuteBefore(piece.start, piece.end));
}

/** What a person gets of a plan: hours that are approved already aren't planned again. */
export const planFor = ({ approved }: CrewMember, segments: readonly EditedTimer[]): readonly EditedTimer[] =>
  approved.reduce<readonly EditedTimer[]>(
    (pieces, timer) => pieces.flatMap((piece) => without(piece, timer)),
    segments,
  );

/** The copy of a segment in the place of a person's timer: under its id, with its history and its stored links and values. */
function inPlaceOf(copy: EditedTimer, own: EditedTimer): EditedTimer {
  const { timerID } = own;
  const ownValue = (field: CustomFieldView) =>
    own.customFields?.find(({ customFieldID }) => isSameID(customFieldID, field.customFieldID))?.fieldValue;
  return {
    ...copy,
    timerID,
    base: own.base,
    createdOn: own.createdOn,
    locationIDIn: own.locationIDIn,
    locationIDOut: own.locationIDOut,
    plannedStart: own.plannedStart,
    plannedEnd: own.plannedEnd,
    originalTimerAssociations: own.originalTimerAssociations,
    id: timerID,
    newTimerAssociations: copy.newTimerAssociations?.map((link) => ({ ...link, timerID })),
    customFields: copy.customFields?.map((field) => {
      const { fieldValueID = field.fieldValue.fieldValueID, ...value } = ownValue(field) ?? {};
      // What the plan leaves open stays as the person has it.
      const answer = field.fieldValue.edited ? field.fieldValue : { ...field.fieldValue, ...value };
      return { ...field, fieldValue: { ...answer, itemID: timerID, fieldValueID } };
    }),
  };
}

/**
 * The person's hours count for other line items too, of which the plan says nothing: a segment counts for those of the
 * hours that it replaces, at whatever time these were.
 */
function withOtherLineItems(segment: EditedTimer, { open }: CrewMember, place: number): EditedTimer {
  const links = segment.newTimerAssociations ?? [];
  const met = open.filter((timer) => meets(segment, timer));
  const others = (met.length > 0 ? met : [open[place] ?? open.at(-1) ?? {}])
    .flatMap(({ newTimerAssociations }) => newTimerAssociations ?? [])
    .filter(
      ({ entityTypeID, entityID }) =>
        entityTypeID === EntityTypeID.ASSIGNMENTS && !links.some((link) => isSameID(link.entityID, entityID)),
    );
  const once = new Map(others.map((link) => [link.entityID?.toLowerCase(), link]));
  return { ...segment, newTimerAssociations: [...links, ...once.values()] };
}

/**
 * Replaces all open timers of each ticked person together by copies of the plan's segments. The copies take them over one
 * by one; those that are left over go, and stay in the list marked as deleted. All other timers follow as they are.
 */
export async function createNewTimers(
  timers: readonly EditedTimer[],
  ticked: readonly CrewMember[],
  segments: readonly EditedTimer[],
): Promise<EditedTimer[]> {
  const copyFor = async (member: CrewMember, segment: EditedTimer, place: number) => {
    const { employeeID, employeeName, open } = member;
    const copy: EditedTimer = {
      ...(await tables.Timers.cloneEntity(withOtherLineItems(segment, member, place))),
      employeeID,
      employeeName,
      status: UNSUBMITTED,
      edited: true,
      originalTimerAssociations: [],
    };
    const own = open[place];
    return own ? inPlaceOf(copy, own) : copy;
  };
  const copies = await Promise.all(
    ticked.flatMap((member) =>
      planFor(member, segments).map((segment, place) => copyFor(member, segment, place)),
    ),
  );
  const replaced = ticked.flatMap(({ open }) => open.map(({ timerID }) => timerID));
  const others = timers.filter(({ timerID }) => !copies.some((copy) => copy.timerID === timerID));
  return [
    ...copies,
    ...others.map((timer) =>
      replaced.includes(timer.timerID) ? { ...timer, deleted: 1, edited: true } : timer,
    ),
  ];
}
