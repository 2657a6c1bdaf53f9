import { isMinuteBefore } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerLink } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import { ownerKindOf, selectionKeyOf } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { isApproved, isLive } from './timerEdits';

const { ASSIGNMENTS, JOBS } = EntityTypeID;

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

/** The hours that a segment replaces: those at its time, or else in its place. */
function replacedBy(segment: EditedTimer, { open }: CrewMember, place: number): EditedTimer[] {
  const met = open.filter((timer) => meets(segment, timer));
  return met.length > 0 ? met : [open[place] ?? open.at(-1) ?? {}];
}

/** The first of each, with another one's in its place where that `isBetter`. */
function once<Item>(
  items: readonly Item[],
  idOf: (item: Item) => unknown,
  isBetter: (item: Item, than: Item) => boolean = () => false,
): Item[] {
  const found = new Map<string, Item>();
  for (const item of items) {
    const id = String(idOf(item)).toLowerCase();
    const first = found.get(id);
    if (!first || isBetter(item, first)) found.set(id, item);
  }
  return [...found.values()];
}

const kindOf = ({ entityTypeID, customFieldID }: TimerLink) => `${entityTypeID} ${customFieldID || ''}`;

/** Of these the hours that a segment replaces may bring several. */
const SEVERAL: readonly unknown[] = [ASSIGNMENTS, EntityTypeID.assets, EntityTypeID.COST_CODES];

/**
 * The plan's links, and of each kind that it doesn't name the former ones. Hours count for their other line items, too,
 * and nobody has chosen the job that comes with the line item.
 */
function linksAfterPlan(segment: EditedTimer, former: readonly EditedTimer[], { jobID }: LineItem) {
  const isJob = ({ entityTypeID }: TimerLink) => entityTypeID === JOBS;
  const planned = segment.newTimerAssociations ?? [];
  const chosen = planned.filter((link) => !isJob(link) || !isSameID(link.entityID, jobID));
  const old = former.flatMap(({ newTimerAssociations }, place) =>
    (newTimerAssociations ?? []).filter((link) => place === 0 || SEVERAL.includes(link.entityTypeID)),
  );
  const isOld = (link: TimerLink) => old.some(({ entityID }) => isSameID(entityID, link.entityID));
  const stays = (link: TimerLink) =>
    !chosen.some((other) =>
      kindOf(other) === kindOf(link)
        ? link.entityTypeID !== ASSIGNMENTS
        : selectionKeyOf(other) === ownerKindOf(link) && !isOld(other),
    );
  const links = [...chosen, ...old.filter(stays)];
  return once(
    links.some(isJob) ? links : [...links, ...planned.filter(isJob)],
    (link) => `${kindOf(link)} ${link.entityID}`,
  );
}

const isAnswered = ({ fieldValue }: CustomFieldView) => String(fieldValue.value ?? '') !== '';

/** What a segment makes of the hours that it replaces: all that it leaves open stays as it was there. */
function planOver(segment: EditedTimer, former: readonly EditedTimer[], lineItem: LineItem): EditedTimer {
  const all = [segment, ...former];
  const tags = all.map(({ timeEntryTimerTags }) => timeEntryTimerTags ?? []);
  return {
    ...segment,
    notes:
      segment.notes ||
      once(
        former.flatMap(({ notes }) => notes || []),
        String,
      ).join('\n') ||
      null,
    timeEntryTimerTags: tags[0]!.length > 0 ? tags[0] : once(tags.flat(), ({ timerTagID }) => timerTagID),
    newTimerAssociations: linksAfterPlan(segment, former, lineItem),
    customFields: once(
      all.flatMap(({ customFields }) => customFields ?? []),
      ({ customFieldID }) => customFieldID,
      (field, than) => isAnswered(field) && !isAnswered(than),
    ),
  };
}

/** A person's own timer with what was planned for it. */
function inPlaceOf(own: EditedTimer, copy: EditedTimer): EditedTimer {
  const { timerID } = own;
  const { start, end, notes, timeEntryTimerTags, newTimerAssociations, customFields } = copy;
  return {
    ...own,
    start,
    end,
    notes,
    timeEntryTimerTags,
    newTimerAssociations: newTimerAssociations?.map((link) => ({ ...link, timerID })),
    customFields: customFields?.map((field) => {
      const { fieldValue } =
        own.customFields?.find(({ customFieldID }) => isSameID(customFieldID, field.customFieldID)) ?? {};
      if (fieldValue && String(fieldValue.value ?? '') === String(field.fieldValue.value ?? ''))
        return { ...field, fieldValue };
      const inItsPlace = fieldValue && { fieldValueID: fieldValue.fieldValueID, edited: true };
      return { ...field, fieldValue: { ...field.fieldValue, ...inItsPlace, itemID: timerID } };
    }),
  };
}

/**
 * Replaces all open timers of each ticked person together by the plan's segments. These take them over one by one; those
 * that are left over go, and stay in the list marked as deleted. All other timers follow as they are.
 */
export async function createNewTimers(
  timers: readonly EditedTimer[],
  ticked: readonly CrewMember[],
  segments: readonly EditedTimer[],
  lineItem: LineItem,
): Promise<EditedTimer[]> {
  const copies: EditedTimer[] = [];
  const timerFor = async (member: CrewMember, segment: EditedTimer, place: number) => {
    const { employeeID, employeeName, open } = member;
    const former = replacedBy(segment, member, place);
    const planned = planOver(segment, former, lineItem);
    const copy = await tables.Timers.cloneEntity(planned);
    const own = open[place];
    if (own) return inPlaceOf(own, copy);
    return {
      ...copy,
      employeeID,
      employeeName,
      splitFrom: former[0]!.splitFrom ?? former[0]!.timerID,
      originalTimerAssociations: [],
    };
  };
  for (const member of ticked)
    for (const [place, segment] of planFor(member, segments).entries())
      copies.push(await timerFor(member, segment, place));
  const replaced = ticked.flatMap(({ open }) => open.map(({ timerID }) => timerID));
  const others = timers.filter(({ timerID }) => !copies.some((copy) => copy.timerID === timerID));
  return [
    ...copies,
    ...others.map((timer) => (replaced.includes(timer.timerID) ? { ...timer, deleted: 1 } : timer)),
  ];
}
