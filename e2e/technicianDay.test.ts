/*
 * Plays one working day of a technician in the app against a test server, then compares what the
 * server holds with what the day should have produced. The clock-in happens with a connection; a
 * work order and a job follow without one, with a restart in between, and the queued work goes up
 * once the connection is back. The steps build on each other, so their order matters, and values
 * typed on the way (2, 9000, 3) come back in the final checks. `records` holds the expected
 * requests, `gains` the rows added per table.
 */
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import { tenants } from '@/devserver/people';
import { unitID } from '@/devserver/sample/assets';
import { type App, appTest } from './appTest';
import { watchServer } from './serverHolds';
import { hasAllData, signIn } from './signIn';
import { postAboutAsset } from './steps/hub';
import { buyTape, lineItem, openJob, signTicket, turnToTicketSetup } from './steps/lineItems';
import { choose, givePicture, inFront, press, sign, typeCode, typeInto } from './steps/screen';
import { checkOutPart, giveEvidence, openFilterTask } from './steps/tasks';
import { aboutNoon, clockIn, clockOut } from './steps/time';

type Server = ReturnType<typeof watchServer>;

const MINUTE = 60_000;

/** Whatever the weekday, earlier hours are approved; and a colleague has done the work order's other task. */
function leaveOnlyToday(app: App, { company }: Server): void {
  // The last checks want the shift as SUBMITTED, so no review may approve it before the test ends.
  app.server.transfers.reviewAfter = Infinity;
  // A timer without an employee or without an end keeps its status.
  for (const { timerID, employeeID, end } of company.rows('timers'))
    if (employeeID && end) company.change('timers', timerID, { status: APPROVED });
  // The same work order is checked in `expectWorkOrderDone`. The sample data must contain it, or
  // the test stops here.
  const { workOrderID } = company.rows('workOrders').find(({ displayID }) => displayID === 5003)!;
  const other = company
    .rows('tasks')
    .find((task) => task.workOrderID === workOrderID && task.workOrderSequence === 2)!;
  // With this one done, completing the technician's own task completes the whole work order.
  company.change('tasks', other.taskID, { completedOn: new Date().toISOString() });
}

/** The brakes fail, and the office makes a task of that. */
async function inspectMachine(app: App): Promise<void> {
  await press(app, 'Floating Menu Button');
  await press(app, 'addform');
  await choose(app, 'New Form');
  for (const name of ['Workshop', "Driver's forms", 'Daily inspection'])
    await inFront(app, 'formsList').getByTestId(name).click();
  await app.byID('Lights-ButtonGroup').getByText('Pass').click();
  await app.byID('Brakes-ButtonGroup').getByText('Fail').click();
  // These words are looked for later in the description of the task that the server raises.
  await typeInto(app.byID('What is wrong with the brakes?-TextInput'), 'Soft pedal');
  await press(app, 'Pagination Next Button');
  await app.byID('Seat belt-ButtonGroup').getByText('Pass').click();
  await sign(app, 'Sign here');
  await press(app, 'submitbutton');
  // The next step begins with the floating menu, so the form must have left the screen first.
  await app.byID('submitbutton').waitFor({ state: 'detached' });
}

async function takePhoto(app: App): Promise<void> {
  await press(app, 'Floating Menu Button');
  await press(app, 'addphoto');
  // The press goes in as a callback, so `givePicture` chooses the moment at which it happens.
  await givePicture(app, 'filter', () => press(app, 'addPhoto'));
  // The name of the picture shows without a connection, so this doesn't wait for an upload.
  await inFront(app, /\.(png|jpe?g)$/).waitFor();
}

async function completeTask(app: App): Promise<void> {
  await typeInto(app.byID('Actual Duration'), '2');
  await press(app, 'Status Tab');
  await choose(app, 'Done');
  await press(app, 'Asset Scan Tab');
  await typeCode(app, `QR-${unitID(3)}`);
  // This reading has to end up as the `hours` of the asset.
  await giveEvidence(app, '9000');
  await checkOutPart(app);
}

/** Today's work with the excavator, the clamps that were taken for the job, and the tape. */
async function billJob(app: App): Promise<void> {
  await press(app, 'Floating Menu Button');
  await press(app, 'newticket');
  await lineItem(app, 'Excavator with operator').first().click();
  await press(app, 'partstab');
  await press(app, 'On-site purchase Card');
  await press(app, "Miller's hose clamp 3/4 Card");
  await press(app, 'CREATE TICKET');
  await app.byID('Edit Labor').waitFor();
  await typeInto(inFront(app, 'Hour'), '3');
  await turnToTicketSetup(app);
  await signTicket(app, 'Iñaki Etxeberria');
  await press(app, 'cancelbutton');
}

/** What each step of the day has to tell the server. */
const records = {
  clockIn: ['create-timer'],
  inspection: ['file', 'create-formsubmission'],
  photo: ['file', 'update-task'],
  duration: ['update-task'],
  scan: ['create-presenceAction'],
  checkOut: ['create-associatedproduct'],
  completion: ['update-asset', 'file', 'update-task', 'update-associatedproduct'],
  purchase: ['file', 'create-assignment'],
  ticket: ['file', 'update-assignment', 'create-serviceticket', 'update-associatedproduct'],
  post: ['create-message', 'create-reaction'],
  clockOut: ['update-timer'],
  submit: ['update-timer'],
};

/** The server adds the task that the inspection raises, and a message that the work order is done. Its author follows a post. */
const gains = {
  timers: 1,
  files: 5,
  formSubmissions: 1,
  formItems: 7,
  formTasks: 1,
  tasks: 1,
  presenceActions: 1,
  associatedProducts: 1,
  assignments: 1,
  serviceTickets: 1,
  messages: 2,
  messageTags: 2,
  reactions: 1,
};

function expectWorkOrderDone({ company, newRows }: Server): void {
  // The way to the task leads through the new form submission, so the check also fails if the
  // inspection was filed without its task.
  const task = company.find('tasks', newRows('formSubmissions')[0]!.taskID)!;
  expect(task).toMatchObject({
    completedOn: expect.any(String),
    actualTaskDurationMinutes: 2,
    fileIDs: [expect.any(String)],
    signatureFileID: expect.any(String),
  });
  // The task names its picture and its signature by ID. Both must be among the files that arrived,
  // or the task would point at something the server never got.
  const files = newRows('files').map(({ fileID }) => fileID);
  expect(files).toEqual(expect.arrayContaining([...(task.fileIDs as string[]), task.signatureFileID]));
  // The work order takes its time of completion from this task, as it was the last one open.
  expect(company.find('workOrders', task.workOrderID)).toMatchObject({
    displayID: 5003,
    completedOn: task.completedOn,
  });
  expect(Number(company.find('assets', task.assetID)!.hours)).toBe(9000);
  // For an array `toMatchObject` compares the length too, so exactly one new row is allowed here,
  // and likewise for the new tasks below.
  expect(newRows('associatedProducts')).toMatchObject([
    { associationID: task.taskID, taken: 2, consumed: 2 },
  ]);
  expect(newRows('tasks')).toMatchObject([
    { assetID: task.assetID, description: expect.stringContaining('Soft pedal') },
  ]);
}

function expectJobBilled({ company, newRows }: Server): void {
  const files = newRows('files').map(({ fileID }) => fileID);
  const [ticket] = newRows('serviceTickets');
  expect(ticket!.signaturePrintedName).toBe('Iñaki Etxeberria');
  expect(files).toContain(ticket!.signatureFileID);
  const billed = company
    .rows('assignments')
    .filter(({ serviceTicketID, completed }) => completed && serviceTicketID === ticket!.serviceTicketID);
  // Sorted as text, so the order of the rows doesn't matter: "3 at 12" comes before "3 at 240",
  // because 1 sorts before 2.
  expect(billed.map(({ quantity, rate }) => `${quantity} at ${rate}`).sort()).toEqual([
    '2 at 12.5',
    '3 at 12',
    '3 at 240',
  ]);
  // The purchase is the one assignment that the day adds. The other two billed lines existed
  // before and are updated.
  const [purchase] = newRows('assignments');
  expect(purchase!.fileIDs).toHaveLength(1);
  expect(files).toEqual(expect.arrayContaining(purchase!.fileIDs as string[]));
  // Parts for a job carry the job's ID, those for a work order the task's. All three that were
  // taken must be billed.
  expect(
    company.rows('associatedProducts').filter(({ associationID }) => associationID === ticket!.jobID),
  ).toMatchObject([{ taken: 3, billed: 3 }]);
}

appTest(
  "a technician's day",
  async (app) => {
    const server = watchServer(app, tenants.plant);
    leaveOnlyToday(app, server);

    // The day begins in the yard.
    await signIn(app, 'plant@sample.test');
    await hasAllData(app);
    await press(app, 'timetab');
    await clockIn(app, 'In the pit');
    // The clock-in has to arrive before the connection goes, as it is the one request counted
    // before the return to the yard.
    await app.until(() => server.newRows('timers').length > 0);

    // There is no signal in the pit. First a work order.
    await app.goOffline();
    await openFilterTask(app);
    await inspectMachine(app);
    await takePhoto(app);
    await completeTask(app);

    // The battery runs out, and ten minutes later the phone is on again.
    await app.kill();
    // Set while the app is closed, so that on its return 10 * 60,000 = 600,000 milliseconds have
    // passed which it did not see.
    await app.context.clock.setSystemTime(Date.now() + 10 * MINUTE);
    await app.killAndReopen();

    // Then a job, which the customer signs for, and a word to the colleagues.
    await openJob(app, '#12006');
    await press(app, 'Line Items Tab');
    await buyTape(app);
    await billJob(app);
    await press(app, 'toolstab');
    await press(app, 'Communication Hub');
    await postAboutAsset(app);
    await app.page.goBack();
    // Still the clock-in alone: the work done in the pit is waiting on the phone.
    expect(app.server.received).toHaveLength(1);

    // Back in the yard.
    await app.goOnline();
    // Without `\b` a count of 10 would pass as well; between its 1 and its 0 there is no word
    // boundary.
    await app.sees(/\b0 Pending Changes/);
    await press(app, 'timetab');
    // Ten to nineteen minutes: the time with the phone off counts, and the steps themselves may
    // take a few minutes more.
    await app.sees(/Running Timer: 00:1\d:/);
    await clockOut(app);
    await press(app, 'Save');
    await app.byID('Running Timers').waitFor({ state: 'detached' });
    await press(app, 'Submit');
    await app.sees(/^All timers of .+ have been submitted$/);
    await press(app, 'OK');

    await app.byID('Timer Card').filter({ hasText: 'In the pit' }).getByText('submitted').waitFor();

    // The keys of `records` serve the reader; here the lists are joined in the order of the day.
    // "file" occurs in five of them, which agrees with the five files in `gains`.
    await server.holds({ records: Object.values(records).flat(), newRows: gains });
    expectWorkOrderDone(server);
    expectJobBilled(server);
    const [shift] = server.newRows('timers');
    expect(shift).toMatchObject({ notes: 'In the pit', status: SUBMITTED });
    expect(Date.parse(String(shift!.end)) - Date.parse(String(shift!.start))).toBeGreaterThan(10 * MINUTE);
    // Two messages are new, but the server's own one is left out, which leaves the technician's
    // post.
    expect(server.newRows('messages').filter(({ isSystem }) => !isSystem)).toMatchObject([
      { messageText: expect.stringMatching(/^Check A .* today$/) },
    ]);
  },
  { timezoneId: aboutNoon },
  300_000,
);
