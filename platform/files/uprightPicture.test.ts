/*
 * Checks that pictureToEdit limits the longer side to 2000; sizes travel in the addresses.
 */
import { pictureToEdit } from './uprightPicture';

// Each address tells the size of its picture.
jest.mock('./remakePicture', () => ({
  ...jest.requireActual('./remakePicture'),
  remakePicture: async (uri: string, _options: object, size = {}) => {
    const [width, height] = uri.split('x').map(Number);
    // Only the side that is given changes, so 8000x6000 becomes 2000x6000, out of proportion.
    const saved = { width, height, ...size };
    return { ...saved, uri, base64: `${saved.width}x${saved.height}` };
  },
}));

test.each([
  ['8000x6000', '2000x6000'],
  ['3000x4000', '3000x2000'],
  ['2000x900', '2000x900'],
])('a picture of %s is edited at %s', async (address, edited) => {
  expect(await pictureToEdit(address, 'jpeg')).toBe(edited);
});
