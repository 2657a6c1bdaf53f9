import dayjs from 'dayjs';

import { Refusal } from '@/app/constants/refusal';
import { saveNewLineItem, savePurchaseOrderRequests } from '@/app/lineitems/saveLineItems';
import { isApproved } from '@/app/lineitems/timers/timerEdits';
import { needOf } from '@/app/parts/checkout/jobCheckout';
import { addAssignment, addAssignmentParts } from '@/app/store/dataChanges';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { type LaborEntry, type LineItem, partOf } from '@/app/widgets/lineitems/records';
import { isSameID, isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import { forgetInput } from '@/KorvaneLib/Database/keptInput';
import { deepCopy } from '@/KorvaneLib/Database/lists';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { LineItemListRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TicketDraft } from './draft';
import { keptTicketID } from './lostTicket';
import { liveTimers } from './sums';
import { validateCheckout } from './validateCheckout';

/** What the ticket bills was cancelled, billed or approved by somebody else while it was put together. */
export class OutdatedTicketError extends Error {
  override readonly name = 'OutdatedTicketError';
}

/** Some of what the ticket bills has to be checked out first. */
class PartsMissingError extends Error {
  override readonly name = 'PartsMissingError';

  constructor(readonly lineItems: LineItem[]) {
    super('Parts were not checked out');
  }
}

/** What to check out before the ticket is saved anew. Any other failure stays one. */
export function whatIsMissing(failure: unknown): LineItem[] {
  if (failure instanceof PartsMissingError) return failure.lineItems;
  throw failure;
}

async function refuseMissingParts(within: Tables, draft: TicketDraft): Promise<void> {
  const missing = await validateCheckout(draft, within);
  if (missing) throw new PartsMissingError(missing);
}

/** What was typed for new parts is taken only as far as the ticket needs it, and nobody has taken it before. */
async function takeTyped(within: Tables, items: readonly LineItem[]): Promise<LineItem[]> {
  const served = await within.AssociatedProducts.getServedLineItems(items.map(needOf));
  return items.map((item, index) => ({
    ...item,
    associatedProducts: item.associatedProducts?.map((product) => ({
      ...product,
      taken: served[index]!.typed.find(({ row }) => row === product)?.quantity ?? 0,
    })),
  }));
}

/** Whether a line item is what the review says of it, beside its quantity: which work or part, in which unit, on which day and asset. */
function isAsReviewed(now: LineItemListRow, shown: LineItemListRow): boolean {
  const [part, shownPart] = [partOf(now).productID, partOf(shown).productID];
  return (
    (['billAsTypeID', 'billingUnitOfMeasureID', 'assetID', 'lineItemDate'] as const).every((column) =>
      isSameID(now[column], shown[column]),
    ) &&
    // What has been taken tells which part it is: without that nobody knows.
    (!part || !shownPart || isSameID(part, shownPart))
  );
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

/** The office may have cancelled, billed, moved or corrected some of the line items since the ticket was begun. */
export async function refuseOtherWork(tables: Tables, draft: TicketDraft): Promise<void> {
  const { Assignments, Jobs } = tables;
  await Jobs.refuseIfClosed(draft.job.jobID);
  refuseOverlaps(tables, draft);
  const items = [...draft.laborAndEquipAssignment.map(({ lineItem }) => lineItem), ...draft.partsAssignment];
  const stored = new Map<string | null, LineItemListRow>();
  for (const includeInProductionSchedule of [0, 1] as const)
    for (const row of await Assignments.getAssignments(draft.job.jobID!, { includeInProductionSchedule }))
      stored.set(row.assignmentID, row);
  for (const { base } of items) {
    const now = base && stored.get(base.assignmentID);
    if (base && (!now || now.serviceTicketID || !isAsReviewed(now, base)))
      throw new OutdatedTicketError('A line item is another by now, or no longer open');
  }
}

/** Of a stored line item the wizard stores the quantity alone: the one on the review, whatever has come to be stored. */
async function saveLineItem(within: Tables, item: LineItem): Promise<AssignmentRow> {
  const { billingUnitOfMeasureID } = item;
  if (!item.base) {
    const associatedProducts = item.associatedProducts?.map((product) => ({
      ...product,
      billable: true,
      billingUnitOfMeasureID,
    }));
    return saveNewLineItem(within, { ...item, associatedProducts });
  }
  return within.Assignments.changeEntity(item.assignmentID!, ({ userModifiedQuantity }) => ({
    quantity: toNumber(item.quantity),
    userModifiedQuantity: isSet(item.userModifiedQuantity) || isSet(userModifiedQuantity),
  }));
}

/**
 * A time that the review couldn't show, such as the end of a running timer, is taken as it is stored. A save cuts off
 * fractions of a second.
 */
const isAsShown = (shown?: string | null, stored?: string | null): boolean =>
  !shown || (Boolean(stored) && dayjs(shown).isSame(stored, 'second'));

async function saveTimer({ Timers }: Tables, timer: EditedTimer): Promise<void> {
  const { base } = timer;
  const stored = await Timers.getEntity(timer.timerID);
  // Whether it still is what the customer has signed for is seen at the end.
  if (stored && isApproved(stored)) return;

  // Hours that were corrected for this ticket are written also where somebody else has changed them since. Planned ones
  // stand in once somebody has looked at them.
  const isCorrected =
    !isAsShown(timer.start, base?.start ?? base?.plannedStart) ||
    !isAsShown(timer.end, base?.end ?? base?.plannedEnd);
  await Timers.saveTimerEmployeeAssociationView({
    ...timer,
    base: base && {
      ...base,
      ...(isCorrected && timer.start && { start: stored?.start }),
      ...(isCorrected && timer.end && { end: stored?.end }),
    },
  });
}

/**
 * What stands above the signature is what is on the ticket: the same time of the same people. Others may have added,
 * approved, moved or deleted some of it since the ticket was begun. Gives that time.
 */
async function readSignedTime({ Timers }: Tables, entry: LaborEntry): Promise<EditedTimer[]> {
  const stored = await Timers.getTimerEmployeeAssociationViewsByAssignment(entry.lineItem.assignmentID!);
  const signed = liveTimers(entry);
  const isSigned = (timer: EditedTimer) => signed.some(({ timerID }) => timerID === timer.timerID);
  // One that still runs has no hours yet.
  if (stored.some((timer) => Timers.spanOf(timer).end && !isSigned(timer)))
    throw new OutdatedTicketError('Time was added to a line item');
  for (const timer of signed) {
    const shown = Timers.spanOf(timer);
    const now = stored.find(
      ({ timerID, employeeID }) => isSameID(timerID, timer.timerID) && isSameID(employeeID, timer.employeeID),
    );
    const span = now && Timers.spanOf(now);
    if (!span || !isAsShown(shown.start, span.start) || !isAsShown(shown.end, span.end))
      throw new OutdatedTicketError('The time of a line item is another by now');
  }
  return stored;
}

/**
 * Stores the signed ticket with all that it bills and queues it for the server: whole, or not at all. Gives its id. Where
 * parts must be checked out first, what the ticket bills leaves the stock with it, and not less.
 */
export async function saveServiceTicket(given: TicketDraft, requiresCheckOut = false): Promise<string> {
  // Saves stamp the records that they are given, and the draft must serve a second try.
  const draft = deepCopy(given);
  if (requiresCheckOut) await refuseMissingParts(tables, draft);
  const autoSubmits = Boolean(store.getState().globalSettings.autoSubmitTimerOnServiceTicket?.value);
  const ticket = await tables.ServiceTickets.getNewRecord();
  const serviceTicketID = ticket.serviceTicketID!;
  const signature = await tables.File.getNewSignatureFile(draft.signatureImage);

  const { labor, parts } = await inTransaction(async (within) => {
    const bill = async (items: readonly LineItem[]) => {
      const rows = [];
      for (const item of items)
        rows.push({ ...(await saveLineItem(within, item)), serviceTicketID, completed: true });
      // The server learns of this from the ticket.
      await within.Assignments.saveEntitiesLocally(rows);
      return rows;
    };
    await forgetInput(keptTicketID(draft.job.jobID), within.ServiceTickets.db);
    await refuseOtherWork(within, draft);
    // A colleague may have brought some back at this moment.
    if (requiresCheckOut) await refuseMissingParts(within, draft);
    await savePurchaseOrderRequests(within, draft.purchaseOrderRequests);
    await within.File.saveNewFiles([...draft.attachments, signature]);
    const billed = {
      labor: await bill(draft.laborAndEquipAssignment.map(({ lineItem }) => lineItem)),
      parts: await bill(await takeTyped(within, draft.partsAssignment)),
    };
    const timers = draft.laborAndEquipAssignment.flatMap(({ timers: own = [] }) => own);
    // One may stand under several line items.
    for (const timer of new Map(timers.map((each) => [each.timerID, each])).values())
      await saveTimer(within, timer);
    for (const entry of draft.laborAndEquipAssignment) {
      const signed = await readSignedTime(within, entry);
      if (autoSubmits) await within.Timers.submitUnsubmittedTimers(signed);
    }
    await within.ServiceTickets.saveEntity({
      ...ticket,
      jobID: draft.job.jobID,
      signedOn: ticket.createdOn,
      signaturePrintedName: draft.signatureName,
      signatureFileID: signature.fileID,
      fileIDs: draft.attachments.map(({ fileID }) => fileID!),
      editedAdditionalInformation: draft.notes,
      showBreakdown: draft.showBreakdown,
      includeTimeOnTicket: draft.includeTimeOnTicket,
    });
    for (const { preworkAuthorizationID } of draft.preworkAuthorization)
      await within.PreworkAuthorizations.changeEntity(preworkAuthorizationID!, { serviceTicketID });
    await within.AssociatedProducts.updateBilledValue(draft.partsAssignment.map(needOf));
    return billed;
  }).catch(async (failure: unknown) => {
    // For a cancelled job no other ticket would be taken either.
    await tables.Jobs.refuseIfClosed(draft.job.jobID);
    throw failure instanceof Refusal ? new OutdatedTicketError(failure.message) : failure;
  });

  store.dispatch(addAssignment(labor));
  store.dispatch(addAssignmentParts(parts));
  return serviceTicketID;
}
