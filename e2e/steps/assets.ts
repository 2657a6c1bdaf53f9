import type { App } from '@/e2e/appTest';
import { drag } from './gestures';
import { inFront, press, typeInto } from './screen';

export async function middleOf(app: App, testID: string) {
  const { x, y, width, height } = (await inFront(app, testID).boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Moves the map under the pin, and saves where that stands while the map still glides on. */
export async function choosePlace(app: App): Promise<void> {
  await app.page.locator('.leaflet-container[data-testid="Edit Location Map"]').waitFor();
  await drag(inFront(app, 'Edit Location Map'), [100, 300], [180, 360], { kind: 'mouse' });
  await press(app, 'Save');
  await app.byID('Edit Location Map').waitFor({ state: 'detached' });
}

/** Opens the editor of a new asset, and fills in what it can't do without. */
export async function beginAsset(app: App, unitID: string, description: string): Promise<void> {
  await press(app, 'New Asset');
  await typeInto(app.byID('Unit ID'), unitID);
  await typeInto(app.byID('Description'), description);
}
