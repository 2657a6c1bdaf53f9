import { Asset } from 'expo-media-library';
import { PermissionsAndroid, Platform } from 'react-native';

import { askAlone } from '@/platform/permissions';

/** Since Android 11 an app may add to the gallery without asking. */
async function isAllowed(): Promise<boolean> {
  if (Number(Platform.Version) > 29) return true;
  const name = PermissionsAndroid.PERMISSIONS.WRITE_EXTERNAL_STORAGE;
  const answer = await askAlone(() => PermissionsAndroid.request(name));
  return answer === PermissionsAndroid.RESULTS.GRANTED;
}

/** Keeps a photo in the phone's gallery as well, if the person allows it. Tells whether it is there. */
export async function saveToGallery(address: string): Promise<boolean> {
  try {
    if (!(await isAllowed())) return false;
    await Asset.create(address);
    return true;
  } catch {
    // A full or missing gallery must not cost the photo itself.
    return false;
  }
}
