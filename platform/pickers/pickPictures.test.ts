/*
 * Checks what `pickPictures` hands back for library picks and how camera failures are translated.
 * The mocked picker and `remakePicture` put the content type into the address, so `uri` shows
 * which version of the file came out, while the `mock` variables set each case. The real
 * `smallerSize` decides whether a photo shrinks.
 */
import type { ImagePickerOptions } from 'expo-image-picker';

import { pickPictures } from './pickPictures';

let mockChosen = { mimeType: '', width: 0, height: 0 };
let mockCameraError = '';
let mockIsTooLarge = false;

// Each file's address tells what is really in it. Below the best quality `MediaHandler.kt` makes a JPEG of
// everything, and still names the type of the original.
jest.mock('expo-image-picker', () => ({
  // At less than quality 1 the GIF row would fail: its address would read image/jpeg though its
  // type stays image/gif.
  launchImageLibraryAsync: async ({ quality }: ImagePickerOptions) => ({
    assets: [{ ...mockChosen, type: 'image', uri: quality === 1 ? mockChosen.mimeType : 'image/jpeg' }],
  }),
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: () => Promise.reject(Object.assign(new Error(), { code: mockCameraError })),
}));
jest.mock('@/platform/files/remakePicture', () => ({
  ...jest.requireActual('@/platform/files/remakePicture'),
  remakePicture: async (_uri: string, { format }: { format: string }, size?: object) => {
    if (mockIsTooLarge) throw new Error('Loading bitmap failed');
    return { uri: `image/${format}`, height: mockChosen.height, ...size };
  },
}));

const mockDiscard = jest.fn();
jest.mock('./discardPicked', () => ({ discardPicked: (uri: string) => mockDiscard(uri) }));

const request = { kind: 'photo', several: false, withBase64: false, keepInGallery: false } as const;

// A PNG of 600 by 4000 is remade 2000 high and stays PNG; at 800 it needs no change and keeps its
// address. HEIC and WebP become JPEG even at 800.
test.each([
  ['image/heic', 800, 'image/jpeg', 800],
  ['image/webp', 800, 'image/jpeg', 800],
  ['image/jpeg', 4000, 'image/jpeg', 2000],
  ['image/png', 4000, 'image/png', 2000],
  ['image/png', 800, 'image/png', 800],
  ['image/gif', 800, 'image/gif', 800],
])('a picked %s, %i high, is what its type says', async (mimeType, picked, type, height) => {
  mockChosen = { mimeType, width: 600, height: picked };
  mockDiscard.mockClear();
  expect(await pickPictures({ ...request, from: 'library' })).toMatchObject([{ uri: type, type, height }]);
  // Whatever was remade leaves the picker's copy behind, which must be discarded exactly once; an
  // original that is handed over must survive.
  const isRemade = mimeType !== type || picked !== height || type === 'image/jpeg';
  expect(mockDiscard.mock.calls).toEqual(isRemade ? [[mimeType]] : []);
});

test('a photo that is too large for the phone to make it smaller is handed over as it is', async () => {
  mockChosen = { mimeType: 'image/heic', width: 16_000, height: 12_000 };
  mockDiscard.mockClear();
  mockIsTooLarge = true;
  const picked = await pickPictures({ ...request, from: 'library' }).finally(() => (mockIsTooLarge = false));
  expect(picked).toMatchObject([{ uri: 'image/heic', type: 'image/heic', height: 12_000 }]);
  expect(mockDiscard).not.toHaveBeenCalled();
});

test.each([
  ['ERR_MISSING_ACTIVITY_TO_HANDLE_INTENT', 'unavailable'],
  ['ERR_USER_REJECTED_PERMISSIONS', 'denied'],
])('the camera fails with %s', async (code, reason) => {
  // The mock grants the permission, so the failure comes from the launch itself and is told apart
  // by its code.
  mockCameraError = code;
  await expect(pickPictures({ ...request, from: 'camera' })).rejects.toMatchObject({ reason });
});
