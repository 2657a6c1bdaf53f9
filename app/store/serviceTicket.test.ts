/*
 * Checks the `serviceTicket` reducer by running actions against one prepared draft and comparing
 * the result. The draft is itself built by reducing a list of actions from the initial ticket, so
 * adding entries, parts and timers is exercised before the first test. The tests share that draft,
 * which works because the reducer returns new objects and leaves its input alone; a mutation would
 * leak from one test into the next.
 */
import {
  ST_ADD_LINE_ITEM,
  ST_ADD_PART,
  ST_ADD_TIMERS_TO_LINE_ITEM,
  ST_DELETE_TIMER_ON_LINE_ITEM,
  ST_EDIT_TIMER_ON_LINE_ITEM,
  ST_REMOVE_LINE_ITEM,
  ST_REMOVE_PART,
  ST_RESET_STATE,
  ST_SET_SERVICE_TICKET_ID,
  ST_UPDATE_LINE_ITEM_QUANTITY,
  ST_UPDATE_PART_LINE_ITEM_QUANTITY,
  ST_UPDATE_TIMERS_ON_LINE_ITEM,
} from '@/app/constants/actionTypes';
import { INITIAL_SERVICE_TICKET, serviceTicket, type ServiceTicketAction } from './serviceTicket';

/**
 * Has no `timers` key, like an entry whose timers haven't been read.
 */
const entry = (assignmentID: string) => ({ lineItem: { assignmentID, quantity: null } });
/**
 * `notes` tells a newer copy of a timer from the older one with the same id.
 */
const timer = (timerID: string, notes = '') => ({ timerID, notes, deleted: 0 });

/** A draft with the line items a, b and c, and the timers 1 and 2 on b. */
const draft = ([] as ServiceTicketAction[])
  .concat(
    { type: ST_ADD_LINE_ITEM, payload: [entry('a'), entry('b')] },
    { type: ST_ADD_LINE_ITEM, payload: entry('c') },
    { type: ST_ADD_PART, payload: { assignmentID: 'p' } },
    {
      type: ST_ADD_TIMERS_TO_LINE_ITEM,
      payload: [
        { timer: timer('1'), lineItemIndex: 1 },
        { timer: timer('2'), lineItemIndex: 1 },
      ],
    },
  )
  .reduce(serviceTicket, INITIAL_SERVICE_TICKET);

test('one entry or a list of them can be added and removed, and they are counted', () => {
  const ids = ({ laborAndEquipAssignment: entries }: typeof draft) =>
    entries.map(({ lineItem }) => lineItem.assignmentID);
  expect([ids(draft), draft.numLaborAndEquip, draft.numOfParts]).toEqual([['a', 'b', 'c'], 3, 1]);

  // Index 1 is b, so a and c remain and the count follows the list from 3 to 2.
  const shorter = serviceTicket(draft, { type: ST_REMOVE_LINE_ITEM, payload: 1 });
  expect([ids(shorter), shorter.numLaborAndEquip]).toEqual([['a', 'c'], 2]);
});

// Each row gives a name, an action and the timers expected on b afterwards. Order matters: merging
// 3 and a new 1 into 1, 2 gives 1, 2, 3, whereas setting 3 puts it first and appends the known 1
// and 2.
test.each<[string, ServiceTicketAction, object[]]>([
  [
    'merging replaces in place and appends',
    {
      type: ST_UPDATE_TIMERS_ON_LINE_ITEM,
      payload: { index: 1, timerList: [timer('3'), timer('1', 'new')], setTimers: false },
    },
    [timer('1', 'new'), timer('2'), timer('3')],
  ],
  [
    'setting takes the list as it is',
    { type: ST_UPDATE_TIMERS_ON_LINE_ITEM, payload: { index: 1, timerList: [timer('3')], setTimers: true } },
    [timer('3'), timer('1'), timer('2')],
  ],
  [
    'editing takes the first of the list',
    {
      type: ST_EDIT_TIMER_ON_LINE_ITEM,
      payload: { index: 1, timerList: [timer('2', 'new'), timer('1', 'no')] },
    },
    [timer('1'), timer('2', 'new')],
  ],
  [
    'a deleted timer stays, marked',
    { type: ST_DELETE_TIMER_ON_LINE_ITEM, payload: { index: 1, timerToDelete: timer('1') } },
    [{ ...timer('1'), deleted: 1 }, timer('2')],
  ],
])('timers: %s', (_, action, timers) => {
  // Index 1 is b, the only entry with timers in the draft.
  expect(serviceTicket(draft, action).laborAndEquipAssignment[1]?.timers).toEqual(timers);
});

// `userModifiedQuantity` is absent before and must be 1 afterwards, for labor and parts alike.
test('a new quantity counts as set by the user', () => {
  const labor = serviceTicket(draft, {
    type: ST_UPDATE_LINE_ITEM_QUANTITY,
    payload: { index: 0, quantity: 2 },
  });
  expect(labor.laborAndEquipAssignment[0]?.lineItem).toEqual({
    assignmentID: 'a',
    quantity: 2,
    userModifiedQuantity: 1,
  });
  const parts = serviceTicket(draft, {
    type: ST_UPDATE_PART_LINE_ITEM_QUANTITY,
    payload: { index: 0, quantity: 3 },
  });
  expect(parts.partsAssignment).toEqual([{ assignmentID: 'p', quantity: 3, userModifiedQuantity: 1 }]);
});

// The draft has entries 0 to 2, so 3 is just past the end. Index -1 must not count from the end,
// as it would with `splice`. The timer cases name an empty list, a timer that b lacks, and a,
// which has no timers.
test.each<ServiceTicketAction>([
  { type: ST_REMOVE_LINE_ITEM, payload: -1 },
  { type: ST_REMOVE_LINE_ITEM, payload: 3 },
  { type: ST_REMOVE_PART, payload: -1 },
  { type: ST_ADD_TIMERS_TO_LINE_ITEM, payload: [{ timer: timer('3'), lineItemIndex: 3 }] },
  { type: ST_UPDATE_LINE_ITEM_QUANTITY, payload: { index: 3, quantity: 2 } },
  { type: ST_EDIT_TIMER_ON_LINE_ITEM, payload: { index: 1, timerList: [] } },
  { type: ST_EDIT_TIMER_ON_LINE_ITEM, payload: { index: 1, timerList: [timer('3')] } },
  { type: ST_DELETE_TIMER_ON_LINE_ITEM, payload: { index: 0, timerToDelete: timer('1') } },
])('what names no entry or timer changes nothing: %j', (action) => {
  // Compares by value and not by reference, since removing at an unknown index still builds a new,
  // equal list.
  expect(serviceTicket(draft, action)).toStrictEqual(draft);
});

test('a reset forgets the saved ticket too', () => {
  // An id is set first, because the draft alone still has the initial one and wouldn't show that
  // the reset clears it.
  const saved = serviceTicket(draft, { type: ST_SET_SERVICE_TICKET_ID, payload: 'ticket' });
  expect(serviceTicket(saved, { type: ST_RESET_STATE })).toEqual(INITIAL_SERVICE_TICKET);
});
