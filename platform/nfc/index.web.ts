/*
 * Reads NFC tags through the browser's `NDEFReader`, or takes a tag fed through `browserFeed`;
 * whichever comes first settles the promise. One module-wide `AbortController` stands for the
 * reading under way: a new `readTag` or a cancel aborts it, which ends the scan, removes the feed
 * listener and rejects whoever still waits.
 */
import { browserFeed, lastFed } from '@/platform/browserFeed';

interface TagReading {
  message: { records: { recordType: string; data?: DataView; encoding?: string }[] };
}

/** Missing in the compiler's description of browsers: only Chrome on Android has it. */
interface TagReader {
  scan(options: { signal: AbortSignal }): Promise<void>;
  onreading: ((event: TagReading) => void) | null;
  onreadingerror: (() => void) | null;
}

const { NDEFReader: Reader } = globalThis as { NDEFReader?: new () => TagReader };

let reading: AbortController | null = null;

const textOf = ({ message }: TagReading): string =>
  message.records
    .filter(({ recordType }) => recordType === 'text' || recordType === 'url')
    .map(({ data, encoding }) => new TextDecoder(encoding).decode(data))
    .join('');

export async function isTagReaderSupported(): Promise<boolean> {
  return Boolean(Reader) || lastFed.tag !== undefined;
}

/** A browser tells only when it is asked to read. */
export async function isTagReaderEnabled(): Promise<boolean> {
  return true;
}

export function readTag(): Promise<string> {
  // Runs the earlier reading's abort listener at once, so its caller is rejected before `reading`
  // is replaced. After a reading that found its tag, the rejection has no effect.
  reading?.abort();
  const { signal } = (reading = new AbortController());
  return new Promise((resolve, reject) => {
    const feeding = browserFeed.addListener('tag', resolve);
    signal.addEventListener('abort', () => {
      feeding.remove();
      reject(new Error('Reading was cancelled.'));
    });
    // Without a reader only a fed tag or an abort ends the wait.
    if (!Reader) return;
    const reader = new Reader();
    reader.onreading = (event) => resolve(textOf(event));
    reader.onreadingerror = () => reject(new Error('The tag could not be read.'));
    reader.scan({ signal }).catch(reject);
  });
}

export async function cancelReadingTag(): Promise<void> {
  reading?.abort();
  reading = null;
}
