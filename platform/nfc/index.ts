import NfcManager, { NfcTech } from 'react-native-nfc-manager';

import { decodeTag, type TagRecord } from './decodeTag';

export const isTagReaderSupported = (): Promise<boolean> => NfcManager.isSupported();

/** Whether the person has switched it on. */
export const isTagReaderEnabled = (): Promise<boolean> => NfcManager.isEnabled();

/** Waits for a tag and gives its text. Fails when the tag can't be read, and when reading is cancelled. */
export async function readTag(): Promise<string> {
  await NfcManager.start();
  await NfcManager.requestTechnology(NfcTech.Ndef);
  const tag = await NfcManager.getTag();
  return decodeTag(tag?.ndefMessage as TagRecord[] | undefined);
}

/** Releases the reader; whoever waits for a tag learns of it. */
export const cancelReadingTag = (): Promise<void> => NfcManager.cancelTechnologyRequest();
