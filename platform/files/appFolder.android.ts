import { Directory, File, FileMode, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';

import type { AppFolder, Place } from './appFolder';
import { BEGINNING, refusePage } from './refusePage';

/** Marks a download that isn't complete. */
const PARTIAL = '.part';

const toPath = (address: string): string => decodeURIComponent(address.replace(/^file:\/\//, ''));
const toAddress = (path: string): string => `file://${encodeURI(path)}`;

/** A web address as the phone takes it: a blank or a "|" in it would fail. What is escaped already stays as it is. */
const escaped = (address: string): string => {
  const [, host = '', rest = address] = /^\s*(\w+:\/\/[^/]*)(.*?)\s*$/s.exec(address) ?? [];
  return host + encodeURI(rest).replace(/%25(?=[\da-f]{2})/gi, '%');
};

export function appFolder(place: Place): AppFolder {
  const directory = new Directory(place === 'kept' ? Paths.document : Paths.cache, 'Korvane');
  // Joined by the library, a name would keep its brackets, which the phone refuses in an address.
  const file = (name: string) => new File(directory.uri + encodeURIComponent(name));
  const prepare = () => directory.create({ intermediates: true, idempotent: true });
  return {
    path: (name) => toPath(file(name).uri),
    async names() {
      if (!directory.exists) return [];
      return (directory.info().files ?? []).filter((name) => !name.endsWith(PARTIAL));
    },
    async open(name) {
      const stored = file(name);
      // Once it is being sent, a missing file looks like a broken line.
      if (!stored.exists) throw new Error(`There is no file ${name}.`);
      return {
        size: stored.size,
        async send(address, { method, headers, signal, onProgress }) {
          const httpMethod = method as 'PUT' | 'POST';
          const { status, body } = await stored.upload(address, {
            httpMethod,
            headers: { ...headers },
            signal,
            onProgress,
          });
          return { status, text: body };
        },
      };
    },
    readBase64: (name) => file(name).base64(),
    async writeBase64(name, content) {
      prepare();
      file(name).write(content, { encoding: 'base64' });
    },
    async take(name, address) {
      prepare();
      const source = new File(address);
      // A file of another app, or of another part of the phone's memory, can only be copied.
      await source
        .move(file(name), { overwrite: true })
        .catch(() => source.copy(file(name), { overwrite: true }));
    },
    async download(name, address, mayBePage, signal) {
      prepare();
      const partial = name + PARTIAL;
      try {
        // Such tasks read on threads of their own, five at a time from a server. `File.downloadFileAsync` reads on the
        // one that the camera, the position and all other work with files need too: a long video would hold them up.
        await File.createDownloadTask(escaped(address), file(partial), { signal }).downloadAsync();
        if (!mayBePage) {
          const handle = file(partial).open(FileMode.ReadOnly);
          const beginning = handle.readBytes(BEGINNING);
          handle.close();
          refusePage(beginning);
        }
        await file(partial).move(file(name), { overwrite: true });
      } catch (error) {
        // Nobody may ask for this file again, and most of a film may be there.
        if (file(partial).exists) file(partial).delete();
        throw error;
      }
    },
    async remove(name) {
      file(name).delete();
    },
    has: async (name) => file(name).exists,
    changedAt: async (name) => file(name).lastModified ?? 0,
  };
}

export async function shownAddress(path: string): Promise<string | null> {
  const address = toAddress(path);
  return new File(address).exists ? address : null;
}

/** Opens the system's share sheet, which takes one file at a time. */
export async function shareFiles(files: readonly { fileName: string; filePath: string }[]): Promise<void> {
  for (const { fileName, filePath } of files) {
    await shareAsync(toAddress(filePath), { dialogTitle: fileName });
  }
}
