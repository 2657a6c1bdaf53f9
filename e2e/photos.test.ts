/*
 * Follows photos from the chooser to the server, with a picture large enough to need shrinking.
 * The first test uses the gallery and also draws on the photo. The other two slow the shrinking
 * down and then press Save or sign out at once, so the app has to finish the picture before it
 * lets go. The slowing has to be set up after the page has loaded and before the picture is given.
 */
import { type App, appTest } from './appTest';
import { hasAllData, pressLogout, signIn } from './signIn';
import { beginAsset } from './steps/assets';
import { press } from './steps/screen';
import { openTool } from './steps/tools';

/** A picture that takes a while to be made smaller, given to the chooser that `open` brings up. */
async function giveLargePicture({ page }: App, open: () => Promise<void>): Promise<void> {
  // Drawn in the page, so no picture has to be kept with the tests. The data URL has its base64
  // content after the comma.
  const picture = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 3000;
    canvas.height = 1500;
    canvas.getContext('2d')!.fillRect(0, 0, 3000, 1500);
    return canvas.toDataURL('image/png').split(',')[1]!;
  });
  // The wait begins before the chooser is opened; the other way round, the event could pass
  // unheard.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), open()]);
  await chooser.setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from(picture, 'base64') });
}

/** A phone takes that long. */
const makePicturesSlow = ({ page }: App) =>
  page.evaluate(() => {
    // Only `toBlob` is delayed. The test picture is made with `toDataURL`, so it isn't held up.
    const { toBlob } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.toBlob = function slowly(...args) {
      setTimeout(() => toBlob.apply(this, args), 3000);
    };
  });

appTest('a photo is chosen, made smaller, drawn on and handed over', async (app) => {
  const { page } = app;
  await page.goto('/?gallery=Pictures');
  await page.getByTestId('gallery.jpeg').first().click();
  await page.getByTestId('Choose Photo').click();
  await giveLargePicture(app, () => page.getByText('Choose From Library').click());
  // The picture was 3000 wide, so a width of 2000 shows that the smaller one is on the screen.
  await page.waitForFunction(() => Array.from(document.images).some((image) => image.naturalWidth === 2000));

  await page.getByTestId('Edit Photo').click();
  // The drawing surface lies in a frame of its own; the click leaves a mark, so that the photo
  // counts as edited.
  const canvas = page.frameLocator('iframe').locator('canvas');
  await canvas.click();
  await page.getByTestId('Done').click();
  await canvas.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await app.sees(/"\/kept\/[-\w]+\.png","new":true.*"edited":true/);
});

appTest('a photo that was chosen before Save was pressed is saved with the asset', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, 'Assets');
  await beginAsset(app, 'PH-1', 'Pump');
  await app.page.getByRole('button', { name: 'Add', exact: true }).last().click();
  await makePicturesSlow(app);
  await giveLargePicture(app, () => press(app, 'addPhoto'));
  // Pressed while the picture is still held up for 3 seconds.
  await app.byID('Add').first().click();
  await app.byID('Description').waitFor({ state: 'detached' });

  const company = app.server.company('1001');
  const asset = () => company.rows('assets').find(({ unitID }) => unitID === 'PH-1');
  // Looked up anew each time, as the row only exists once the save has reached the server.
  await app.until(() => Boolean(asset()));
  const [fileID] = asset()!.fileIDs as string[];
  expect(company.find('files', fileID)).toMatchObject({ contentType: 'image/png' });
});

appTest('a photo that was chosen before its user signed out goes up in their name', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await press(app, 'maintenancetab');
  await press(app, 'All Open');
  await app.byID('list').getByRole('button').first().click();
  await app.page
    .getByTestId(/-taskcell$/)
    .first()
    .click();
  await press(app, 'Floating Menu Button');
  await press(app, 'addphoto');
  await makePicturesSlow(app);
  await giveLargePicture(app, () => press(app, 'addPhoto'));
  await press(app, 'toolstab');
  await pressLogout(app);
  await app.byID('username').waitFor();
  // Read as soon as the sign-in screen is back, so both the file and its task have to be sent
  // before that.
  expect(app.server.received.map(({ entityType }) => entityType).sort()).toEqual(['File', 'Tasks']);
});
