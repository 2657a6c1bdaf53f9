import { Directory, File, Paths } from 'expo-file-system';

import { keyValueStore } from '@/platform/keyValueStore';
import { saveToGallery } from './saveToGallery';

/** Holds since when the camera is open. */
const KEY = 'cameraOpened';
/** Some phones keep the times of files to the second. */
const SECOND = 1000;

/** Android may end the app behind the camera. What is taken then waits in the picker's folder for `rescueLostPhotos`. */
export async function whileCameraIsOpen<Result>(work: () => Promise<Result>): Promise<Result> {
  await keyValueStore.set(KEY, String(Date.now())).catch(() => undefined);
  return work().finally(() => void keyValueStore.remove(KEY).catch(() => undefined));
}

/** Puts into the phone's gallery what was taken while the app was ended, and tells whether there was something. */
export async function rescueLostPhotos(): Promise<boolean> {
  const openedAt = Number(await keyValueStore.get(KEY));
  if (!openedAt) return false;
  await keyValueStore.remove(KEY);
  const folder = new Directory(Paths.cache, 'ImagePicker');
  if (!folder.exists) return false;
  const taken = folder
    .list()
    .filter((file): file is File => file instanceof File)
    // The file is there before the photo. Nobody has taken one whose file is empty.
    .filter(({ size, lastModified }) => size > 0 && (lastModified ?? 0) >= openedAt - SECOND);
  const saved = await Promise.all(taken.map(({ uri }) => saveToGallery(uri)));
  return saved.includes(true);
}
