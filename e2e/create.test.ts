/*
 * Creates things from where they are needed: links for unknown codes and tags, an asset with its
 * make and client, a signature, and a reading from a beacon. The scenarios feed codes, tags or
 * beacon signals into the app, work through the screens, and then look at the server's rows or at
 * the answer in the form. Those about a form begin in the same signed-in state, and several share
 * the sample form that has the different kinds of question.
 */
import { MenuSettingIDs } from '@/app/constants/tabs';
import { type App, appTest } from './appTest';
import { openForms, openTab } from './steps/tabs';
import { beginAsset } from './steps/assets';
import { drag } from './steps/gestures';
import { choose, inFront, typeCode, typeInto } from './steps/screen';

/**
 * Narrowed to what is visible, so that a copy on a hidden screen is not taken for the open
 * scanner.
 */
const typedCode = (app: App) => app.byID('Type the code instead').filter({ visible: true });
const receivedTypes = (app: App) => app.server.received.map(({ type }) => type);

async function openSampleForm(app: App) {
  await openForms(app, 'lead@sample.test');
  await app.byID('Workshop').click();
  await app.byID('Every kind of question').click();
}

appTest('new codes are linked to a part and to an asset, and the next scan finds the asset', async (app) => {
  await openTab(app, 'lead@sample.test', MenuSettingIDs.Scanner, 'scannertab');
  const [asset] = app.server.company('1001').rows('assets');
  await typeCode(app, 'NEW-PART');
  await choose(app, 'Link to Inventory');
  await app.byID('productList').getByRole('button').first().click();
  await inFront(app, 'Link to Inventory').click();

  await typeCode(app, 'NEW-ASSET');
  await choose(app, 'Link to Asset');
  await typeInto(app.page.getByPlaceholder('Search').filter({ visible: true }), String(asset!.unitID));
  // The dash is part of the search, so that a unit ID is matched as a whole at its end: "EX-10 - "
  // does not fit "EX-101 - ".
  await app
    .byID('equipmentList')
    .getByText(`${String(asset!.unitID)} - `)
    .first()
    .click();
  await inFront(app, 'Link to Asset').click();
  // All three changes must be in before the next scan, so that the presence counted below is not
  // mixed up with work still on its way.
  await app.until(() => app.server.received.length === 3);
  expect(app.server.company('1001').rows('identifiers')).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ code: 'NEW-PART', entityTypeID: 1870 }),
      expect.objectContaining({ code: 'NEW-ASSET', entityID: asset!.assetID }),
    ]),
  );

  // Only the code of an asset that is found records that somebody was there.
  await typeCode(app, 'new-asset');
  // The code is typed in lower case although it was linked as NEW-ASSET, so finding the asset also
  // shows that case does not matter.
  await app.until(() => receivedTypes(app).filter((type) => type?.includes('presence')).length === 2);
  await typedCode(app).waitFor({ state: 'hidden' });
});

appTest("the maintenance home's scanner closes once a new code is linked to an asset", async (app) => {
  await openTab(app, 'lead@sample.test', MenuSettingIDs.Reliability, 'maintenancetab');
  await app.byID('qrcode-scan').click();
  await typeCode(app, 'NEW-ASSET');
  await choose(app, 'Link to Asset');
  await app.byID('equipmentList').getByRole('button').first().click();
  await inFront(app, 'Link to Asset').click();
  // Waits until the dialog is gone from the page, not merely hidden.
  await app.page.getByRole('dialog').waitFor({ state: 'detached' });
});

appTest('an asset is created offline with a new make and a new client', async (app) => {
  await openSampleForm(app);
  // Offline from here on, so the make, the client and the asset that refers to both are all
  // created before the server knows any of them.
  await app.goOffline();
  await app.byID('dropdown').first().getByRole('button').first().click();
  await beginAsset(app, 'N-77', 'Light tower');
  await app.byID('Make Tab').click();
  await app.byID('New Make').click();
  // The spaces around the name are deliberate: the server's make is looked up below as exactly
  // "Lumo", so they must be trimmed on the way.
  await typeInto(app.byID('Name'), ' Lumo ');
  await inFront(app, 'Add').click();
  await app.byID('Make Tab').getByText('Lumo').waitFor();

  await app.byID('Show Additional Fields').click();
  await app.byID('Client Tab').click();
  await app.byID('New').click();
  await typeInto(app.byID('CLIENT NAME Field'), 'Night Works');
  await typeInto(app.byID('Phone'), '5551234567');
  await app.byID('SAVE').click();
  await app.byID('Client Tab').getByText('Night Works').waitFor();
  await typeInto(app.byID("Manufacturer's contact"), 'help@lumo.test');
  await app.byID('Add').first().click();
  await app.sees('N-77 - Light tower');

  await app.goOnline();
  await app.until(() => app.server.received.length === 5);
  const company = app.server.company('1001');
  // The ids in the asset must be those of the rows that the server holds for the new make and
  // client. A reference that got lost or kept another id would fail here.
  expect(company.rows('assets').find(({ unitID }) => unitID === 'N-77')).toMatchObject({
    assetMakeID: company.rows('assetMakes').find(({ name }) => name === 'Lumo')!.assetMakeID,
    clientID: company.rows('clients').find(({ name }) => name === 'Night Works')!.clientID,
  });
});

appTest('a signature holds what was drawn after Clear, and nothing from before', async (app) => {
  await openSampleForm(app);
  await app.byID('Sign here-SignatureButton').click();
  const draw = (from: number, to: number) =>
    drag(app.byID('signature'), [from, 40], [to, 100], { kind: 'mouse' });
  // The two strokes lie in different halves of the pad: 20 to 120 on the left before Clear, 220 to
  // 320 on the right after it. The halves can then be told apart in the saved picture.
  await draw(20, 120);
  await app.byID('signatureClear').click();
  // An empty pad cannot be saved, so the disabled button shows that Clear has taken effect before
  // the next stroke begins.
  await app.until(() => app.byID('signatureSave').isDisabled());
  await draw(220, 320);
  await app.byID('signatureSave').click();

  const inked = await app
    .byID('Sign here-SignatureButton')
    .locator('img')
    .evaluate(async (picture: HTMLImageElement) => {
      // Drawing before the image is decoded could leave the canvas blank.
      await picture.decode();
      const canvas = new OffscreenCanvas(360, 155).getContext('2d')!;
      canvas.drawImage(picture, 0, 0, 360, 155);
      // Looks for a value below 128 in each half, which is 180 wide. The values include alpha, so
      // a transparent pixel would count as ink as well; the left half passes only if it is opaque
      // and light throughout.
      return [0, 180].map((left) => canvas.getImageData(left, 0, 180, 155).data.some((value) => value < 128));
    });
  expect(inked).toEqual([false, true]);
});

appTest('a tag that is linked from a form answers its question', async (app) => {
  await openForms(app, 'lead@sample.test');
  await app.feed('tag', '');
  await app.byID('Truck wash').click();
  await app.byID('dropdown').getByText('Scan').click();
  await app.page.getByRole('button', { name: /NFC/ }).click();
  // The reader takes a moment to listen, and a tag stays near meanwhile.
  await app.until(async () => {
    await app.feed('tag', 'NEW-TAG');
    return app.byID('ActionSheet').isVisible();
  });
  // Counting does not wait, so this has to come after the sheet is visible. The question asks for
  // an asset, and inventory is not offered.
  expect(await app.page.getByText('Link to Inventory').count()).toBe(0);
  await choose(app, 'Link to Asset');
  await choose(app, 'EX-101 - Tracked excavator');
  await inFront(app, 'Link to Asset').click();
  await app.byID('dropdown').getByText('EX-101 - Tracked excavator').waitFor();
});

appTest("a beacon's voltage is heard by its printed code", async (app) => {
  await openSampleForm(app);
  // The voltage and the instance ID come in separate signals, and the shared uid is what ties them
  // together.
  await app.feed('beacons', [
    { uid: 'AA:01', voltage: 2987 },
    { uid: 'AA:01', instanceID: 'a1b2c3d4e5f6' },
  ]);
  const fields = app.byID('Beacon battery-TextInput');
  await typeInto(fields.first(), 'BCN-1');
  await app.page.getByText('Lookup').click();
  // The first field takes the code and the last one shows the voltage that was found.
  await app.until(async () => (await fields.last().inputValue()) === '2987');
});
