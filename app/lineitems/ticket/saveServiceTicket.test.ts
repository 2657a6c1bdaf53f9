/*
 * Saves service tickets against a real local database and checks the rows and queued requests that
 * result. Before each test the job's work is stored and a signed draft is opened from it; a test
 * then changes the draft, the stored rows or both, and saves. The order matters: what is written
 * after the draft was opened stands for work done elsewhere, which the save must keep, overrule or
 * refuse with OutdatedTicketError. Plans for a whole crew, timers shared by line items, custom
 * values and the stock are checked along the same path.
 */
import { waitFor } from '@testing-library/react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { createNewTimers, readCrew } from '@/app/lineitems/timers/crewPlan';
import { firstSegment, newTimerOn, prepareTimer } from '@/app/lineitems/timers/timerEdits';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import {
  addAttachmentsActionCreator,
  addPartActionCreator,
  addSignatureImageActionCreator,
  addSignatureNameActionCreator,
  deleteTimerOnLineItemActionCreator,
  isReviewAndSignActionCreator,
  updateLineItemQuantityActionCreator,
} from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { at, storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { currentDraft, fillDraft, takeAllTimers, takeEditedTimers } from './draft';
import { OutdatedTicketError } from './followStored';
import { saveServiceTicket } from './saveServiceTicket';
import { liveTimers } from './sums';
import { validateCheckout } from './validateCheckout';

withDatabase();

const { dispatch } = store;
const rowsOf = (table: Table) => DatabaseBase.getFilteredData<AnyRow>({ table });
/**
 * Reads the store anew on each call, so it shows the draft after the latest dispatch, while a
 * timer taken from it earlier keeps its old values. It counts on the weld being the first labor
 * entry.
 */
const weld = () => currentDraft().laborAndEquipAssignment[0]!;

/**
 * Opening again replaces the draft with what is stored at that moment. Tests that prepare rows
 * first have to call it again, or those rows would count as changes made after the signature.
 */
async function openTicket(ids = ['weld', 'belt', 'go']) {
  fillDraft((await tables.Jobs.getEntity('job'))!, await readPicks('job', ids));
  dispatch(addSignatureNameActionCreator('Lou'));
  dispatch(addSignatureImageActionCreator('iVBORw0KGgo='));
}

/** Everybody's time in two halves, as "Edit All" makes it. */
async function splitEverybody() {
  const { lineItem, timers = [] } = weld();
  const { originalTimer, newTimer } = await tables.Timers.splitTimer(await firstSegment(lineItem));
  // Whoever has no open hours gets no part of the plan. Ann's only hours are approved, so just Bob
  // is split here.
  const crew = (await readCrew(timers, lineItem)).filter(({ open }) => open.length > 0);
  takeAllTimers(lineItem, await createNewTimers(timers, crew, [originalTimer, newTimer], lineItem));
}

// The work has to be stored before the ticket is opened, because the draft is read from it. The
// native saveFile is replaced, so no signature is written to a disk.
beforeEach(async () => {
  jest.spyOn(KorvaneNative, 'saveFile').mockResolvedValue('signature.png');
  await storeJobWork();
  await openTicket();
});
afterEach(() => jest.restoreAllMocks());

// One save writes to many tables and to the queue of requests. It has to be all or nothing, or a
// second try would bill the same work twice.
test('a failed save leaves nothing behind, and the second try makes one whole ticket', async () => {
  const newFile = async () => ({ ...(await tables.File.getNewRecord()), url: 'photo.jpeg' });
  const [photo, receipt] = [await newFile(), await newFile()];
  dispatch(addAttachmentsActionCreator([photo]));
  dispatch(
    addPartActionCreator({
      ...(await tables.Assignments.getNewRecord()),
      assignmentID: 'tape',
      jobID: 'job',
      quantity: '2',
      costPerUnit: '12.50',
      rate: '12.50',
      images: [receipt],
    }),
  );
  // Quantities are typed as text, and index 0 is the weld. Its 8 becomes '7.5' in the draft, and
  // the request below must carry the number 7.5.
  dispatch(updateLineItemQuantityActionCreator(0, '7.5'));

  // The very last write.
  jest
    .spyOn(tables.PreworkAuthorizations, 'changeEntity')
    .mockRejectedValueOnce(new Error('The disk is full'));
  await expect(saveServiceTicket(currentDraft())).rejects.toThrow('full');
  // The failure comes after the other writes, so empty tables here mean that these were rolled
  // back, the queued requests included. The weld is back at 8 and on no ticket.
  for (const table of [tables.POST, tables.PATCH, tables.File, tables.ServiceTickets])
    expect(await rowsOf(table as Table)).toEqual([]);
  expect(await tables.Assignments.getEntity('weld')).toMatchObject({ quantity: 8, serviceTicketID: null });

  // The mock rejects only once, so the same draft, unchanged by the failure, goes through now.
  const serviceTicketID = await saveServiceTicket(currentDraft());
  const posts = (await rowsOf(tables.POST as Table)).filter(
    ({ entityType }) => entityType === 'ServiceTickets',
  );
  expect(posts).toHaveLength(1);
  const body = JSON.parse(String(posts[0]!.postBody));
  expect(body.serviceTickets).toMatchObject([
    { serviceTicketID, jobID: 'job', signaturePrintedName: 'Lou', fileIDs: [photo.fileID] },
  ]);
  // The line items travel inside the ticket's own request, the added tape among them, so the
  // office can't receive the ticket without what it bills.
  expect(body.assignments).toHaveLength(3);
  for (const billed of [
    { assignmentID: 'weld', quantity: 7.5 },
    { assignmentID: 'belt', quantity: 3 },
    { assignmentID: 'tape', quantity: 2, rate: 12.5, fileIDs: [receipt.fileID] },
  ]) {
    expect(body.assignments).toContainEqual(
      expect.objectContaining({ ...billed, serviceTicketID, completed: true }),
    );
  }
  // Two files were attached, the photo to the ticket and the receipt to the tape; the signature
  // makes the third.
  expect(await rowsOf(tables.File as Table)).toHaveLength(3);
  expect(await tables.PreworkAuthorizations.getEntity('go')).toMatchObject({ serviceTicketID });
  expect(await tables.AssociatedProducts.getEntity('taken')).toMatchObject({ billed: 3 });
});

// Neither a rate nor a note is among the things that isAsShown and timerNow compare, so the ticket
// isn't outdated. The save must not write the draft's older copies of these rows over them,
// though.
test('what a sync has changed meanwhile stays', async () => {
  await tables.Assignments.saveEntityLocally({ ...(await tables.Assignments.getEntity('weld')), rate: 99 });
  await tables.Timers.saveEntityLocally({
    ...(await tables.Timers.getEntity("bob's")),
    notes: 'From the office',
  });
  await saveServiceTicket(currentDraft());

  expect(await tables.Assignments.getEntity('weld')).toMatchObject({ rate: 99 });
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ notes: 'From the office' });
});

// Two changes meet here. Bob's end moves from 12 to 18, which the draft doesn't know, so timerNow
// returns the stored timer and the save is refused. The belt's quantity moves from 3 to 10, which
// a signed review overrules.
test('quantities and hours are stored as the customer has signed for them', async () => {
  await tables.Assignments.changeEntity('belt', { quantity: 10 });
  await tables.Timers.changeEntity("bob's", { end: at(18) });
  // These hours nobody has corrected in the wizard: who did it elsewhere isn't overruled.
  await expect(saveServiceTicket(currentDraft())).rejects.toThrow(OutdatedTicketError);
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ end: at(18) });

  const bob = weld().timers!.find(({ employeeID }) => employeeID === 'bob')!;
  // An end of 11 differs from the 12 that the draft was read with, so isCorrected holds and
  // timerNow keeps the draft's timer against the stored 18.
  takeEditedTimers(weld().lineItem, bob, [{ ...bob, end: at(11) }]);
  // withStored holds quantities as signed only when this flag is set beside a signature image.
  // With both, the belt stays at 3 although 10 is stored.
  dispatch(isReviewAndSignActionCreator(true));
  dispatch(addSignatureImageActionCreator('iVBORw0KGgo='));
  await saveServiceTicket(currentDraft());
  expect(await tables.Assignments.getEntity('belt')).toMatchObject({ quantity: 3 });
  expect(await tables.AssociatedProducts.getEntity('taken')).toMatchObject({ billed: 3 });
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ end: at(11) });
});

test('whoever clocks in or out after the signature changes nothing that was signed for, and keeps the hours', async () => {
  // Bob has to be clocked in when the ticket is opened: his timer then has no end in the draft,
  // and a review leaves such a timer as it is.
  await tables.Timers.changeEntity("bob's", { end: null });
  await openTicket();
  await tables.Timers.changeEntity("bob's", { end: at(12) });
  // Bob's new hours start at 13, not before the 12 at which his open timer ended, so isSplitOff
  // takes them for a part of it and they don't make the ticket outdated.
  const afternoon = await newTimerOn(weld().lineItem, { employeeID: 'bob' }, false);
  await tables.Timers.saveTimerEmployeeAssociationView({ ...afternoon, start: at(13), end: at(18) });
  // Ann's new timer has no end, so it isn't over and the review passes it by.
  const punched = { ...(await newTimerOn(weld().lineItem, { employeeID: 'ann' }, false)), end: null };
  await tables.Timers.saveTimerEmployeeAssociationView(punched);
  await saveServiceTicket(currentDraft());
  // The draft still has no end for Bob. Writing that back would undo his clocking out.
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ end: at(12) });
});

test('planned hours that were only looked at take no place of those that somebody has entered since', async () => {
  const planned = { plannedStart: at(8), plannedEnd: at(16) };
  await tables.Timers.changeEntity("bob's", { start: null, end: null, ...planned });
  await openTicket();
  const bob = weld().timers!.find(({ employeeID }) => employeeID === 'bob')!;
  // Entering exactly the planned 8 to 16 is no correction, because isCorrected falls back to the
  // planned times where the base has no start or end. The 9 to 17 stored next therefore wins, and
  // the save is refused.
  takeEditedTimers(weld().lineItem, bob, [{ ...bob, start: at(8), end: at(16) }]);
  await tables.Timers.changeEntity("bob's", { start: at(9), end: at(17) });
  await expect(saveServiceTicket(currentDraft())).rejects.toThrow(OutdatedTicketError);
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ start: at(9), end: at(17) });
});

test('a plan for everybody spares approved hours, and a timer that is taken over keeps its history', async () => {
  await splitEverybody();
  await saveServiceTicket(currentDraft());

  // Sorted by person and start, because the order of the rows isn't what is tested. The plan runs
  // from 8 to 16 and is halved at 12: Bob's own timer takes the first half and keeps its createdOn
  // and locationIDIn, and a new timer takes the second.
  const timers = await tables.Timers.getTimerEmployeeAssociationViewsByAssignment('weld');
  expect(
    timers.sort((one, other) =>
      `${one.employeeID}${one.start}`.localeCompare(`${other.employeeID}${other.start}`),
    ),
  ).toMatchObject([
    { timerID: "ann's", start: at(8), end: at(12), status: APPROVED },
    { timerID: "bob's", start: at(8), end: at(12), createdOn: at(7), locationIDIn: 'gate' },
    { employeeID: 'bob', start: at(12), end: at(16), status: UNSUBMITTED },
  ]);
});

test("a plan replaces all of a person's open time, and plans no approved hours again", async () => {
  const extra = async (employeeID: string, from: number, to: number) => ({
    ...(await newTimerOn(weld().lineItem, { employeeID }, false)),
    start: at(from),
    end: at(to),
  });
  // Ann has 4 approved hours and 2 open ones, Bob 4 and 4.
  await tables.Timers.saveTimerEmployeeAssociationViews([
    await extra('ann', 13, 15),
    await extra('bob', 12, 16),
  ]);
  // Reads the open timers from the database on each run, so the second run works on what the first
  // one has made.
  const editAll = async () => {
    const { lineItem } = weld();
    const open = (await tables.Timers.getTimerViewsByAssignment('weld')).filter(
      ({ status }) => status !== APPROVED,
    );
    const timers = await Promise.all(open.map((timer) => prepareTimer(timer, lineItem)));
    const plan = [await firstSegment(lineItem)];
    await tables.Timers.saveTimerEmployeeAssociationViews(
      await createNewTimers(timers, await readCrew(timers, lineItem), plan, lineItem),
    );
  };
  await editAll();
  // The same plan again must change nothing: replaced hours may not come back, nor new ones pile
  // up.
  await editAll();
  const now = await tables.Timers.getTimerViewsByAssignment('weld');
  const spans = now.map(({ employeeID, start, end }) => [employeeID, start, end].join(' ')).sort();
  // The plan is 8 to 16 for both. Ann's approved 8 to 12 is cut out of hours, which leaves her 12
  // to 16 in place of her 13 to 15. Bob's two timers become one of 8 hours.
  expect(spans).toEqual([`ann ${at(8)} ${at(12)}`, `ann ${at(12)} ${at(16)}`, `bob ${at(8)} ${at(16)}`]);
  // Bob's first timer is reused under its ID rather than deleted and made anew.
  expect(now.filter(({ timerID }) => timerID === "bob's")).toHaveLength(1);
});

test('a plan for somebody whose hours were approved meanwhile adds what they leave of it', async () => {
  const { lineItem, timers = [] } = weld();
  // The timers taken from the draft above still show Bob's hours as open, so the plan has to go by
  // the stored status. Of 8 to 16, the approved 8 to 12 is left out and 12 to 16 remains.
  await tables.Timers.changeEntity("bob's", { status: APPROVED });
  const bob = (await readCrew(timers, lineItem)).filter(({ employeeID }) => employeeID === 'bob');
  const [added] = await createNewTimers(timers, bob, [await firstSegment(lineItem)], lineItem);
  expect(added).toMatchObject({ employeeID: 'bob', start: at(12), end: at(16), status: UNSUBMITTED });
});

test('what a plan leaves open stays as it was in the hours that it replaces', async () => {
  const { TimerAssociations, Timers } = tables;
  const { JOBS, WORK_ORDER, assets } = EntityTypeID;
  await Timers.changeEntity("bob's", { notes: 'Belt replaced' });
  const link = (entityTypeID: number, entityID: string) => ({
    timerAssociationID: entityID,
    timerID: "bob's",
    entityTypeID,
    entityID,
  });
  // Links of three other kinds beside the line item, to see which of them a plan carries over. The
  // ticket is opened again afterwards so that the draft's timers include them.
  await TimerAssociations.saveEntitiesLocally([
    link(JOBS, 'elsewhere'),
    link(WORK_ORDER, 'service'),
    link(assets, 'crane'),
  ]);
  await openTicket();
  const { lineItem, timers = [] } = weld();
  const meter = async (value: string): Promise<CustomFieldView> => {
    const fieldValue = { ...(await tables.FieldValues.getNewRecord()), customFieldID: 'meter', value };
    return { customFieldID: 'meter', fieldValue } as CustomFieldView;
  };
  const all = await Promise.all(
    timers.map(async (timer) => ({ ...timer, customFields: [await meter('512')] })),
  );
  const crew = (await readCrew(all, lineItem)).filter(({ open }) => open.length > 0);
  // Reduces each planned timer to what is compared. For hours it takes splitFrom where there is
  // one, so a new half can be traced to the timer that it was split from.
  const planned = async (...segments: EditedTimer[]) =>
    (await createNewTimers([], crew, segments, lineItem)).map((timer) => ({
      notes: timer.notes,
      links: timer.newTimerAssociations?.map(({ entityID }) => entityID).sort(),
      meter: timer.customFields?.[0]?.fieldValue.value,
      hours: timer.splitFrom ?? timer.timerID,
      isChanged: Timers.isChanged(timer),
    }));

  const plan = {
    ...(await firstSegment(lineItem)),
    start: at(8),
    end: at(12),
    customFields: [await meter('')],
  };
  const links = ['crane', 'elsewhere', 'service', 'weld'];
  const before = { notes: 'Belt replaced', links, meter: '512', hours: "bob's" };
  // The plan covers the same 8 to 12 as Bob's hours and sets nothing else of its own, so the
  // result must not count as a change.
  expect(await planned(plan)).toEqual([{ ...before, isChanged: false }]);
  const { originalTimer, newTimer } = await Timers.splitTimer(plan);
  const half = { ...before, isChanged: true };
  // Both halves inherit note, links and meter reading, and both lead back to Bob's timer, one by
  // its ID and the other by splitFrom.
  expect(await planned(originalTimer, newTimer)).toEqual([half, half]);
  // A plan that names an asset replaces the asset of the old hours: the truck takes the crane's
  // place, while the links to the other job and the work order stay.
  const newTimerAssociations = [...plan.newTimerAssociations!, link(assets, 'truck')];
  expect(await planned({ ...plan, notes: 'All done', newTimerAssociations })).toEqual([
    { ...half, notes: 'All done', links: ['elsewhere', 'service', 'truck', 'weld'] },
  ]);
});

/**
 * Links Bob's one timer to a second line item, so that his 4 hours count for both the weld and the
 * grinding.
 */
const bobGrindsToo = () =>
  tables.TimerAssociations.saveEntityLocally({
    timerAssociationID: 'second',
    timerID: "bob's",
    entityTypeID: EntityTypeID.ASSIGNMENTS,
    entityID: 'grind',
    deleted: 0,
  });

test('each part of a plan counts for the line items of the hours that it replaces', async () => {
  await bobGrindsToo();
  const { lineItem } = weld();
  const part = async (from: number, to: number) => ({
    ...(await newTimerOn(lineItem, { employeeID: 'bob' }, false)),
    start: at(from),
    end: at(to),
  });
  // These hours belong to the weld alone, unlike Bob's 8 to 12, so the plan below replaces hours
  // with different sets of line items.
  await tables.Timers.saveTimerEmployeeAssociationView(await part(13, 16));
  const open = (await tables.Timers.getTimerViewsByAssignment('weld')).filter(
    ({ employeeID }) => employeeID === 'bob',
  );
  const timers = await Promise.all(open.map((timer) => prepareTimer(timer, lineItem)));
  const plan = [await part(8, 10), await part(10, 12), await part(13, 16)];
  await tables.Timers.saveTimerEmployeeAssociationViews(
    await createNewTimers(timers, await readCrew(timers, lineItem), plan, lineItem),
  );
  const hoursOn = async (assignmentID: string) =>
    Number(tables.Timers.calculateHours(await tables.Timers.getTimerViewsByAssignment(assignmentID)));
  // With Ann's 4.
  expect([await hoursOn('weld'), await hoursOn('grind')]).toEqual([11, 4]);
});

test('a timer on two line items of a ticket is one timer on both cards', async () => {
  await bobGrindsToo();
  await openTicket(['weld', 'grind']);
  const spans = () =>
    currentDraft().laborAndEquipAssignment.map((entry) =>
      liveTimers(entry).flatMap(({ employeeID, start, end }) =>
        employeeID === 'bob' ? [`${start} ${end}`] : [],
      ),
    );
  const bob = weld().timers!.find(({ employeeID }) => employeeID === 'bob')!;
  const { originalTimer, newTimer } = await tables.Timers.splitTimer({ ...bob, end: at(10) });
  // The edit is made on the weld's card alone, and 8 to 10 is split at 9. Both cards must show the
  // halves, or the same hours would differ between them.
  takeEditedTimers(weld().lineItem, bob, [originalTimer, { ...newTimer, newTimer: true } as EditedTimer]);
  const halves = [`${at(8)} ${at(9)}`, `${at(9)} ${at(10)}`];
  expect(spans()).toEqual([halves, halves]);
  // Deleting goes the other way, from the second card, and must take the half off the first one
  // too.
  dispatch(deleteTimerOnLineItemActionCreator(1, newTimer));
  expect(spans()).toEqual([[halves[0]], [halves[0]]]);

  await saveServiceTicket(currentDraft());
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ start: at(8), end: at(9) });
  // The timer stands on two cards but is saved as one, so its link to the job may not be written
  // twice.
  expect(
    await tables.TimerAssociations.getTimerAssociationsByTimerID("bob's", EntityTypeID.JOBS),
  ).toHaveLength(1);
});

test('a timer that is moved off a line item stands neither above the signature nor on the ticket', async () => {
  const bob = weld().timers!.find(({ employeeID }) => employeeID === 'bob')!;
  // With no association left, the timer belongs to no line item any more. It drops out of
  // liveTimers and off the ticket, but the edit itself, an end at 10, is still saved.
  takeEditedTimers(weld().lineItem, bob, [{ ...bob, end: at(10), newTimerAssociations: [] }]);
  expect(liveTimers(weld()).map(({ timerID }) => timerID)).toEqual(["ann's"]);
  const ticket = await saveServiceTicket(currentDraft());
  expect(await tables.Timers.getTimerViewsByServiceTicketID(ticket)).toMatchObject([{ timerID: "ann's" }]);
  expect(await tables.Timers.getEntity("bob's")).toMatchObject({ end: at(10) });
});

// Each case changes something after the ticket was opened. What is billed elsewhere or moved to
// another job is no longer among the stored picks, so withStored drops it; a different kind, unit,
// asset or day fails isAsShown. Either way the draft isn't the same object any more, and
// refuseOutdated throws.
test.each([
  ['a line item was billed', () => tables.Assignments.changeEntity('belt', { serviceTicketID: 'other' })],
  ...[
    { billAsTypeID: 'travel', billingUnitOfMeasureID: 'each' },
    { assetID: 'crane' },
    { start: at(32) },
    { jobID: 'other' },
  ].map((changes): [string, () => unknown] => [
    `a line item was given ${JSON.stringify(changes)}`,
    () => tables.Assignments.changeEntity('weld', changes),
  ]),
  [
    'a part was exchanged',
    async () => {
      await tables.Products.saveEntityLocally({ productID: 'chain', name: 'Chain', active: 1 });
      // The product is known both in the draft and in the database, so isAsShown can compare the
      // two and finds another part.
      await tables.AssociatedProducts.changeEntity('taken', { productID: 'chain' });
    },
  ],
  [
    'an authorisation was put on another ticket',
    () => tables.PreworkAuthorizations.changeEntity('go', { serviceTicketID: 'other' }),
  ],
  ['an edited timer was approved', () => tables.Timers.changeEntity("bob's", { status: APPROVED })],
  ['a timer was given to somebody else', () => tables.Timers.changeEntity("bob's", { employeeID: 'ann' })],
  ['a timer was deleted', () => tables.Timers.changeEntity("bob's", { deleted: true })],
  [
    'an approved timer was deleted',
    async () => tables.Timers.saveEntityLocally({ ...(await tables.Timers.getEntity("ann's")), deleted: 1 }),
  ],
  [
    'time was added',
    async () => {
      const { Timers, TimerAssociations } = tables;
      const [link] = await TimerAssociations.getTimerAssociationsByTimerID("bob's");
      // A copy of Bob's 8 to 12 under a new ID. It is over, and Bob's timer in the draft already
      // has an end, so it isn't taken for a split and makes the list longer.
      await Timers.saveEntityLocally({ ...(await Timers.getEntity("bob's")), timerID: 'more' });
      await TimerAssociations.saveEntityLocally({ ...link, timerAssociationID: 'more', timerID: 'more' });
    },
  ],
])('no ticket is saved when %s meanwhile', async (_, meanwhile) => {
  const bob = weld().timers!.find(({ employeeID }) => employeeID === 'bob')!;
  // The correction alone wouldn't stop the save, since timerNow keeps corrected hours. Approval or
  // another employee must still win over it.
  takeEditedTimers(weld().lineItem, bob, [{ ...bob, end: at(10) }]);
  await meanwhile();
  await expect(saveServiceTicket(currentDraft())).rejects.toThrow(OutdatedTicketError);
  expect(await rowsOf(tables.ServiceTickets as Table)).toEqual([]);
});

test('line items of one collection must be covered together by what was taken', async () => {
  expect(await validateCheckout(currentDraft())).toBeNull();
  // The copy keeps the belt's collection, so both draw on the same parts taken. The belt's 3 pass
  // alone, but 3 + 1 are more than was taken.
  await tables.Assignments.saveEntityLocally({
    ...(await tables.Assignments.getEntity('belt')),
    assignmentID: 'spare',
    quantity: 1,
  });
  await openTicket(['belt', 'spare']);
  expect(await validateCheckout(currentDraft())).toHaveLength(2);
});

test('a part that is added as taken leaves the stock, and no reservation below 0', async () => {
  const { Assignments, AssignmentCollections, AssociatedProducts, StockroomPartTable } = tables;
  await StockroomPartTable.saveEntityLocally({ stockroomPartID: 'bin', quantity: 10, reserved: 0 });
  const taken = {
    ...(await AssociatedProducts.getNewRecord()),
    stockroomPartID: 'bin',
    requested: 4,
    taken: 4,
  };
  dispatch(
    addPartActionCreator({
      ...(await Assignments.getNewRecord()),
      jobID: 'job',
      quantity: 4,
      newAssignmentCollection: await AssignmentCollections.getNewRecord(),
      associatedProducts: [taken],
    }),
  );
  await saveServiceTicket(currentDraft());
  // The 4 taken come off the 10 in the bin. Nothing was reserved, so subtracting them there as
  // well would give -4. The check is repeated until it passes.
  await waitFor(async () =>
    expect(await StockroomPartTable.getEntity('bin')).toMatchObject({ quantity: 6, reserved: 0 }),
  );
});

test.each([
  ['the job as a whole', { assignmentCollectionID: null }],
  ['a line item that was cancelled since', { assignmentCollectionID: 'old belts' }],
])('what was taken for %s is billed with the line item that needs it', async (_, taken) => {
  const { Assignments, AssociatedProducts, StockroomPartTable } = tables;
  const old = { assignmentID: 'old belt', assignmentCollectionID: 'old belts', cancelled: 1 };
  // The cancelled line item is stored in both cases, but only the second one points what was taken
  // at its collection.
  await Assignments.saveEntityLocally({ ...(await Assignments.getEntity('belt')), ...old });
  // This happens after the ticket was opened, so the save must go through although the parts no
  // longer hang on the belt's own collection.
  await AssociatedProducts.changeEntity('taken', taken);
  await saveServiceTicket(currentDraft());
  expect(await StockroomPartTable.getEntity('belt bin')).toMatchObject({ quantity: 17, reserved: 0 });
});

test("a timer's custom value is queued once", async () => {
  const { lineItem, timers = [] } = weld();
  const fieldValue = {
    ...(await tables.FieldValues.getNewRecord()),
    customFieldID: 'field',
    value: '5',
    edited: true,
  };
  const customFields = [{ customFieldID: 'field', fieldValue } as CustomFieldView];
  takeAllTimers(lineItem, [{ ...timers.find(({ timerID }) => timerID === "bob's"), customFields }]);
  await saveServiceTicket(currentDraft());

  // Counts new and changed records together, because a value queued once as each would reach the
  // office twice.
  const queued = [...(await rowsOf(tables.POST as Table)), ...(await rowsOf(tables.PATCH as Table))];
  expect(queued.filter(({ entityType }) => entityType === 'FieldValues')).toHaveLength(1);
  expect(await rowsOf(tables.FieldValues as Table)).toMatchObject([{ itemID: "bob's", value: '5' }]);
});
