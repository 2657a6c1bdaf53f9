import NfcManager, { NfcTech } from 'react-native-nfc-manager';

import { decodeTag, type TagRecord } from './decodeTag';

export const isTagReaderSupported = (): Promise<boolean> => NfcManager.isSupported();

/** Whether the person has switched it on. */
export const isTagReaderEnabled = (): Promise<boolean> => NfcManager.isEnabled();

/** The reader is let go a second after a cancel, which would end a reading that has begun meanwhile without a word. */
let released: Promise<unknown> = Promise.resolve();
let cancels = 0;

/** Waits for a tag and gives its text. Fails when the tag can't be read, and when reading is cancelled. */
export async function readTag(): Promise<string> {
  const cancelsBefore = cancels;
  await released;
  await NfcManager.start();
  if (cancels !== cancelsBefore) throw new Error('Reading was cancelled.');
  await NfcManager.requestTechnology(NfcTech.Ndef);
  const tag = await NfcManager.getTag();
  return decodeTag(tag?.ndefMessage as TagRecord[] | undefined);
}

/** Releases the reader; whoever waits for a tag learns of it. */
export function cancelReadingTag(): Promise<void> {
  cancels += 1;
  const release = NfcManager.cancelTechnologyRequest();
  released = Promise.allSettled([released, release]);
  return release;
}
