import { Refusal } from '@/app/constants/refusal';
import { saveNewLineItem, savePurchaseOrderRequests } from '@/app/lineitems/saveLineItems';
import { isApproved } from '@/app/lineitems/timers/timerEdits';
import { needOf } from '@/app/parts/checkout/jobCheckout';
import { addAssignment, addAssignmentParts } from '@/app/store/dataChanges';
import { store } from '@/app/store/store';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import { forgetInput } from '@/KorvaneLib/Database/keptInput';
import { deepCopy } from '@/KorvaneLib/Database/lists';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { forgetHours, noteHours } from '@/KorvaneLib/server/signedTickets';
import type { TicketDraft } from './draft';
import { isCorrected, OutdatedTicketError, refuseOutdated } from './followStored';
import { keptTicketID } from './lostTicket';
import { liveTimers } from './sums';
import { validateCheckout } from './validateCheckout';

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

async function saveTimer({ Timers }: Tables, timer: EditedTimer): Promise<void> {
  const { base } = timer;
  const stored = await Timers.getEntity(timer.timerID);
  if (stored && isApproved(stored)) return;

  // Hours that were corrected for this ticket are written also where somebody else has changed them since.
  await Timers.saveTimerEmployeeAssociationView({
    ...timer,
    base: base && {
      ...base,
      ...(isCorrected(timer) && timer.start && { start: stored?.start }),
      ...(isCorrected(timer) && timer.end && { end: stored?.end }),
    },
  });
}

/**
 * Stores the signed ticket with all that it bills and queues it for the server: whole, or not at all. Gives its id. Where
 * parts must be checked out first, what the ticket bills leaves the stock with it, and not less.
 */
export async function saveServiceTicket(given: TicketDraft, requiresCheckOut = false): Promise<string> {
  // Saves stamp the records that they are given, and the draft must serve a second try.
  const draft = deepCopy(given);
  if (requiresCheckOut) await refuseMissingParts(tables, draft);
  const ticket = await tables.ServiceTickets.getNewRecord();
  const serviceTicketID = ticket.serviceTicketID!;
  const signature = await tables.File.getNewSignatureFile(draft.signatureImage);
  await noteHours(serviceTicketID, draft.laborAndEquipAssignment.flatMap(liveTimers));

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
    await refuseOutdated(within, draft);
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
    await forgetHours(serviceTicketID);
    // For a cancelled job no other ticket would be taken either.
    await tables.Jobs.refuseIfClosed(draft.job.jobID);
    throw failure instanceof Refusal ? new OutdatedTicketError(failure.message) : failure;
  });

  store.dispatch(addAssignment(labor));
  store.dispatch(addAssignmentParts(parts));
  return serviceTicketID;
}
