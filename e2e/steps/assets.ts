import type { App } from '@/e2e/appTest';
import { inFront, press, typeInto } from './screen';

export async function middleOf(app: App, testID: string) {
  const { x, y, width, height } = (await inFront(app, testID).boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Moves the map under the pin, and saves where that stands while the map still glides on. */
export async function choosePlace(app: App): Promise<void> {
  await app.page.locator('.leaflet-container[data-testid="Edit Location Map"]').waitFor();
  const { x, y } = await middleOf(app, 'Edit Location Map');
  await app.page.mouse.move(x, y + 100);
  await app.page.mouse.down();
  await app.page.mouse.move(x + 80, y + 160, { steps: 8 });
  await app.page.mouse.up();
  await press(app, 'Save');
  await app.byID('Edit Location Map').waitFor({ state: 'detached' });
}

/** Opens the editor of a new asset, and fills in what it can't do without. */
export async function beginAsset(app: App, unitID: string, description: string): Promise<void> {
  await press(app, 'New Asset');
  await typeInto(app.byID('Unit ID'), unitID);
  await typeInto(app.byID('Description'), description);
}
