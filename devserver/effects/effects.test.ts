/** @jest-environment node */
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { ListName } from '@/devserver/catalogue';
import type { Row } from '@/devserver/Company';
import { startServer, type DevServer } from '@/devserver/startServer';
import { TestClient } from '@/testing/serverClient';

let server: DevServer;
let client: TestClient;
let userID: string;
/**
 * Counts on through all tests and isn't reset with the server, so each record gets its own `id`
 * and `entityID`: "record 1", "record 2" and so on.
 */
let sent = 0;

// Each test gets its own server and a fresh sign-in, so rows that one test has put there, such as
// the asset group "other", don't reach the next. `rows` needs the `userID` from here.
beforeEach(async () => {
  server = await startServer();
  client = new TestClient(server);
  userID = (await client.signIn('tech@sample.test')).userID!;
});
afterEach(() => server.close());

/**
 * Reads the company's rows straight from the running server, without a request. Columns are
 * compared with `===`: `undefined` in `where` finds rows without that column, while an array or
 * object in `where` wouldn't match an equal one.
 */
const rows = (list: ListName, where: Row = {}) =>
  server
    .company('1001')
    .rows(list, userID)
    .filter((row) => Object.entries(where).every(([column, value]) => row[column] === value));

/**
 * Posts one record and gives back the server's message or, if there is none, the state of the
 * record. A refusal is thus a return value and not an exception: a test that ignores it notices
 * only that the rows are not as expected.
 */
async function send(record: Row): Promise<unknown> {
  const records = [
    { id: `record ${(sent += 1)}`, modDate: '1', entityType: '', entityID: `${sent}`, ...record },
  ];
  const { results } = await client.json<{ results: Row[] }>('POST', 'MobileAsync/Data/', { records });
  return results[0]!.message ?? results[0]!.state;
}

const create = (body: Row) => send({ kind: 'create', body });
/**
 * `patchEntityKey` is the name of the list and `id` the key of the row in it. Only the columns in
 * `changes` are sent, so the effects see the rest of the row as it was stored.
 */
const change = (patchEntityKey: string, id: unknown, changes: Row) =>
  send({ kind: 'change', body: { patchEntityKey, patch: { id, type: 'update', changes } } });

test('a planned line becomes line items for its weekdays, and they follow it', async () => {
  // The plan ends at 12:00 UTC, which is 06:00 in Edmonton once the clocks have changed. The night
  // that begins on Tuesday just fits, and the one of Wednesday would start after the end.
  const plan = {
    assignmentCollectionID: 'plan',
    jobID: rows('jobs')[0]!.jobID,
    employeeID: rows('employees')[0]!.employeeID,
    startDate: '2026-03-06T08:00:00+00:00',
    endDate: '2026-03-11T12:00:00+00:00',
    startTime: '22:00:00',
    endTime: '06:00:00',
    startTimeZoneIANA: 'America/Edmonton',
    ...{ monday: true, tuesday: true, wednesday: true, thursday: true, friday: true },
    ...{ saturday: false, sunday: false, includeInProductionSchedule: true },
    ...{ createTimersAutomatically: true, shouldCreateAssignments: true, cancelled: false },
  };
  await create({ type: 'create-assignmentcollection', assignmentCollections: [plan] });
  // Looks the items up anew at each call and leaves out cancelled ones. Sorting the starts as text
  // is enough, though their offsets differ, because each item starts on another date.
  const items = () =>
    rows('assignments', { assignmentCollectionID: 'plan', cancelled: false }).sort((one, other) =>
      String(one.start).localeCompare(String(other.start)),
    );
  // Friday, Monday and Tuesday nights, of which the last ends the plan; the clocks changed on the Sunday between.
  expect(items().map(({ start, end }) => [start, end])).toEqual([
    ['2026-03-06T22:00:00-07:00', '2026-03-07T06:00:00-07:00'],
    ['2026-03-09T22:00:00-06:00', '2026-03-10T06:00:00-06:00'],
    ['2026-03-10T22:00:00-06:00', '2026-03-11T06:00:00-06:00'],
  ]);
  // Exactly one: the plan has made a timer for the first night, and made it once.
  expect(rows('timers', { plannedStart: '2026-03-06T22:00:00-07:00' })).toHaveLength(1);

  const [first] = items();
  // A completed item is no longer open, so the plan neither gives it the new rate nor cancels it,
  // although its day now lies before the start. Monday's open item is cancelled and drops out of
  // `items`; Tuesday's takes the rate of 99.
  await change('assignments', first!.assignmentID, { completed: true });
  await change('assignmentCollections', 'plan', { startDate: '2026-03-10T08:00:00+00:00', rate: 99 });
  expect(items().map(({ rate, completed }) => [rate, completed])).toEqual([
    [0, true],
    [99, false],
  ]);
  // Tuesday's item goes with the plan; the completed one of Friday is the one that remains.
  await change('assignmentCollections', 'plan', { cancelled: true });
  expect(items()).toHaveLength(1);
});

test('no plan takes hours that were entered or handed in, and late ones bring their line item back', async () => {
  const plan = {
    ...{ assignmentCollectionID: 'crew', jobID: rows('jobs')[0]!.jobID, startTimeZoneIANA: 'UTC' },
    ...{ employeeID: rows('employees')[0]!.employeeID, startTime: '08:00:00', endTime: '12:00:00' },
    ...{ startDate: '2026-03-02T08:00:00+00:00', endDate: '2026-03-05T12:00:00+00:00' },
    ...{ includeInProductionSchedule: true, createTimersAutomatically: true, shouldCreateAssignments: true },
  };
  await create({ type: 'create-assignmentcollection', assignmentCollections: [plan] });
  // Taken once, while all is as planned. The pairs of line item and timer are then followed by
  // their IDs, even when the items are cancelled or the timers deleted.
  const days = rows('assignments', { assignmentCollectionID: 'crew' }).map(({ start, assignmentID }) => ({
    ...{ start, assignmentID },
    timerID: rows('timerAssociations', { entityID: assignmentID })[0]!.timerID,
  }));
  // The third day has no name here, since nobody enters hours for it; it is used as `days[2]`
  // further down.
  const [entered, submitted, , late] = days.map(({ timerID }) => timerID);
  // Three digits for each day: line item cancelled, timer deleted, status of the timer. "001" is a
  // day that stands and whose hours were handed in; "110" is one that the plan has dropped along
  // with its timer.
  const state = () =>
    days.map(({ assignmentID, timerID }) => {
      const [item] = rows('assignments', { assignmentID });
      const [timer] = rows('timers', { timerID });
      return [item!.cancelled, timer!.deleted, timer!.status].map(Number).join('');
    });
  // There are two ways to make hours one's own: a start, here two hours before the planned one, or
  // a status without any start, for hours handed in just as planned.
  await change('timers', entered, { start: '2026-03-02T06:00:00+00:00', end: '2026-03-02T11:00:00+00:00' });
  await change('timers', submitted, { status: 1 });

  // All four items take the new rate, but the two with hours keep their employee, so two of the
  // rows with rate 99 still belong to the first one.
  await change('assignmentCollections', 'crew', { rate: 99, employeeID: rows('employees')[1]!.employeeID });
  expect(state()).toEqual(['000', '001', '000', '000']);
  const people = rows('assignments', { assignmentCollectionID: 'crew', rate: 99 });
  expect(people.filter(({ employeeID }) => employeeID === plan.employeeID)).toHaveLength(2);

  // All four days now lie before the plan. The two without hours are cancelled and their timers
  // deleted; the two with hours stay.
  await change('assignmentCollections', 'crew', { startDate: '2026-03-09T08:00:00+00:00', endDate: null });
  expect(state()).toEqual(['000', '001', '110', '110']);
  // The start that arrives for the fourth day brings back both its timer and its line item, even
  // though the plan as a whole is cancelled by now.
  await change('assignmentCollections', 'crew', { cancelled: true });
  await change('timers', late, { start: '2026-03-05T08:00:00+00:00' });
  expect(state()).toEqual(['000', '001', '110', '000']);
  // What is deleted on purpose stays so, whatever is noted there later.
  await change('timers', late, { deleted: true });
  // This timer already had a start before the note, so it doesn't count as newly entered and stays
  // deleted. Its line item stays too, hence "010".
  await change('timers', late, { notes: 'Late' });
  expect(state()).toEqual(['000', '001', '110', '010']);

  // The third day comes back through its line item: it arrives uncancelled with a ticket, and its
  // planned timer is restored although nobody has entered hours on it.
  const [dropped] = rows('assignments', { assignmentID: days[2]!.assignmentID });
  await create({
    ...{ type: 'create-serviceticket', serviceTickets: [{ serviceTicketID: 'signed' }] },
    assignments: [{ ...dropped, cancelled: false, serviceTicketID: 'signed' }],
  });
  expect(state()[2]).toBe('000');
  // Puts the third day back to "110", so that the link below has something to restore.
  await change('assignments', dropped!.assignmentID, { cancelled: true });
  await change('timers', days[2]!.timerID, { deleted: true });

  // Links the hours of the first day to the third day's item. The item returns because it now has
  // entered hours; its own planned timer stays deleted, which gives "010".
  const link = { timerAssociationID: 'link', timerID: entered, entityID: days[2]!.assignmentID };
  const timerAssociations = [{ ...link, entityTypeID: EntityTypeID.ASSIGNMENTS }];
  await create({ type: 'create-timerassociation', timerAssociations });
  expect(state()[2]).toBe('010');
});

test('another price leaves what people have noted, deleted or cancelled', async () => {
  const plan = {
    ...{ assignmentCollectionID: 'noted', jobID: rows('jobs')[0]!.jobID, startTimeZoneIANA: 'UTC' },
    ...{ employeeID: rows('employees')[0]!.employeeID, startTime: '08:00:00', endTime: '12:00:00' },
    ...{ startDate: '2026-03-02T08:00:00+00:00', endDate: '2026-03-04T12:00:00+00:00' },
    ...{ includeInProductionSchedule: true, createTimersAutomatically: true, shouldCreateAssignments: true },
  };
  await create({ type: 'create-assignmentcollection', assignmentCollections: [plan] });
  const items = () => rows('assignments', { assignmentCollectionID: 'noted' });
  const ids = items().map(({ assignmentID }) => assignmentID);
  // Keeps the order of `ids` and reads the timers afresh, so that a position means the same day
  // throughout the test.
  const timers = () =>
    ids.map(
      (entityID) => rows('timers', { timerID: rows('timerAssociations', { entityID })[0]!.timerID })[0]!,
    );
  // One trace of people on each day: a note, a deleted timer and a cancelled line item.
  await change('timers', timers()[0]!.timerID, { notes: 'Bring the ladder' });
  await change('timers', timers()[1]!.timerID, { deleted: true });
  await change('assignments', ids[2], { cancelled: true });

  // Only the rate differs between the old plan and the new one, so nothing else is written over.
  // The empty object in the next line matches whatever the third timer holds; that day is checked
  // by its line item instead.
  await change('assignmentCollections', 'noted', { rate: 99 });
  expect(timers()).toMatchObject([{ notes: 'Bring the ladder' }, { deleted: true }, {}]);
  expect(rows('assignments', { assignmentID: ids[2] })).toMatchObject([{ cancelled: true }]);

  // Somebody else is planned anew, and what the plan itself has dropped comes back with it.
  await change('assignmentCollections', 'noted', { employeeID: rows('employees')[1]!.employeeID });
  expect(timers()).toMatchObject([{ deleted: false }, { deleted: false }, {}]);
  // The note was meant for the first employee and doesn't pass to the second: a timer for somebody
  // else is built without the old one's columns.
  expect(timers()[0]).toMatchObject({ notes: null });
  // Cancelling deletes the timers of the first two days; taking it back must restore them under
  // the same IDs.
  await change('assignmentCollections', 'noted', { cancelled: true });
  await change('assignmentCollections', 'noted', { cancelled: false });
  expect(timers().map(({ deleted }) => deleted)).toEqual([false, false, false]);
});

test('a job that only the server has comes down, with what belongs to it, once it is asked for', async () => {
  const query = `date=${encodeURIComponent(new Date().toISOString())}`;
  const header = { modelObjects: 'jobsDispatch' };
  const online = JSON.parse(
    (await client.send('GET', `Mobile/OnlineData?${query}`, undefined, header)).body.toString(),
  );
  // The online answer also has jobs that the user's own rows lack. One of those is needed here,
  // since a job that is already there would prove nothing.
  const known = new Set(rows('jobs').map((job) => job.jobID));
  const { jobID } = online.jobs.find((job: Row) => !known.has(job.jobID));

  const forced = { forcedObjectID: 'forced', objectID: jobID, entityTypeID: '1580', userID };
  await create({ type: 'create-forcedobject', forcedObjects: [forced] });
  expect(rows('jobs', { jobID })).toHaveLength(1);
  expect(rows('assignments', { jobID }).length).toBeGreaterThan(0);
});

test('stock follows what is taken, used and brought back', async () => {
  const part = rows('stockroomParts')[4]!;
  // Gives the change in quantity and in reserved parts since the start of the test, so the figures
  // don't depend on the sample data.
  const stock = () => {
    const { quantity, reserved } = rows('stockroomParts', { stockroomPartID: part.stockroomPartID })[0]!;
    return [Number(quantity) - Number(part.quantity), Number(reserved) - Number(part.reserved)];
  };
  // Five taken are only reserved. Using three lowers the quantity by 3 and leaves 5 - 3 = 2
  // reserved; bringing back two frees these, and the quantity stays at -3.
  const taken = { associatedProductID: 'taken', stockroomPartID: part.stockroomPartID, taken: 5 };
  await create({ type: 'create-associatedproduct', associatedProducts: [taken] });
  expect(stock()).toEqual([0, 5]);
  await change('associatedProducts', 'taken', { consumed: 3 });
  expect(stock()).toEqual([-3, 2]);
  await change('associatedProducts', 'taken', { checkedIn: 2 });
  expect(stock()).toEqual([-3, 0]);

  const other = rows('stockroomParts')[0]!;
  const moved = { ...taken, associatedProductID: 'moved', stockroomPartID: other.stockroomPartID };
  await create({ type: 'create-associatedproduct', associatedProducts: [moved] });
  // The five reserved parts move with the row: the new place gains them, and the old one must be
  // back at its first figure.
  await change('associatedProducts', 'moved', { stockroomPartID: part.stockroomPartID });
  expect(stock()).toEqual([-3, 5]);
  const [left] = rows('stockroomParts', { stockroomPartID: other.stockroomPartID });
  expect(left!.reserved).toBe(other.reserved);
});

test('an asset is changed by the form in which it was looked over, and belongs to the groups that it names', async () => {
  const [asset] = rows('assets');
  const { assetID } = asset!;
  const groups = () => rows('assetGroupAssets', { assetID }).map(({ assetGroupID }) => assetGroupID);
  // Sends the same form with a copy of the asset inside and returns the asset as stored
  // afterwards. Without `changes` the whole copy counts; with it, only the columns named there.
  const review = async (isSubmitted: boolean, changes?: string[]) => {
    const fieldValue = { fieldValueID: 'value', itemID: assetID, value: '7', edited: true };
    // The copy holds 0 for a flag and JSON text for a list. The asset must end up with `false` and
    // a real array, and keep columns that the copy lacks, such as `unitID`.
    const profile = {
      assetID,
      deleted: 0,
      notes: 'Seen',
      assetGroupIDs: '["other"]',
      assetGroup: { name: 'Other' },
    };
    const entityAsJson = JSON.stringify({ ...profile, customFields: [{ fieldValue }] });
    const formItem = {
      formItemID: 'item',
      formItemRelatedEntityValues: [{ entityID: assetID, entityAsJson, changes }],
    };
    const formSubmissions = [{ formSubmissionID: 'form', isSubmitted }];
    expect(await create({ type: 'create-formsubmission', formSubmissions, formItems: [formItem] })).toBe(
      'taken',
    );
    return rows('assets', { assetID })[0]!;
  };
  // A form that isn't submitted yet leaves the asset as it was.
  expect(await review(false)).toEqual(asset);
  const { unitID } = asset!;
  expect(await review(true)).toMatchObject({
    unitID,
    notes: 'Seen',
    assetGroupIDs: ['other'],
    deleted: false,
  });
  expect(rows('fieldValues', { fieldValueID: 'value' })).toHaveLength(1);
  expect(groups()).toEqual(['other']);
  // With no group left, one row remains whose group is null, rather than no row at all.
  await change('assets', assetID, { assetGroupIDs: [], notes: 'Later' });
  expect(groups()).toEqual([null]);
  // The copy still says "Seen", but only the groups are named as changed, so the later note
  // survives.
  expect(await review(true, ['assetGroupIDs'])).toMatchObject({ notes: 'Later', assetGroupIDs: ['other'] });
});

test('new things get the numbers that people know them by, and the last finished task completes a work order', async () => {
  await create({ type: 'create-workorder', workOrders: [{ workOrderID: 'new', name: 'New', displayID: 0 }] });
  const [workOrder] = rows('workOrders', { workOrderID: 'new' });
  // The 0 that was sent counts as no number. The new one is the highest stored number plus one:
  // 5047 + 1.
  expect(workOrder!.displayID).toBe(5048);

  const task = (taskID: string) => ({
    taskID,
    workOrderID: 'new',
    taskExternalMessagingID: 0,
    completedOn: null,
  });
  await create({ type: 'create-task', tasks: [task('one'), task('two')] });
  const completedOn = '2026-01-02T03:04:05+00:00';
  await change('tasks', 'one', { completedOn });
  // One of two tasks is done, so the work order stays open; it then takes over the time of the
  // last one.
  expect(rows('workOrders', { workOrderID: 'new' })[0]!.completedOn).toBeUndefined();
  await change('tasks', 'two', { completedOn });
  expect(rows('workOrders', { workOrderID: 'new' })[0]!.completedOn).toBe(completedOn);
  // The events carry the number that the server gave, not the 0 from the device.
  const events = rows('messageTags', { entityID: 'new', tagValue: 'WO 5048' });
  expect(events).toHaveLength(3);
});

test('a submitted form raises one task for the answer that asks for work', async () => {
  const [template] = rows('formTemplates');
  const body = (formSubmissionID: string, isSubmitted: boolean) => ({
    type: 'create-formsubmission',
    formSubmissions: [
      { formSubmissionID, formTemplateID: template!.formTemplateID, name: 'Form', isSubmitted },
    ],
    formItems: [
      { formItemID: 'item', formSubmissionID, value: 'Fail', taskDesc: 'Fix it', shouldSendWorkOrder: true },
    ],
  });
  // The unsubmitted form raises nothing, and the second submission of the same item adds no second
  // task.
  await create(body('form', false));
  expect(rows('formTasks', { formID: 'form' })).toHaveLength(0);
  await create(body('form', true));
  await create(body('form', true));
  const [raised, ...others] = rows('formTasks', { formID: 'form' });
  expect(others).toEqual([]);
  expect(rows('tasks', { taskID: raised!.taskID })[0]).toMatchObject({
    description: 'Fix it',
    taskSource: 'Form',
  });
});

test('the office approves or rejects submitted time, and approved time is closed', async () => {
  server.transfers.reviewAfter = 0;
  // `plannedStart: undefined` picks timers that don't come from a plan. Both are handed in with
  // status 1, and the note decides between 2, approved, and 3, rejected.
  const [one, other] = rows('timers', { status: 0, plannedStart: undefined });
  await change('timers', one!.timerID, { status: 1 });
  await change('timers', other!.timerID, { status: 1, notes: 'Please reject' });
  await client.send('GET', 'Mobile/Data/timers');
  const statusOf = (timer: Row) => rows('timers', { timerID: timer.timerID })[0]!.status;
  expect([statusOf(one!), statusOf(other!)]).toEqual([2, 3]);
  // The refusal comes back as the message of the record, which is why `send` prefers it to the
  // state.
  expect(await change('timers', one!.timerID, { notes: 'Late' })).toMatch(/approved/);
});
