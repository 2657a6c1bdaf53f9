import { type App, appTest } from './appTest';
import { hasAllData, signIn } from './signIn';

const shown = (app: App, testID: string) => app.byID(testID).filter({ visible: true }).last();

async function openTool(app: App, button: string): Promise<void> {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.byID('toolstab').click();
  await app.byID(button).click();
}

async function middleOf(app: App, testID: string) {
  const { x, y, width, height } = (await shown(app, testID).boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Where a point lies, in pixels of the picture's file from its lower left corner. */
async function placeOnImage(app: App, name: string) {
  const image = (await app.byID('Site Image').boundingBox())!;
  const { x, y } = await middleOf(app, `${name} Point`);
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
      await openTool(app, 'assetsbutton');
      await app.byID('Scan Button').click();
      await app.byID('Type the code instead').fill('QR-TR-102');
      await app.page.keyboard.press('Enter');

      await shown(app, 'View Location').click();
      await shown(app, 'Edit').click();
      const { x, y } = await middleOf(app, 'Edit Location Map');
      await app.page.mouse.move(x, y + 100);
      await app.page.mouse.down();
      await app.page.mouse.move(x + 80, y + 160, { steps: 8 });
      // A map that is let go in motion would glide on.
      await app.page.waitForTimeout(300);
      await app.page.mouse.up();
      await shown(app, 'Save').click();

      await app.byID('Edit Location Map').waitFor({ state: 'detached' });
      await shown(app, 'Historical Locations').click();
      const places = app.byID('Historical Location');
      await app.until(async () => (await places.count()) === 2);
      expect(await places.allInnerTexts()).toEqual(['Location', expect.not.stringMatching(/^Location$/)]);
      await app.sees(/^ϕ -?\d+\.\d{6}/);
      await app.until(() => JSON.stringify(app.server.received).includes('create-assetlocation'));
    },
    { viewport },
  );

  appTest(
    'the points of a site image lie where they belong, at two zooms',
    async (app) => {
      await openTool(app, 'assetmapbutton');
      await shown(app, 'Alder Ridge site').click();
      // A tablet keeps its drawer open.
      if (viewport.width > 600) await app.byID('Asset Maps Drawer').click();
      const expectPoints = async () => {
        for (const [name, x, y] of [
          ['Shop', 70, 74],
          ['Yard', 205, 108],
        ] as const) {
          const place = await placeOnImage(app, name);
          expect(Math.hypot(place.x - x, place.y - y)).toBeLessThan(2);
        }
      };
      await expectPoints();

      const imageWidth = async () => (await app.byID('Site Image').boundingBox())!.width;
      const yard = await middleOf(app, 'Yard Point');
      await app.page.mouse.move(yard.x, yard.y);
      await app.until(async () => {
        await app.page.mouse.wheel(0, -400);
        return (await imageWidth()) > viewport.width * 3.99;
      });
      await expectPoints();

      await app.byID('Yard Point').click();
      await shown(app, 'View').click();
      await app.byID('TR-102 Point').waitFor();
    },
    { viewport },
  );
});
