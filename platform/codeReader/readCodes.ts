import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
// The decoder would fetch this file from somebody else's server.
import decoder from 'zxing-wasm/reader/zxing_reader.wasm';

prepareZXingModule({ overrides: { locateFile: () => decoder } });

/** The texts of all codes in a picture. */
export async function readCodes(picture: ImageData): Promise<string[]> {
  const codes = await readBarcodes(picture, { tryHarder: true, maxNumberOfSymbols: 1 });
  return codes.filter(({ isValid }) => isValid).map(({ text }) => text);
}
