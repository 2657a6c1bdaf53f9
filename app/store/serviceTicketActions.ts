/*
 * Builds the plain action objects that describe the changes to the service ticket draft. Nothing
 * here touches the store: a caller has to dispatch what these functions return. Where one payload
 * value is enough, most creators come from `setter`, which needs the action type alone. Those with
 * several arguments are written out, because they pack the arguments into one payload object.
 */
import {
  ST_ADD_ATTACHMENTS,
  ST_ADD_LINE_ITEM,
  ST_ADD_NOTES,
  ST_ADD_PART,
  ST_ADD_PRE_WORK_AUTH,
  ST_ADD_PURCHASE_ORDER_REQUESTS,
  ST_ADD_SIGNATURE_IMAGE,
  ST_ADD_SIGNATURE_NAME,
  ST_ADD_TIMERS_TO_LINE_ITEM,
  ST_DELETE_TIMER_ON_LINE_ITEM,
  ST_EDIT_TIMER_ON_LINE_ITEM,
  ST_IS_REVIEW_AND_SIGN,
  ST_LINE_ITEM_JOB_OBJ,
  ST_REMOVE_LINE_ITEM,
  ST_REMOVE_PART,
  ST_RESET_STATE,
  ST_SET_INCLUDE_TIME_ON_TICKET,
  ST_SET_SERVICE_TICKET_ID,
  ST_SET_SHOW_BREAK_DOWN,
  ST_UPDATE_LABOR_EMPTY_QUANTITY,
  ST_UPDATE_LABOR_EMPTY_TAGS,
  ST_UPDATE_LINE_ITEM_QUANTITY,
  ST_UPDATE_PART_EMPTY_QUANTITY,
  ST_UPDATE_PART_LINE_ITEM_QUANTITY,
  ST_UPDATE_TIMERS_ON_LINE_ITEM,
} from '@/app/constants/actionTypes';
import type { Row } from './Row';
import type {
  LaborEntry,
  Quantity,
  ServiceTicketAction as Action,
  ServiceTicketDraft,
  SetFieldAction,
} from './serviceTicket';

/**
 * The first call fixes the action type; the function it returns then accepts just the payload that
 * `SetFieldAction` pairs with that type, picked out by `Extract`. The cast is there because
 * TypeScript can't match a generic type and payload to one member of the union, so the compiler
 * doesn't check the pair again here.
 */
const setter =
  <Type extends SetFieldAction['type']>(type: Type) =>
  (payload: Extract<SetFieldAction, { type: Type }>['payload']) =>
    ({ type, payload }) as Action;

// Every change of the ticket that the wizard puts together. An index is a position in the draft's list.

export const addLineItemJobActionCreator = setter(ST_LINE_ITEM_JOB_OBJ);

/** Empties the draft, or puts another in its place. */
export const resetStateActionCreator = (draft?: ServiceTicketDraft): Action => ({
  type: ST_RESET_STATE,
  payload: draft,
});

export const setServiceTicketID = setter(ST_SET_SERVICE_TICKET_ID);

/**
 * One row and a list of rows are passed on as they come, so whoever handles the action has to
 * accept both shapes.
 */
export const addPreworkAuthActionCreator = (authorizations: Row | Row[]): Action => ({
  type: ST_ADD_PRE_WORK_AUTH,
  payload: authorizations,
});

// --- Labour and equipment

export const addLineItemActionCreator = (entries: LaborEntry | LaborEntry[]): Action => ({
  type: ST_ADD_LINE_ITEM,
  payload: entries,
});

/** @spare */
export const removeLineItemActionCreator = (index: number): Action => ({
  type: ST_REMOVE_LINE_ITEM,
  payload: index,
});

export const updateLineItemQuantityActionCreator = (index: number, quantity: Quantity): Action => ({
  type: ST_UPDATE_LINE_ITEM_QUANTITY,
  payload: { index, quantity },
});

/**
 * Each timer brings the index of its own line item, so one dispatch can spread timers over several
 * lines. The timer creators below take a single index for the whole call.
 */
export const addTimersToLineItemActionCreator = (
  timers: { timer: Row; lineItemIndex: number }[],
): Action => ({ type: ST_ADD_TIMERS_TO_LINE_ITEM, payload: timers });

export const updateTimerOnLineItemsActionCreator = (
  index: number,
  timerList: Row[],
  setTimers: boolean,
): Action => ({ type: ST_UPDATE_TIMERS_ON_LINE_ITEM, payload: { index, timerList, setTimers } });

export const editTimerOnLineItemActionCreator = (index: number, timerList: Row[]): Action => ({
  type: ST_EDIT_TIMER_ON_LINE_ITEM,
  payload: { index, timerList },
});

/**
 * `index` is that of the line item, not of the timer: the timer itself is named by its whole row.
 */
export const deleteTimerOnLineItemActionCreator = (index: number, timerToDelete: Row): Action => ({
  type: ST_DELETE_TIMER_ON_LINE_ITEM,
  payload: { index, timerToDelete },
});

export const updateLaborEmptyQuantityActionCreator = setter(ST_UPDATE_LABOR_EMPTY_QUANTITY);

/** @spare */
export const updateLaborEmptyTagsActionCreator = setter(ST_UPDATE_LABOR_EMPTY_TAGS);

// --- Parts

export const addPartActionCreator = (parts: Row | Row[]): Action => ({ type: ST_ADD_PART, payload: parts });

/** @spare */
export const removePartActionCreator = (index: number): Action => ({ type: ST_REMOVE_PART, payload: index });

/**
 * The payload has the same shape as for a labour line, so the action type alone tells which list
 * the index counts in.
 */
export const updatePartLineItemQuantityActionCreator = (index: number, quantity: Quantity): Action => ({
  type: ST_UPDATE_PART_LINE_ITEM_QUANTITY,
  payload: { index, quantity },
});

export const updatePartEmptyQuantityActionCreator = setter(ST_UPDATE_PART_EMPTY_QUANTITY);

/** Takes the place of the ticket's requests. */
export const addPurchaseOrderRequestsActionCreator = setter(ST_ADD_PURCHASE_ORDER_REQUESTS);

// --- Setting up and signing

export const setShowBreakdown = setter(ST_SET_SHOW_BREAK_DOWN);

export const setIncludeTimeOnTicket = setter(ST_SET_INCLUDE_TIME_ON_TICKET);

export const addNotesActionCreator = setter(ST_ADD_NOTES);

/** Takes the place of the ticket's attachments. */
export const addAttachmentsActionCreator = setter(ST_ADD_ATTACHMENTS);

export const isReviewAndSignActionCreator = setter(ST_IS_REVIEW_AND_SIGN);

/**
 * The name and the image of a signature are separate actions, so between the two dispatches the
 * draft can hold one without the other.
 */
export const addSignatureNameActionCreator = setter(ST_ADD_SIGNATURE_NAME);

export const addSignatureImageActionCreator = setter(ST_ADD_SIGNATURE_IMAGE);
