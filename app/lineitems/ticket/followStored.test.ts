/*
 * Checks how an open ticket draft is brought in line with the database when others change its
 * work. Each test starts from a draft filled from freshly stored job work, changes tables or
 * draft, calls followStored and looks at the draft in the store. refuseOutdated is tested along
 * with it: it has to reject while the draft lags behind, and let it pass once it has caught up.
 * The draft is shared through the store, so the order of edits and calls within a test matters.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  setTimerConfigurationModalHelper,
  TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import { APPROVED } from '@/app/constants/timers';
import { newTimerOn } from '@/app/lineitems/timers/timerEdits';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { updateLineItemQuantityActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { at, storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { currentDraft, enteredOf, fillDraft, takeEditedTimers, takeNewTimers } from './draft';
import { followStored, OutdatedTicketError, refuseOutdated } from './followStored';
import { liveTimers } from './sums';

withDatabase();

const { Assignments, PreworkAuthorizations, TimerAssociations, Timers } = tables;

// The job work must be stored before readPicks looks for it; the arguments are evaluated from left
// to right, which ensures that. Setting the helper anew also undoes the clock-in setting that one
// test below makes.
beforeEach(async () => {
  setTimerConfigurationModalHelper(new TimerConfigurationModalHelper(null));
  fillDraft(await storeJobWork(), await readPicks('job', ['weld', 'grind', 'belt', 'go']));
});

/**
 * These helpers are functions because followStored and the dispatches put new values in the store;
 * a timer or line item kept in a variable would show the state from before.
 */
const weld = () => currentDraft().laborAndEquipAssignment[0]!;
const bob = () => weld().timers!.find(({ timerID }) => timerID === "bob's")!;
const shown = () => liveTimers(weld()).map(({ employeeID, start, end }) => `${employeeID} ${start} ${end}`);
const ann = `ann ${at(8)} ${at(12)}`;

// Each row gives the name, an edit in the database and the hours then expected on the weld line
// item. Ann's stored timer is touched by none of the edits, so it is expected in all four rows.
test.each<[string, () => Promise<unknown>, string[]]>([
  ['corrects them', () => Timers.changeEntity("bob's", { end: at(15) }), [ann, `bob ${at(8)} ${at(15)}`]],
  ['deletes them', () => Timers.deleteEntity("bob's"), [ann]],
  ['spends them elsewhere', () => TimerAssociations.changeEntity("bob's", { entityID: 'other' }), [ann]],
  [
    'adds some',
    async () =>
      Timers.saveTimerEmployeeAssociationView({
        ...(await newTimerOn(weld().lineItem, { employeeID: 'ann' }, false)),
        ...{ start: at(13), end: at(15) },
      }),
    [ann, `bob ${at(8)} ${at(12)}`, `ann ${at(13)} ${at(15)}`],
  ],
])(
  'when somebody %s, the hours on a ticket follow, and nobody has entered anything',
  async (_, edit, hours) => {
    // Taken before the edit and compared at the end: hours that come from the database must not
    // count as something a person entered on the ticket.
    const entered = enteredOf(currentDraft());
    await edit();
    // Reads the draft anew at each call, so the same function rejects before followStored and
    // passes after it.
    const refuse = () => inTransaction((within) => refuseOutdated(within, currentDraft()));
    await expect(refuse()).rejects.toThrow(OutdatedTicketError);
    await followStored();
    // Both sides are sorted, so the order of the timers isn't part of what is tested.
    expect(shown().sort()).toEqual(hours.sort());
    expect(enteredOf(currentDraft())).toEqual(entered);
    await refuse();
  },
);

test('whoever clocks out while a ticket is open is on it with the hours', async () => {
  await Timers.changeEntity("bob's", { end: null });
  await followStored();
  expect(shown()).toContain(`bob ${at(8)} null`);
  await Timers.changeEntity("bob's", { end: at(11) });
  await followStored();
  expect(shown()).toContain(`bob ${at(8)} ${at(11)}`);
});

// Merging goes field by field. The stored end of 15 arrives while the notes typed on the ticket
// stay; the typed quantity 7 holds against the stored 9; the untouched belt follows to 5; and the
// authorization that moved to another ticket drops out.
test('what was changed on a ticket stays, unless it was approved', async () => {
  takeEditedTimers(weld().lineItem, bob(), [{ ...bob(), notes: 'Belt replaced' }]);
  store.dispatch(updateLineItemQuantityActionCreator(0, '7'));
  await Timers.changeEntity("bob's", { end: at(15) });
  await Assignments.changeEntity('weld', { quantity: 9 });
  await Assignments.changeEntity('belt', { quantity: 5 });
  await PreworkAuthorizations.changeEntity('go', { serviceTicketID: 'other' });
  await followStored();
  expect(bob()).toMatchObject({ end: at(15), notes: 'Belt replaced' });
  expect(weld().lineItem.quantity).toBe('7');
  expect(currentDraft()).toMatchObject({ partsAssignment: [{ quantity: 5 }], preworkAuthorization: [] });

  // Now the same field is changed on both sides: the ticket's end of 10 wins over the stored 16.
  // Once the stored timer is approved, the 16 replaces it.
  takeEditedTimers(weld().lineItem, bob(), [{ ...bob(), end: at(10) }]);
  await Timers.changeEntity("bob's", { end: at(16) });
  await followStored();
  expect(bob()).toMatchObject({ end: at(10) });
  await Timers.changeEntity("bob's", { status: APPROVED });
  await followStored();
  expect(bob()).toMatchObject({ end: at(16), status: APPROVED });
});

// Bob has only planned hours at first, so the 8 to 16 confirmed on the ticket survives a
// followStored. As soon as a real start is stored, 9 to 17 takes over, although the draft's own
// hours were changed, unlike the edited end in the test before.
test('where people punch in, planned hours that were confirmed on a ticket stay until somebody has clocked in', async () => {
  const clockin = { timeEntryOptions: { entryType: 'clockin' } };
  setTimerConfigurationModalHelper(new TimerConfigurationModalHelper({ value: clockin } as never));
  const planned = { plannedStart: at(8), plannedEnd: at(16) };
  await Timers.changeEntity("bob's", { ...planned, start: null, end: null });
  await followStored();
  takeEditedTimers(weld().lineItem, bob(), [{ ...bob(), start: at(8), end: at(16) }]);
  await followStored();
  expect(bob()).toMatchObject({ start: at(8), end: at(16) });
  await Timers.changeEntity("bob's", { start: at(9), end: at(17) });
  await followStored();
  expect(bob()).toMatchObject({ start: at(9), end: at(17) });
});

// Bob already has 8 to 12 on weld. The same hours on grind are accepted, but a second timer for
// him on weld makes refuseOutdated reject with his name in the message.
test('nobody signs for somebody who stands on a line item twice; on two line items it is meant so', async () => {
  const refuse = () => inTransaction((within) => refuseOutdated(within, currentDraft()));
  const [, grind] = currentDraft().laborAndEquipAssignment;
  const times = { start: at(8), end: at(12) };
  const person = { employeeID: 'bob', employeeName: 'Bob Lee' };
  takeNewTimers([{ ...(await newTimerOn(grind!.lineItem, person, false)), ...times }]);
  await refuse();
  takeNewTimers([{ ...(await newTimerOn(weld().lineItem, person, false)), ...times }]);
  await expect(refuse()).rejects.toThrow(/Bob Lee/);
  // Matching against an array also checks its length, so Bob's stored timer must have exactly two
  // associations, the first of them to an assignment. The empty object leaves the second one open.
  expect(bob().newTimerAssociations).toMatchObject([{ entityTypeID: EntityTypeID.ASSIGNMENTS }, {}]);
});
