import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';

import { shownAddress } from '@/platform/files';

/** Lets the other app read this one file. */
const FLAG_GRANT_READ_URI_PERMISSION = 1;

/**
 * Opens a stored file in whatever app the person chooses for it. Fails when there is none. A browser that only saves it
 * takes the name.
 */
export async function viewFile(
  path: string,
  contentType?: string | null,
  _name?: string | null,
): Promise<void> {
  const address = await shownAddress(path);
  if (!address) throw new Error('The file is not on this device.');
  const file = new File(address);
  try {
    await startActivityAsync('android.intent.action.VIEW', {
      data: file.contentUri,
      type: contentType || file.type || '*/*',
      flags: FLAG_GRANT_READ_URI_PERMISSION,
    });
  } catch (error) {
    const isUnknown = error instanceof Error && /no activity found/i.test(error.message);
    throw isUnknown ? new Error('No app associated with this type.') : error;
  }
}
