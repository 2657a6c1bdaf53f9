import NfcManager, { NfcTech } from 'react-native-nfc-manager';

import { decodeTag, type TagRecord } from './decodeTag';

export const isTagReaderSupported = (): Promise<boolean> => NfcManager.isSupported();

/** Whether the person has switched it on. */
export const isTagReaderEnabled = (): Promise<boolean> => NfcManager.isEnabled();

/** The reader is let go a second after a cancel, which would end a reading that has begun meanwhile without a word. */
let released: Promise<unknown> = Promise.resolve();
let cancels = 0;

/**
 * Milliseconds for which a tag that was read here may still lie under the phone. Once the reader is let go, Android finds
 * it anew, by the latest when the phone is lifted, and opens its link.
 */
const LIFTED = 30_000;
let lastRead = { text: '', at: 0 };

/** Whether a link has come only since its tag was read in the app's own reader. */
export const wasJustRead = (link: string): boolean =>
  Date.now() - lastRead.at < LIFTED && lastRead.text.toLowerCase().includes(link.toLowerCase());

/** Waits for a tag and gives its text. Fails when the tag can't be read, and when reading is cancelled. */
export async function readTag(): Promise<string> {
  const cancelsBefore = cancels;
  await released;
  await NfcManager.start();
  if (cancels !== cancelsBefore) throw new Error('Reading was cancelled.');
  await NfcManager.requestTechnology(NfcTech.Ndef);
  const tag = await NfcManager.getTag();
  const text = decodeTag(tag?.ndefMessage as TagRecord[] | undefined);
  lastRead = { text, at: Date.now() };
  return text;
}

/** Releases the reader; whoever waits for a tag learns of it. */
export function cancelReadingTag(): Promise<void> {
  cancels += 1;
  const release = NfcManager.cancelTechnologyRequest();
  released = Promise.allSettled([released, release]);
  return release;
}
