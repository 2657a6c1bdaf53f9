import dayjs from 'dayjs';

import type { PurchaseRequest } from '@/app/lineitems/saveLineItems';
import type { TicketPicks } from '@/app/lineitems/useTicketPicks';
import { useAppSelector } from '@/app/store/hooks';
import type { ServiceTicketDraft } from '@/app/store/serviceTicket';
import {
  addLineItemActionCreator,
  addLineItemJobActionCreator,
  addPartActionCreator,
  addPreworkAuthActionCreator,
  addSignatureImageActionCreator,
  addTimersToLineItemActionCreator,
  editTimerOnLineItemActionCreator,
  resetStateActionCreator,
  updateTimerOnLineItemsActionCreator,
} from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import type { LaborEntry, LineItem } from '@/app/widgets/lineitems/records';
import { isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { PreworkAuthorizationRow } from '@/KorvaneLib/Database/tables/jobs/PreworkAuthorizationsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** The store's draft, with the names that its rows have above the tables. */
export interface TicketDraft extends Omit<
  ServiceTicketDraft,
  | 'job'
  | 'laborAndEquipAssignment'
  | 'partsAssignment'
  | 'preworkAuthorization'
  | 'attachments'
  | 'purchaseOrderRequests'
> {
  job: JobRow;
  laborAndEquipAssignment: LaborEntry[];
  partsAssignment: LineItem[];
  preworkAuthorization: PreworkAuthorizationRow[];
  attachments: NewFile[];
  purchaseOrderRequests: PurchaseRequest[];
}

export const currentDraft = (): TicketDraft => store.getState().serviceTicket as TicketDraft;

/** One field, so that a change draws only what shows it. */
export const useDraft = <Field extends keyof TicketDraft>(field: Field): TicketDraft[Field] =>
  useAppSelector((state) => (state.serviceTicket as TicketDraft)[field]);

/** Whether a line item was made on this ticket, or its quantity was typed there. */
export const isTyped = ({ base, quantity, userModifiedQuantity }: LineItem): boolean =>
  !base || quantity !== base.quantity || isSet(userModifiedQuantity) !== isSet(base.userModifiedQuantity);

/** What a person makes of a ticket; the rest of the draft follows from it, from what is stored, or from where he is. */
export const enteredOf = (draft: TicketDraft): unknown[] => [
  draft.laborAndEquipAssignment.map(({ lineItem }) => lineItem).filter(isTyped),
  draft.laborAndEquipAssignment.flatMap(({ timers = [] }) =>
    timers.filter((timer) => tables.Timers.isChanged(timer)),
  ),
  draft.partsAssignment.filter(isTyped),
  draft.purchaseOrderRequests,
  draft.showBreakdown,
  draft.includeTimeOnTicket,
  draft.notes,
  draft.attachments,
  draft.signatureName,
  draft.signatureImage,
];

export const hasEmptyQuantity = ({ quantity }: LineItem): boolean => toNumber(quantity) === null;

/** A 0 that nobody has typed is pointed out, but may be billed. */
export const needsQuantity = (lineItem: LineItem): boolean =>
  hasEmptyQuantity(lineItem) || (toNumber(lineItem.quantity) === 0 && !isSet(lineItem.userModifiedQuantity));

/** Begins a ticket with what was picked, or goes on with a lost one. */
export function fillDraft(
  job: JobRow,
  { selectedLabor, selectedParts, selectedPreworkAuth, lost }: TicketPicks,
): void {
  const { dispatch } = store;
  dispatch(resetStateActionCreator(lost && { ...lost, isReviewAndSign: false }));
  // It holds for as long as nothing that it was given for has changed.
  if (lost) return void dispatch(addSignatureImageActionCreator(lost.signatureImage));
  dispatch(addLineItemActionCreator(selectedLabor));
  dispatch(addPartActionCreator(selectedParts));
  dispatch(
    addPreworkAuthActionCreator(
      [...selectedPreworkAuth].sort((one, other) => dayjs(one.startOfService).diff(other.startOfService)),
    ),
  );
  // A copy of its own, by which the draft is told from the next one for the same job.
  dispatch(addLineItemJobActionCreator({ ...job }));
}

/** Where a line item stands in the draft; -1, which changes nothing, if it isn't there. */
export const laborIndexOf = (assignmentID: string | null | undefined): number =>
  currentDraft().laborAndEquipAssignment.findIndex(({ lineItem }) => lineItem.assignmentID === assignmentID);

/** Takes what the timer editor hands back: the timer that it was given, and the parts that were split off. */
export function takeEditedTimers(
  lineItem: LineItem,
  { base }: EditedTimer,
  timers: readonly EditedTimer[],
): void {
  const lineItemIndex = laborIndexOf(lineItem.assignmentID);
  const added = timers
    .filter(({ newTimer }) => newTimer)
    .map((timer) => ({ timer: { ...timer, base: null }, lineItemIndex }));
  store.dispatch(addTimersToLineItemActionCreator(added));
  const edited = timers.filter(({ newTimer }) => !newTimer).map((timer) => ({ ...timer, base }));
  store.dispatch(editTimerOnLineItemActionCreator(lineItemIndex, edited));
}

/** Takes what the editor of all timers hands back. */
export function takeAllTimers(lineItem: LineItem, timers: readonly EditedTimer[]): void {
  // The two editors keep custom values in different places; what was edited last is to be in both.
  const merged = timers.map((timer) => ({
    ...timer,
    fieldValues: timer.customFields?.map(({ fieldValue }) => fieldValue) ?? timer.fieldValues,
  }));
  store.dispatch(updateTimerOnLineItemsActionCreator(laborIndexOf(lineItem.assignmentID), merged, false));
}

/** Each goes to the line item that its first link names. */
export function takeNewTimers(timers: readonly EditedTimer[]): void {
  store.dispatch(
    addTimersToLineItemActionCreator(
      timers.map((timer) => ({
        timer,
        lineItemIndex: laborIndexOf(timer.newTimerAssociations?.[0]?.entityID),
      })),
    ),
  );
}
