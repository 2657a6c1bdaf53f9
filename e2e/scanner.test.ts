/*
 * Gives the browser a camera made of a canvas that shows a QR code, and expects the scanner to put
 * the code's text on the screen.
 */
import { readFileSync } from 'node:fs';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

import { appTest } from './appTest';

async function pictureOf(code: string): Promise<string> {
  // The module is handed over from the disk, so that the writer need not fetch it.
  const wasmBinary = readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm')).buffer;
  prepareZXingModule({ overrides: { wasmBinary } });
  const { image } = await writeBarcode(code, { format: 'QRCode', scale: 6 });
  return `data:image/png;base64,${Buffer.from(await image!.arrayBuffer()).toString('base64')}`;
}

appTest('the scanner reads the code that the camera sees', async (app) => {
  const code = 'https://codes.test/r2/0b6f6d7e-3c1f-4c7a-9d5e-111111111111';
  // Must be set up before the page is opened, as it runs ahead of the page's own scripts. The
  // function runs in the browser and sees nothing of this scope, so the picture comes in as an
  // argument.
  await app.page.addInitScript(
    (address) => {
      navigator.mediaDevices.getUserMedia = async () => {
        const canvas = document.createElement('canvas');
        canvas.width = 1280;
        canvas.height = 720;
        const picture = new Image();
        picture.src = address;
        await picture.decode();
        // A camera goes on sending pictures, the same one or not.
        setInterval(() => canvas.getContext('2d')!.drawImage(picture, 500, 200, 280, 280), 50);
        return canvas.captureStream(20);
      };
    },
    await pictureOf(code),
  );
  await app.page.goto('/?gallery=Scanning');
  await app.sees(code);
});
