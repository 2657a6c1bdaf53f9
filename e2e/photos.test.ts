import { appTest } from './appTest';

appTest('a photo is chosen, made smaller, drawn on and handed over', async (app) => {
  const { page } = app;
  await page.goto('/?gallery=Pictures');
  const picture = await page.evaluate(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 3000;
    canvas.height = 1500;
    canvas.getContext('2d')!.fillRect(0, 0, 3000, 1500);
    return canvas.toDataURL('image/png').split(',')[1]!;
  });
  await page.getByTestId('gallery.jpeg').first().click();
  await page.getByTestId('Choose Photo').click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('Choose From Library').click();
  const buffer = Buffer.from(picture, 'base64');
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer });
  await page.waitForFunction(() => Array.from(document.images).some((image) => image.naturalWidth === 2000));

  await page.getByTestId('Edit Photo').click();
  const canvas = page.frameLocator('iframe').locator('canvas');
  await canvas.click();
  await page.getByTestId('Done').click();
  await canvas.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await app.sees(/"\/kept\/[-\w]+\.png","new":true.*"edited":true/);
});
