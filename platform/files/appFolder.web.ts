import { fromBase64, toBase64 } from '@/platform/base64';
import { readParts } from '@/platform/transfer/readParts';
import type { AppFolder, Place } from './appFolder';
import { contentTypeOf } from './fileNames';
import { BEGINNING, refusePage } from './refusePage';
import { sendWithProgress } from './sendWithProgress';

/** Files live in the origin's private storage, which only pages served safely have. */
async function directory(place: Place): Promise<FileSystemDirectoryHandle> {
  const files = await (await navigator.storage.getDirectory()).getDirectoryHandle('files', { create: true });
  return files.getDirectoryHandle(place, { create: true });
}

/** An address that the page can show lasts only as long as the page; each file gets one. */
const shown = new Map<string, string>();

function forget(path: string): void {
  const address = shown.get(path);
  if (address) URL.revokeObjectURL(address);
  shown.delete(path);
}

/** Milliseconds without news after which a download has failed: a browser would wait for ever. */
const PATIENCE = 60_000;

async function fetchWhole(address: string, signal?: AbortSignal): Promise<Blob> {
  const stop = new AbortController();
  signal?.addEventListener('abort', () => stop.abort());
  let timer = setTimeout(() => stop.abort(), PATIENCE);
  const goOn = () => {
    clearTimeout(timer);
    timer = setTimeout(() => stop.abort(), PATIENCE);
  };
  try {
    const response = await fetch(address, { signal: stop.signal });
    if (!response.ok) throw new Error(`The server answered ${response.status}.`);
    goOn();
    const parts = await readParts(response, goOn);
    return new Blob(parts, { type: response.headers.get('content-type') ?? undefined });
  } finally {
    clearTimeout(timer);
  }
}

export function appFolder(place: Place): AppFolder {
  const path = (name: string) => `/${place}/${name}`;
  const read = async (name: string) => (await (await directory(place)).getFileHandle(name)).getFile();
  async function write(name: string, content: Blob | Uint8Array<ArrayBuffer>) {
    const handle = await (await directory(place)).getFileHandle(name, { create: true });
    // The new content takes the old one's place when the stream is closed, not before.
    const stream = await handle.createWritable();
    await stream.write(content);
    await stream.close();
    forget(path(name));
  }
  const download: AppFolder['download'] = async (name, address, mayBePage, signal) => {
    const content = await fetchWhole(address, signal);
    if (!mayBePage) refusePage(new Uint8Array(await content.slice(0, BEGINNING).arrayBuffer()));
    await write(name, content);
  };
  return {
    path,
    async names() {
      const names: string[] = [];
      // Missing in the compiler's description of browsers.
      const listed = (await directory(place)) as unknown as { keys(): AsyncIterable<string> };
      for await (const name of listed.keys()) names.push(name);
      return names;
    },
    async open(name) {
      const file = await read(name);
      return {
        size: file.size,
        send: (address, sending) => sendWithProgress(address, sending, file),
      };
    },
    readBase64: async (name) => toBase64(new Uint8Array(await (await read(name)).arrayBuffer())),
    writeBase64: (name, content) => write(name, fromBase64(content)),
    async take(name, address) {
      await download(name, address, true);
      if (address.startsWith('blob:')) URL.revokeObjectURL(address);
    },
    download,
    async remove(name) {
      await (await directory(place)).removeEntry(name);
      forget(path(name));
    },
    has: (name) =>
      read(name).then(
        () => true,
        () => false,
      ),
    changedAt: async (name) => (await read(name)).lastModified,
  };
}

async function storedFile(path: string): Promise<File | null> {
  const [, place, name] = path.split('/');
  if ((place !== 'kept' && place !== 'copies') || !name) return null;
  try {
    const file = await (await (await directory(place)).getFileHandle(name)).getFile();
    return new File([file], name, { type: contentTypeOf(name.slice(name.lastIndexOf('.') + 1)) });
  } catch (error) {
    if (error instanceof DOMException && error.name === 'NotFoundError') return null;
    throw error;
  }
}

export async function shownAddress(path: string): Promise<string | null> {
  const known = shown.get(path);
  if (known) return known;
  const file = await storedFile(path);
  if (!file) return null;
  const address = URL.createObjectURL(file);
  shown.set(path, address);
  return address;
}

/** Opens the browser's share sheet; where there is none, the files land in the downloads. */
export async function shareFiles(files: readonly { fileName: string; filePath: string }[]): Promise<void> {
  const found = await Promise.all(files.map(({ filePath }) => storedFile(filePath)));
  const stored = found.filter((file) => file !== null);
  if (stored.length < files.length) throw new Error('A file to share is missing.');
  if (navigator.canShare?.({ files: stored })) {
    try {
      await navigator.share({ files: stored });
      return;
    } catch (error) {
      // Closing the sheet is no failure; a browser that refuses to open it leaves the download.
      if (error instanceof DOMException && error.name === 'AbortError') return;
    }
  }
  for (const file of stored) {
    const link = document.createElement('a');
    link.href = URL.createObjectURL(file);
    link.download = file.name;
    link.click();
    // The browser reads it after this turn.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}
