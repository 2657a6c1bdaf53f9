/*
 * Drives the maintenance screens as a user would and compares the outcome with the messages and
 * rows of the test server. One test completes a task offline, across two kills of the app, and
 * counts what is sent once the connection is back. Another slips a colleague's check-out into the
 * server's data while the task is open, and the last takes a work order from its making to
 * completion in bulk. The checks go from a received message, by its entityID, to the row it left
 * behind.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { tenants } from '@/devserver/people';
import { unitID } from '@/devserver/sample/assets';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { hold } from './steps/gestures';
import { choose, inFront, typeCode, typeInto, typeOver } from './steps/screen';
import { checkOutPart, giveEvidence, openFilterTask, workOrder } from './steps/tasks';

/**
 * Filters anew at each call, so it can be asked repeatedly inside app.until. Uploaded files carry
 * no type and are not found this way.
 */
const receivedOf = (app: App, type: string) => app.server.received.filter((message) => message.type === type);

appTest(
  'a task is completed without a signal, with all evidence, and the server gets each record once',
  async (app) => {
    await signIn(app, 'plant@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await openFilterTask(app);

    // What is typed last counts, though its field is never left.
    await app.byID('Status Tab').click();
    await choose(app, "Somebody's on it");
    await app.byID('Status Tab').getByText("Somebody's on it").waitFor();
    expect(await flawsOf(app)).toEqual([]);
    await typeInto(app.byID('Actual Duration'), '2');
    await app.page.goBack();
    await app.byID('Replace air filter-taskcell').click();
    await app.until(async () => (await app.byID('Actual Duration').inputValue()) === '2');

    await app.killAndReopen();
    await openFilterTask(app);
    // Finding this status here shows that it outlived the kill; the click then opens the choice
    // again.
    await app.byID('Status Tab').getByText("Somebody's on it").click();
    await choose(app, 'Done');
    await app.sees('Complete Tasks');
    await typeInto(app.byID('Hours'), '.');
    await inFront(app, 'Complete').click();
    await app.sees('Required Fields are missing');
    await app.byID('OK').click();

    await app.byID('Asset Scan Tab').click();
    // The code of another machine must be refused. The scanner stays open behind the message, so
    // the right code can follow without pressing the tab again.
    await typeCode(app, `QR-${unitID(4)}`);
    await app.sees('Scanned code is not linked to selected Asset');
    await inFront(app, 'Close').click();
    await typeCode(app, `QR-${unitID(3)}`);
    await giveEvidence(app, '09000.50');
    await checkOutPart(app);
    await workOrder(app, '#5003').waitFor();

    await app.killAndReopen();
    await app.byID('maintenancetab').waitFor();
    // Even after the second kill nothing may have been sent, so all eight messages below come from
    // what the app had stored.
    expect(app.server.received).toEqual([]);
    await app.goOnline();
    await app.until(
      () =>
        receivedOf(app, 'update-associatedproduct').length > 0 && receivedOf(app, 'update-task').length >= 3,
    );
    const { received } = app.server;
    // Reads the length of the same array again and again, which works because the server adds to
    // it in place.
    await app.until(() => received.length >= 8);
    // Sorted, so the order of arrival plays no part, but the number does: a repeated message would
    // make the list longer and fail.
    expect(received.map(({ type }) => type ?? 'file').sort()).toEqual([
      'create-associatedproduct',
      'create-presenceAction',
      'file',
      'update-asset',
      'update-associatedproduct',
      ...['update-task', 'update-task', 'update-task'],
    ]);
    const company = app.server.company(received[0]!.shardID);
    // The first message of a type names the row; the row itself shows the state after everything
    // received so far.
    const stored = (list: Parameters<typeof company.find>[0], type: string) =>
      company.find(list, receivedOf(app, type)[0]!.entityID);
    expect(stored('tasks', 'update-task')).toMatchObject({
      completedOn: expect.any(String),
      signatureFileID: received.find(({ kind }) => kind === 'file')!.entityID,
    });
    // Typed as 09000.50: the zeros at either end must not change the value, and Number accepts it
    // stored as text or as a number.
    expect(Number(stored('assets', 'update-asset')!.hours)).toBe(9000.5);
    // Looked up by the ID from its creation, so the later update must have reached this same row
    // rather than a second one.
    expect(stored('associatedProducts', 'create-associatedproduct')).toMatchObject({ taken: 2, consumed: 2 });
  },
  {},
  180_000,
);

appTest('parts that a colleague has handed out meanwhile are not demanded again', async (app) => {
  await signIn(app, 'plant@sample.test');
  await hasAllData(app);
  await openFilterTask(app);
  await typeInto(app.byID('Actual Duration'), '2');
  await app.byID('Status Tab').click();
  await choose(app, 'Done');
  await app.byID('Asset Scan Tab').click();
  await typeCode(app, `QR-${unitID(3)}`);

  const company = app.server.company(tenants.plant);
  const order = company.rows('workOrders').find(({ displayID }) => String(displayID) === '5003')!;
  const { taskID } = company
    .rows('tasks')
    .find((task) => task.workOrderID === order.workOrderID && task.description === 'Replace air filter')!;
  const { productID } = company.rows('productUsage').find((plan) => plan.taskID === taskID)!;
  const { stockroomPartID } = company.rows('stockroomParts').find(({ partID }) => partID === productID)!;
  // Two are taken and none is used up or returned, which covers the two that the task needs.
  const counts = { taken: 2, checkedIn: 0, consumed: 0, billed: 0 };
  const checkOut = { associationID: taskID, type: EntityTypeID.TASKS, productID, stockroomPartID, ...counts };
  // Goes straight into the server's rows, past the app, while the task is open on the screen.
  company.put('associatedProducts', { associatedProductID: 'theirs', ...checkOut, deleted: false });

  await giveEvidence(app, '9000');
  // checkOutPart is left out on purpose: if the app still asked for the parts, the task's screen
  // would stay and this wait would fail.
  await app.byID('Actual Duration').first().waitFor({ state: 'detached' });
  await app.until(() => receivedOf(app, 'update-associatedproduct').length > 0);
  // The colleague's own row is used up, from 0 to 2, and taken stays at 2; a second check-out
  // would not show here as consumed.
  expect(company.find('associatedProducts', 'theirs')).toMatchObject({ taken: 2, consumed: 2 });
});

appTest(
  'a work order is made, given tasks, edited and completed in bulk',
  async (app) => {
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    await app.byID('maintenancetab').click();
    await app.byID('ADD WORK ORDER').click();
    await app.byID('Name').waitFor();
    await app.byID('Save').click();
    await app.sees('Name is required.');
    await app.byID('OK').click();
    await typeInto(app.byID('Name'), 'Pump "B"');
    expect(await flawsOf(app)).toEqual([]);
    await app.byID('Save').click();

    for (const description of ['Drain it', 'Fill it']) {
      await inFront(app, 'Floating Menu Button').click();
      await app.byID('addtask').click();
      await typeInto(app.byID('Description'), description);
      await inFront(app, 'Add').click();
      // The new task must be in the list before the next round, which starts from the menu button
      // of that same screen.
      await app.byID(`${description}-taskcell`).waitFor();
    }
    await inFront(app, 'Floating Menu Button').click();
    await app.byID('editworkorder').click();
    // typeInto would add to the old name; this replaces it.
    await typeOver(app.byID('Name'), 'Pump "C"');
    await app.byID('Priority Tab').click();
    await choose(app, '2');
    await app.byID('Priority Tab').getByText('2').waitFor();
    await app.byID('Save').click();
    await app.sees('Pump "C"');

    await app.page.goBack();
    await app.byID('All Open').click();
    await typeInto(inFront(app, 'searchbar'), 'Pump "');
    // The search draws its finds anew, which would end a long press.
    await app.until(async () => (await workOrder(app, '').count()) === 1);
    await hold(workOrder(app, 'Pump "C"'));
    await app.byID('select').click();
    await app.byID('COMPLETE').click();
    // One field for each of the two tasks; the different values go to the first and the last.
    await typeInto(app.byID('Actual Duration').first(), '1');
    await typeInto(app.byID('Actual Duration').last(), '2');
    await inFront(app, 'Complete').click();
    await workOrder(app, 'Pump "C"').waitFor({ state: 'detached' });

    await app.until(() => receivedOf(app, 'update-task').length === 2);
    const [made] = receivedOf(app, 'create-workorder');
    const company = app.server.company(made!.shardID);
    // Six in all: the work order made and edited, two tasks made and the same two completed.
    expect(app.server.received).toHaveLength(6);
    // The priority was picked as the text "2" and has to be stored as a number.
    expect(company.find('workOrders', made!.entityID)).toMatchObject({ name: 'Pump "C"', priority: 2 });
    for (const { entityID } of receivedOf(app, 'create-task')) {
      expect(company.find('tasks', entityID)).toMatchObject({
        workOrderID: made!.entityID,
        completedOn: expect.any(String),
      });
    }
  },
  {},
  180_000,
);
