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

/** A labour or equipment line item with what the wizard shows of it. */
export interface LaborEntry {
  lineItem: Row;
  billAsType?: Row | null;
  billingUnitsOfMeasure?: Row | null;
  asset?: Row | null;
  /** Absent until the timers have been read. Deleted ones stay, marked. */
  timers?: Row[];
}

/** The service ticket that the wizard puts together, until it is saved. */
export interface ServiceTicketDraft {
  /** Empty until the ticket has been saved. */
  serviceTicketID: string;
  job: Row;
  currentPage: number;
  laborAndEquipAssignment: LaborEntry[];
  partsAssignment: Row[];
  preworkAuthorization: Row[];
  numLaborAndEquip: number;
  numOfParts: number;
  // While one of these three is set, the wizard doesn't leave the page.
  laborAssigHasEmptyQuantity: boolean;
  laborAssigTimerHasEmptyTag: boolean;
  partAssigHasEmptyQuantity: boolean;
  notes: string;
  attachments: Row[];
  signatureName: string;
  /** Base64 text of a PNG. */
  signatureImage: string;
  /** The read-only step before signing. */
  isReviewAndSign: boolean;
  purchaseOrderRequests: Row[];
  showBreakdown: boolean;
  includeTimeOnTicket: boolean;
}

/** As it is stored, or as it was typed. */
export type Quantity = number | string | null;

/** The field that each of these actions sets. */
const fieldOf = {
  [ST_LINE_ITEM_JOB_OBJ]: 'job',
  [ST_UPDATE_LABOR_EMPTY_QUANTITY]: 'laborAssigHasEmptyQuantity',
  [ST_UPDATE_LABOR_EMPTY_TAGS]: 'laborAssigTimerHasEmptyTag',
  [ST_UPDATE_PART_EMPTY_QUANTITY]: 'partAssigHasEmptyQuantity',
  [ST_ADD_NOTES]: 'notes',
  [ST_ADD_ATTACHMENTS]: 'attachments',
  [ST_ADD_SIGNATURE_NAME]: 'signatureName',
  [ST_ADD_SIGNATURE_IMAGE]: 'signatureImage',
  [ST_IS_REVIEW_AND_SIGN]: 'isReviewAndSign',
  [ST_SET_SERVICE_TICKET_ID]: 'serviceTicketID',
  [ST_ADD_PURCHASE_ORDER_REQUESTS]: 'purchaseOrderRequests',
  [ST_SET_SHOW_BREAK_DOWN]: 'showBreakdown',
  [ST_SET_INCLUDE_TIME_ON_TICKET]: 'includeTimeOnTicket',
} as const satisfies Record<string, keyof ServiceTicketDraft>;

type FieldOf = typeof fieldOf;
export type SetFieldAction = {
  [Type in keyof FieldOf]: { type: Type; payload: ServiceTicketDraft[FieldOf[Type]] };
}[keyof FieldOf];

/** An index is a position in the draft's list; one that names no entry changes nothing. */
export type ServiceTicketAction =
  | SetFieldAction
  | { type: typeof ST_ADD_LINE_ITEM; payload: LaborEntry | LaborEntry[] }
  | { type: typeof ST_REMOVE_LINE_ITEM; payload: number }
  | { type: typeof ST_ADD_TIMERS_TO_LINE_ITEM; payload: { timer: Row; lineItemIndex: number }[] }
  | {
      type: typeof ST_UPDATE_TIMERS_ON_LINE_ITEM;
      /** `setTimers`: the list is what was read, and people added before it came stay. Else it holds edits. */
      payload: { index: number; timerList: Row[]; setTimers?: boolean };
    }
  | { type: typeof ST_UPDATE_LINE_ITEM_QUANTITY; payload: { index: number; quantity: Quantity } }
  | { type: typeof ST_EDIT_TIMER_ON_LINE_ITEM; payload: { index: number; timerList: Row[] } }
  | { type: typeof ST_DELETE_TIMER_ON_LINE_ITEM; payload: { index: number; timerToDelete: Row } }
  | { type: typeof ST_ADD_PART; payload: Row | Row[] }
  | { type: typeof ST_REMOVE_PART; payload: number }
  | { type: typeof ST_UPDATE_PART_LINE_ITEM_QUANTITY; payload: { index: number; quantity: Quantity } }
  | { type: typeof ST_RESET_STATE; payload?: ServiceTicketDraft }
  | { type: typeof ST_ADD_PRE_WORK_AUTH; payload: Row | Row[] };

export const INITIAL_SERVICE_TICKET: ServiceTicketDraft = {
  serviceTicketID: '',
  job: {},
  currentPage: 1,
  laborAndEquipAssignment: [],
  partsAssignment: [],
  preworkAuthorization: [],
  numLaborAndEquip: 0,
  numOfParts: 0,
  laborAssigHasEmptyQuantity: false,
  laborAssigTimerHasEmptyTag: false,
  partAssigHasEmptyQuantity: false,
  notes: '',
  attachments: [],
  signatureName: '',
  signatureImage: '',
  isReviewAndSign: false,
  purchaseOrderRequests: [],
  showBreakdown: false,
  includeTimeOnTicket: false,
};

function listOf<Item>(oneOrMore: Item | Item[]): Item[] {
  return Array.isArray(oneOrMore) ? oneOrMore : [oneOrMore];
}

function changeAt<Item>(list: Item[], index: number, change: (item: Item) => Item): Item[] {
  return list.map((item, position) => (position === index ? change(item) : item));
}

function removeAt<Item>(list: Item[], index: number): Item[] {
  return list.filter((_, position) => position !== index);
}

function withLabor(state: ServiceTicketDraft, entries: LaborEntry[]): ServiceTicketDraft {
  return { ...state, laborAndEquipAssignment: entries, numLaborAndEquip: entries.length };
}

function withParts(state: ServiceTicketDraft, parts: Row[]): ServiceTicketDraft {
  return { ...state, partsAssignment: parts, numOfParts: parts.length };
}

function changeEntry(
  state: ServiceTicketDraft,
  index: number,
  change: (entry: LaborEntry) => LaborEntry,
): ServiceTicketDraft {
  return withLabor(state, changeAt(state.laborAndEquipAssignment, index, change));
}

/** The timer with the same id makes room for this one; without one it goes to the end. */
function mergeTimer(timers: Row[], timer: Row): Row[] {
  const index = timers.findIndex(({ timerID }) => timerID === timer.timerID);
  return index < 0 ? [...timers, timer] : changeAt(timers, index, () => timer);
}

const timerOf = (entry: LaborEntry | undefined, { timerID }: Row): Row | undefined =>
  entry?.timers?.find((timer) => timer.timerID === timerID);

/** A link may spell the id in other letters. */
const isLinked = ({ newTimerAssociations }: Row, { lineItem }: LaborEntry): boolean =>
  ((newTimerAssociations ?? []) as Row[]).some(
    ({ entityID }) => String(entityID).toLowerCase() === String(lineItem.assignmentID).toLowerCase(),
  );

/** A timer may have been spent on several line items, which then show one and the same copy of it. */
function putTimer(state: ServiceTicketDraft, timer: Row, index: number): ServiceTicketDraft {
  const entries = state.laborAndEquipAssignment;
  if (!entries[index]) return state;
  const put = (entry: LaborEntry, position: number) =>
    position === index || timerOf(entry, timer) || isLinked(timer, entry)
      ? { ...entry, timers: mergeTimer(entry.timers ?? [], timer) }
      : entry;
  return withLabor(state, entries.map(put));
}

function changed(state: ServiceTicketDraft, action: ServiceTicketAction): ServiceTicketDraft {
  switch (action.type) {
    case ST_ADD_LINE_ITEM:
      return withLabor(state, [...state.laborAndEquipAssignment, ...listOf(action.payload)]);
    case ST_REMOVE_LINE_ITEM:
      return withLabor(state, removeAt(state.laborAndEquipAssignment, action.payload));
    case ST_ADD_TIMERS_TO_LINE_ITEM:
      return action.payload.reduce(
        (draft, { timer, lineItemIndex }) => putTimer(draft, timer, lineItemIndex),
        state,
      );
    case ST_UPDATE_TIMERS_ON_LINE_ITEM: {
      const { index, timerList, setTimers } = action.payload;
      if (!setTimers)
        return timerList.reduce<ServiceTicketDraft>((draft, timer) => putTimer(draft, timer, index), state);
      return changeEntry(state, index, ({ timers = [], ...entry }) => ({
        ...entry,
        timers: timers.reduce(mergeTimer, timerList),
      }));
    }
    case ST_UPDATE_LINE_ITEM_QUANTITY: {
      const { index, quantity } = action.payload;
      return changeEntry(state, index, (entry) => ({
        ...entry,
        lineItem: { ...entry.lineItem, quantity, userModifiedQuantity: 1 },
      }));
    }
    case ST_EDIT_TIMER_ON_LINE_ITEM: {
      const { index, timerList } = action.payload;
      const [edited] = timerList;
      return edited && timerOf(state.laborAndEquipAssignment[index], edited)
        ? putTimer(state, edited, index)
        : state;
    }
    case ST_DELETE_TIMER_ON_LINE_ITEM: {
      const { index, timerToDelete } = action.payload;
      const timer = timerOf(state.laborAndEquipAssignment[index], timerToDelete);
      return timer ? putTimer(state, { ...timer, deleted: 1 }, index) : state;
    }
    case ST_ADD_PART:
      return withParts(state, [...state.partsAssignment, ...listOf(action.payload)]);
    case ST_REMOVE_PART:
      return withParts(state, removeAt(state.partsAssignment, action.payload));
    case ST_UPDATE_PART_LINE_ITEM_QUANTITY: {
      const { index, quantity } = action.payload;
      const change = (part: Row) => ({ ...part, quantity, userModifiedQuantity: 1 });
      return withParts(state, changeAt(state.partsAssignment, index, change));
    }
    case ST_RESET_STATE:
      return action.payload ?? INITIAL_SERVICE_TICKET;
    case ST_ADD_PRE_WORK_AUTH:
      return { ...state, preworkAuthorization: [...state.preworkAuthorization, ...listOf(action.payload)] };
    default:
      return action.type in fieldOf ? { ...state, [fieldOf[action.type]]: action.payload } : state;
  }
}

/** What the customer signs for. */
const isSignedFor = (before: ServiceTicketDraft, now: ServiceTicketDraft) =>
  now.notes === before.notes &&
  now.laborAndEquipAssignment === before.laborAndEquipAssignment &&
  now.partsAssignment === before.partsAssignment;

/** A signature goes with a change of what it was given for: figures that nobody has seen aren't signed. */
export function serviceTicket(
  state: ServiceTicketDraft = INITIAL_SERVICE_TICKET,
  action: ServiceTicketAction,
): ServiceTicketDraft {
  const next = changed(state, action);
  return !next.signatureImage || isSignedFor(state, next) ? next : { ...next, signatureImage: '' };
}
