import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { Refusal } from '@/app/constants/refusal';
import { isApproved, isLive } from '@/app/lineitems/timers/timerEdits';
import { readPicks, type TicketPicks } from '@/app/lineitems/useTicketPicks';
import { editTimerOnLineItemActionCreator, resetStateActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { entryOf, type LaborEntry, type LineItem, partOf } from '@/app/widgets/lineitems/records';
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { currentDraft, isTyped, laborIndexOf, type TicketDraft } from './draft';
import { liveTimers } from './sums';

/** What the ticket bills was changed, cancelled, billed or approved by somebody else. */
export class OutdatedTicketError extends Error {
  override readonly name = 'OutdatedTicketError';
}

/** What a ticket bills as it is stored by now, less what is no longer open. */
function readStored(within: Tables, draft: TicketDraft): Promise<TicketPicks> {
  const { job, laborAndEquipAssignment, partsAssignment, preworkAuthorization } = draft;
  return readPicks(
    job.jobID!,
    [
      ...laborAndEquipAssignment.map(({ lineItem }) => lineItem.assignmentID!),
      ...partsAssignment.map(({ assignmentID }) => assignmentID!),
      ...preworkAuthorization.map(({ preworkAuthorizationID }) => preworkAuthorizationID!),
    ],
    within,
  );
}

/** Whether a line item is what the page says of it, beside its quantity: which work or part, in which unit, on which day and asset. */
function isAsShown(now: LineItemListRow, shown: LineItemListRow): boolean {
  const [part, shownPart] = [partOf(now).productID, partOf(shown).productID];
  return (
    (['billAsTypeID', 'billingUnitOfMeasureID', 'assetID', 'lineItemDate'] as const).every((column) =>
      isSameID(now[column], shown[column]),
    ) &&
    // What has been taken tells which part it is: without that nobody knows.
    (!part || !shownPart || isSameID(part, shownPart))
  );
}

/** A quantity that was typed or signed for stays. */
function lineItemNow(item: LineItem, stored: readonly LineItem[], isSigned: boolean): LineItem[] {
  const { base, quantity, userModifiedQuantity } = item;
  const now = stored.find(({ assignmentID }) => isSameID(assignmentID, item.assignmentID))?.base;
  if (!base) return [item];
  if (!now) return [];
  const stays = isSigned || isTyped(item) || toNumber(now.quantity) === toNumber(base.quantity);
  if (stays && isAsShown(now, base)) return [item];
  return [{ ...now, base: now, ...(stays && { quantity, userModifiedQuantity }) }];
}

const isSameTime = (one?: string | null, other?: string | null): boolean =>
  one && other ? dayjs(one).isSame(other, 'second') : !one && !other;

const isSameSpan = (one: EditedTimer, other: EditedTimer): boolean => {
  const [span, theirs] = [one, other].map((timer) => tables.Timers.spanOf(timer));
  return isSameTime(span!.start, theirs!.start) && isSameTime(span!.end, theirs!.end);
};

/** Whether other hours than the stored ones were entered on the ticket. Planned ones stand in once somebody has looked at them. */
export function isCorrected({ base, start, end }: EditedTimer): boolean {
  const isOther = (time?: string | null, read?: string | null) => Boolean(time) && !isSameTime(time, read);
  return isOther(start, base?.start ?? base?.plannedStart) || isOther(end, base?.end ?? base?.plannedEnd);
}

const lineItemsOf = ({ originalTimerAssociations }: EditedTimer): string =>
  (originalTimerAssociations ?? [])
    .filter(({ entityTypeID }) => entityTypeID === EntityTypeID.ASSIGNMENTS)
    .map(({ entityID }) => String(entityID).toLowerCase())
    .sort()
    .join();

const timesOf = ({ start, end, plannedStart, plannedEnd }: EditedTimer) => ({
  start,
  end,
  plannedStart,
  plannedEnd,
});

/** Hours that were corrected on this ticket stay, unless they were approved or given to somebody else. */
function timerNow(timer: EditedTimer, now: EditedTimer | undefined): EditedTimer[] {
  const { base } = timer;
  if (!base) return [timer];
  if (!now) return isLive(timer) ? [] : [timer];
  const isSame = isSameID(timer.employeeID, now.employeeID) && lineItemsOf(timer) === lineItemsOf(now);
  if (isSame && isLive(timer) && isSameSpan(timer, now)) return [timer];
  if (!isSame || isApproved(now)) return [now];
  if (!isLive(timer) || isCorrected(timer) || isSameSpan(base, now)) return [timer];
  if (!tables.Timers.isChanged(timer)) return [now];
  return [{ ...timer, ...timesOf(now), base: { ...base, ...timesOf(now) } }];
}

/** The same list where nothing in it has changed. */
const orSame = <Item>(list: readonly Item[] | undefined, now: Item[]): Item[] =>
  list?.length === now.length && list.every((item, index) => item === now[index]) ? (list as Item[]) : now;

/** Whether a customer signs for it. Who is clocked in has no hours yet, and may go on and end as he likes. */
const isOver = (timer: EditedTimer): boolean => Boolean(tables.Timers.spanOf(timer).end);

/**
 * The draft with all that nobody has changed on it as it is stored by now; the same one where the customer would see no
 * difference. During a review, he signs for what was over when that began.
 */
function withStored(draft: TicketDraft, stored: TicketPicks, isReview = false): TicketDraft {
  const isSigned = draft.isReviewAndSign && draft.signatureImage !== '';
  const timersIn = (entries: readonly LaborEntry[]) => entries.flatMap(({ timers = [] }) => timers);
  const storedTimers = new Map(timersIn(stored.selectedLabor).map((timer) => [timer.timerID, timer]));
  const follow = (timer: EditedTimer) =>
    isReview && !isOver(timer) ? [timer] : timerNow(timer, storedTimers.get(timer.timerID));
  const held = new Map(timersIn(draft.laborAndEquipAssignment).map((timer) => [timer.timerID, timer]));
  /** Whoever has clocked out since may have split the hours, for a break or other work. */
  const isSplitOff = ({ employeeID, start }: EditedTimer) =>
    [...held.values()].some((timer) => {
      const end = !isOver(timer) && storedTimers.get(timer.timerID)?.end;
      return end && isSameID(timer.employeeID, employeeID) && !dayjs(start).isBefore(end, 'minute');
    });

  const laborNow = (entry: LaborEntry): LaborEntry[] => {
    const { lineItem, timers } = entry;
    const items = stored.selectedLabor.map((other) => other.lineItem);
    const [item] = lineItemNow(lineItem, items, isSigned);
    if (!item) return [];
    const own = stored.selectedLabor.find((other) =>
      isSameID(other.lineItem.assignmentID, item.assignmentID),
    );
    const added = (own?.timers ?? []).filter(
      (timer) =>
        !timers?.some(({ timerID }) => timerID === timer.timerID) &&
        (!isReview || (isOver(timer) && !isSplitOff(timer))),
    );
    const all = orSame(timers, [
      ...(timers ?? []).flatMap(follow),
      // One that was moved here from another line item of the ticket.
      ...added.flatMap((timer) => follow(held.get(timer.timerID) ?? timer)),
    ]);
    if (item === lineItem && all === timers) return [entry];
    return [{ ...entry, ...(item !== lineItem && entryOf(item as LineItemListRow)), timers: all }];
  };
  const now = {
    laborAndEquipAssignment: orSame(
      draft.laborAndEquipAssignment,
      draft.laborAndEquipAssignment.flatMap(laborNow),
    ),
    partsAssignment: orSame(
      draft.partsAssignment,
      draft.partsAssignment.flatMap((part) => lineItemNow(part, stored.selectedParts, isSigned)),
    ),
    preworkAuthorization: orSame(
      draft.preworkAuthorization,
      draft.preworkAuthorization.filter(({ preworkAuthorizationID: id }) =>
        stored.selectedPreworkAuth.some((other) => isSameID(other.preworkAuthorizationID, id)),
      ),
    ),
  };
  const isSame = Object.entries(now).every(([field, list]) => draft[field as keyof typeof now] === list);
  return isSame ? draft : { ...draft, ...now };
}

/** Lays the draft over what is stored by now. */
export async function followStored(): Promise<void> {
  const { job } = currentDraft();
  const stored = await inTransaction((within) => readStored(within, currentDraft()));
  const before = currentDraft();
  // Somebody may have typed meanwhile, or begun another ticket.
  const draft = before.job === job ? withStored(before, stored) : before;
  if (draft !== before) store.dispatch(resetStateActionCreator(draft));
}

/** Somebody has clocked in or out on the ticket: that is stored, and the draft holds nothing of its own of it. */
export async function takePunched({ assignmentID }: LineItem, { timerID }: EditedTimer): Promise<void> {
  const { selectedLabor } = await readStored(tables, currentDraft());
  const now = selectedLabor.flatMap(({ timers = [] }) => timers).find((timer) => timer.timerID === timerID);
  store.dispatch(editTimerOnLineItemActionCreator(laborIndexOf(assignmentID), now ? [now] : []));
}

/** Nobody signs for the same time twice. Who stands on several line items at once does so on purpose. */
function refuseOverlaps({ Timers }: Tables, draft: TicketDraft): void {
  const overlapping = draft.laborAndEquipAssignment.flatMap((entry) => {
    const timers = liveTimers(entry);
    return timers.filter((timer) => Timers.isConflictingTimer(timer, timers));
  });
  if (overlapping.length === 0) return;
  const times = overlapping.map((timer) => `${timer.employeeName}: ${Timers.getTimeFormatted(timer)}`);
  throw new Refusal(
    translator('scenes.time.conflictingtimer'),
    translator('scenes.lineitems.overlapping', { times: times.join('\n') }),
  );
}

/** What nobody can sign for: the review asks before the signature, and the save once more. */
export async function refuseOutdated(within: Tables, draft: TicketDraft): Promise<void> {
  await within.Jobs.refuseIfClosed(draft.job.jobID);
  const { laborAndEquipAssignment, partsAssignment, preworkAuthorization } = draft;
  const isEmpty = [laborAndEquipAssignment, partsAssignment, preworkAuthorization].every(
    ({ length }) => length === 0,
  );
  if (isEmpty || withStored(draft, await readStored(within, draft), true) !== draft)
    throw new OutdatedTicketError('What the ticket bills is another by now');
  refuseOverlaps(within, draft);
}
