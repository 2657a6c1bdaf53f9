import { fromBase64, toBase64 } from '@/platform/base64';
import { sendByFetch, type StoredContent } from '@/platform/transfer/request';
import { BEGINNING, refusePage } from './refusePage';

/** `kept`: files that exist only here until they are sent. `copies`: what can be fetched or made again. */
export type Place = 'kept' | 'copies';

/** A folder of the app's own. Paths last: a row may hold them, and they look alike everywhere. */
export interface AppFolder {
  path(name: string): string;
  names(): Promise<string[]>;
  open(name: string): Promise<StoredContent>;
  readBase64(name: string): Promise<string>;
  writeBase64(name: string, content: string): Promise<void>;
  /** Moves in what a picker or the camera has left at an address of the phone. */
  take(name: string, address: string): Promise<void>;
  /** The file appears when all of it is there, and is no page unless it may be one. */
  download(name: string, address: string, mayBePage: boolean, signal?: AbortSignal): Promise<void>;
  remove(name: string): Promise<void>;
  has(name: string): Promise<boolean>;
  /** Milliseconds since 1970. */
  changedAt(name: string): Promise<number>;
}

/** Exported for those who end the app and start it again. */
export const contents = new Map<string, { bytes: Uint8Array<ArrayBuffer>; changed: number }>();

/** Under Node, for unit tests: folders in memory. */
export function appFolder(place: Place): AppFolder {
  const path = (name: string) => `/${place}/${name}`;
  const find = (name: string) => {
    const found = contents.get(path(name));
    if (!found) throw new Error(`There is no file ${name}.`);
    return found;
  };
  const write = (name: string, bytes: Uint8Array<ArrayBuffer>) => {
    contents.set(path(name), { bytes, changed: Date.now() });
  };
  const download: AppFolder['download'] = async (name, address, mayBePage, signal) => {
    const response = await fetch(address, { signal });
    if (!response.ok) throw new Error(`The server answered ${response.status}.`);
    const bytes = new Uint8Array(await response.arrayBuffer());
    if (!mayBePage) refusePage(bytes.subarray(0, BEGINNING));
    write(name, bytes);
  };
  return {
    path,
    names: async () =>
      [...contents.keys()].filter((key) => key.startsWith(path(''))).map((key) => key.slice(path('').length)),
    async open(name) {
      const { bytes } = find(name);
      return {
        size: bytes.length,
        send: (address, sending) => sendByFetch(address, { ...sending, body: bytes }),
      };
    },
    readBase64: async (name) => toBase64(find(name).bytes),
    writeBase64: async (name, content) => write(name, fromBase64(content)),
    take: (name, address) => download(name, address, true),
    download,
    remove: async (name) => void contents.delete(path(name)),
    has: async (name) => contents.has(path(name)),
    changedAt: async (name) => find(name).changed,
  };
}

/** The address under which a view shows the file, or null when there is none. */
export async function shownAddress(path: string): Promise<string | null> {
  return contents.has(path) ? `file://${path}` : null;
}

export async function shareFiles(_files: readonly { fileName: string; filePath: string }[]): Promise<void> {
  throw new Error('There is nobody to share with.');
}
