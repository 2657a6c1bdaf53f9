/*
 * Checks where assets are, both on the ground and on a site's plan, at a phone's and a larger
 * viewport. The first scenario finds an asset by its code, moves it, and compares its latitude at
 * the server before and after. The second turns the points' pixels on the screen back into the
 * plan's own units, so the same expected numbers serve before and after zooming.
 */
import { type App, appTest } from './appTest';
import { hasAllData, signIn } from './signIn';
import { choosePlace, middleOf } from './steps/assets';
import { press, typeCode } from './steps/screen';
import { openTool } from './steps/tools';

async function signInAndOpen(app: App, tool: string): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await openTool(app, tool);
}

/** Where a point lies on a plan that is 320 wide, from its lower left corner. */
async function placeOnImage(app: App, name: string) {
  const image = (await app.byID('Site Image').boundingBox())!;
  const { x, y } = await middleOf(app, `${name} Point`);
  // Pixels per unit of the plan. If the image is shown 640 wide, the scale is 2, and a point 140
  // pixels from its left edge lies at x 70. Screen y grows downwards, so y is measured up from the
  // image's lower edge instead.
  const scale = image.width / 320;
  return { x: (x - image.x) / scale, y: (image.y + image.height - y) / scale };
}

describe.each([
  { width: 360, height: 740 },
  { width: 800, height: 1100 },
])('at $width points', (viewport) => {
  appTest(
    'an asset is found by its code and moved, and its history shows both places',
    async (app) => {
      const company = app.server.company('1001');
      // Goes through the asset's current locationID on each call, so it follows the asset when a
      // move gives it another location. Four decimals are compared as text.
      const latitude = () => {
        const { locationID } = company.rows('assets').find(({ unitID }) => unitID === 'TR-102')!;
        return Number(company.find('locations', String(locationID))!.latitude).toFixed(4);
      };
      const before = latitude();
      await signInAndOpen(app, 'Assets');
      await app.byID('Scan Button').click();
      await typeCode(app, 'QR-TR-102');

      await press(app, 'View Location');
      await press(app, 'Edit');
      await choosePlace(app);

      await press(app, 'Historical Locations');
      const places = app.byID('Historical Location');
      await app.until(async () => (await places.count()) === 2);
      expect(await places.allInnerTexts()).toEqual(['Location', expect.not.stringMatching(/^Location$/)]);
      await app.sees(/^ϕ -?\d+\.\d{6}/);
      await app.until(() => latitude() !== before);
      await app.until(() => JSON.stringify(app.server.received).includes('create-assetlocation'));
    },
    { viewport },
  );

  appTest(
    'the points of a site image lie where they belong, at two zooms',
    async (app) => {
      await signInAndOpen(app, 'Asset Maps');
      await press(app, 'Alder Ridge site');
      // A tablet keeps its drawer open.
      if (viewport.width > 600) await app.byID('Asset Maps Drawer').click();
      const expectPoints = async () => {
        for (const [name, x, y] of [
          ['Shop', 70, 74],
          ['Yard', 205, 108],
        ] as const) {
          await app.until(async () => {
            const place = await placeOnImage(app, name);
            return Math.hypot(place.x - x, place.y - y) < 2;
          });
        }
      };
      await expectPoints();

      const imageWidth = async () => (await app.byID('Site Image').boundingBox())!.width;
      const yard = await middleOf(app, 'Yard Point');
      await app.page.mouse.move(yard.x, yard.y);
      // Wheel events go to whatever lies under the pointer, hence the move onto the Yard first.
      // Turning is repeated until the image is almost four times as wide as the viewport, for
      // example over 1436 pixels at 360.
      await app.until(async () => {
        await app.page.mouse.wheel(0, -400);
        return (await imageWidth()) > viewport.width * 3.99;
      });
      await expectPoints();

      await app.byID('Yard Point').click();
      await press(app, 'View');
      await app.byID('TR-102 Point').waitFor();
    },
    { viewport },
  );
});
