/*
 * Checks stock movements and part requests against both the screen and the server's rows. The
 * first test scans codes offline, checks a part out from two locations and one piece back in, then
 * goes online and compares the stored rows. The second lets the office approve a request while its
 * edit form is open, and saves the edit afterwards. Both start from open, which signs in and lands
 * on the inventory tab.
 */
import { MenuSettingIDs } from '@/app/constants/tabs';
import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { openTab } from './steps/tabs';
import { requestForJob } from './steps/requests';
import { inFront, press, typeCode, typeInto } from './steps/screen';

const open = (app: App) => openTab(app, 'tech@sample.test', MenuSettingIDs.Inventory, 'inventory18');
const sent = (app: App, type: string) => app.server.received.filter((message) => message.type === type);

async function scan(app: App, code: string) {
  await press(app, 'qrcode-scan');
  await typeCode(app, code);
}

/**
 * The first work order leads on to a picker for its tasks. Check-out and check-in both come
 * through here, so they land on the same task and the parts taken are there to be returned.
 */
async function chooseFirstTask(app: App) {
  await press(app, 'workorder');
  await app.byID('workOrderPicker').getByRole('button').first().click();
  await app.byID('taskPicker').getByRole('button').first().click();
}

appTest(
  'a scanned part is checked out from two places without a signal, and some of it back in',
  async (app) => {
    await open(app);
    await app.goOffline();
    await scan(app, 'QR-COMPONENT');
    await app.sees('This QR Code is associated with a non inventory item');
    await app.page.getByRole('button', { name: 'OK' }).click();

    await scan(app, 'QR-BRG-6204');
    // Number makes the shown text comparable; text that isn't a plain number becomes NaN, which
    // equals nothing, so a wait on it goes on.
    const stock = async (figure: string) => Number(await app.byID(`${figure} QTY`).innerText());
    // Taken before the check-out, so the test depends on differences and not on the seeded
    // amounts.
    const [available, reserved] = [await stock('AVAILABLE'), await stock('RESERVED')];
    await press(app, 'Check Out');
    await chooseFirstTask(app);
    await typeInto(app.byID('Quantity'), '4');
    await press(app, 'Location Tab');
    await press(app, 'Main stockroom');
    await press(app, 'Add Location');
    await typeInto(app.byID('Quantity').nth(1), '1.5');
    await press(app, 'Location Tab');
    // The second row picks the location of the first and must be refused. With the truck chosen
    // instead, the total is 4 + 1.5 = 5.5.
    await press(app, 'Main stockroom');
    await app.sees('Unable to add duplicate location');
    await app.page.getByRole('button', { name: 'OK' }).click();
    await press(app, 'Location Tab');
    await press(app, "Truck 4's shelves");
    await app.sees('5.5 Each');
    expect(await flawsOf(app)).toEqual([]);
    await press(app, 'Submit');

    await scan(app, 'QR-BRG-6204');
    // Still offline: the 5.5 move from available to reserved on the device's own data.
    await app.until(async () => (await stock('AVAILABLE')) === available - 5.5);
    await app.until(async () => (await stock('RESERVED')) === reserved + 5.5);
    await press(app, 'Check In');
    await chooseFirstTask(app);
    // Each div around the card matches as well. Outer elements come first in document order, so
    // last() gives the innermost div that holds both the count and the plus button. "0 of 4" tells
    // this location from the one with 1.5.
    const card = app.page
      .locator('div', { has: app.page.getByText('0 of 4') })
      .filter({ has: app.byID('Checking In') });
    await card.last().getByTestId('Checking In plus').click();
    await app.sees('1 of 4');
    await press(app, 'Submit');
    await inFront(app, 'Find a Part').waitFor();

    expect(app.server.received).toEqual([]);
    await app.goOnline();
    const company = app.server.company('1001');
    // The check-in is a change to a row that the check-out created, so its arrival is the sign
    // that both are in.
    await app.until(() => sent(app, 'update-associatedproduct').length === 1);
    const taken = sent(app, 'create-associatedproduct');
    expect(taken.map(({ entityID }) => company.find('associatedProducts', entityID))).toMatchObject([
      { taken: 4, checkedIn: 1 },
      { taken: 1.5, checkedIn: 0 },
    ]);
  },
);

appTest('a request that the office approves while it is edited stays approved', async (app) => {
  await open(app);
  await requestForJob(app, { part: 'Bearing 6204-2RS', quantity: '7', comment: 'The "big" one,\nplease' });
  await app.until(() => app.server.received.length === 2);
  expect(app.server.received.map(({ type }) => type)).toEqual([
    'create-purchaseorderrequest',
    'create-purchaseorderrequestcomment',
  ]);

  await press(app, 'Bearing 6204-2RS - Request Card');
  await app.sees('The "big" one,');
  await typeInto(app.byID('Requested Qty'), '9');
  const company = app.server.company('1001');
  const { entityID } = app.server.received[0]!;
  // The form for this request is open with 9 typed but not saved when the status changes.
  company.change('purchaseOrderRequests', entityID, { purchaseOrderRequestStatus: 30 });
  // Coming back online fetches the news.
  await app.goOffline();
  await app.goOnline();
  // The card lies behind the open form, so being in the page is enough; waiting for it to be
  // visible could fail.
  await app.byID('Bearing 6204-2RS - Request Card').getByText('Approved').waitFor({ state: 'attached' });

  await press(app, 'Save');
  await app.until(() => sent(app, 'update-purchaseorderrequest').length === 1);
  // Both edits must survive: the quantity from the device, and the status that the office set
  // meanwhile.
  expect(company.find('purchaseOrderRequests', entityID)).toMatchObject({
    quantity: 9,
    purchaseOrderRequestStatus: 30,
  });
  await app.byID('Bearing 6204-2RS - Request Card').getByText('9 Each').waitFor();
});
