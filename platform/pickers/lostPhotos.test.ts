/*
 * Plays the camera's files into a folder on disk and checks which of them `rescueLostPhotos`
 * saves: those with content, written since the start of a camera session that never ended.
 */
import { mkdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';

import { home } from '@/testing/android/fileSystemModule';
import { rescueLostPhotos, whileCameraIsOpen } from './lostPhotos';

jest.unmock('expo-file-system');
jest.mock('@/node_modules/expo-file-system/src/ExpoFileSystem', () =>
  require('@/testing/android/fileSystemModule'),
);
const mockSaved: string[] = [];
jest.mock('./saveToGallery', () => ({
  saveToGallery: async (address: string) => mockSaved.push(address.split('/').at(-1)!) > 0,
}));

afterAll(() => rmSync(home, { recursive: true }));

test('a photo that was taken while the phone had ended the app is in the gallery, and no other', async () => {
  const folder = `${home}/cache/ImagePicker`;
  mkdirSync(folder, { recursive: true });
  writeFileSync(`${folder}/before.jpeg`, 'pixels');
  // Dated 1000 seconds after the start of 1970, far before the camera opens here, so the time
  // filter drops it.
  utimesSync(`${folder}/before.jpeg`, 1000, 1000);
  const take = async (name: string, pixels: string) => writeFileSync(`${folder}/${name}`, pixels);

  await whileCameraIsOpen(() => take('handed over.jpeg', 'pixels'));
  expect(await rescueLostPhotos()).toBe(false);
  rmSync(`${folder}/handed over.jpeg`);

  // A promise that never settles stands for the ended app: `finally` doesn't run, so the stored
  // opening time remains.
  void whileCameraIsOpen(async () => {
    await take('lost.jpeg', 'pixels');
    await take('not taken.jpeg', '');
    return new Promise(() => undefined);
  });
  await new Promise(setImmediate);
  expect(await rescueLostPhotos()).toBe(true);
  // The first rescue removed the stored time, so the same photo isn't saved twice.
  expect(await rescueLostPhotos()).toBe(false);
  expect(mockSaved).toEqual(['lost.jpeg']);
});
