/**
 * The browser's engine keeps its databases in a pool of files with names of their own, in one folder of the
 * origin's private storage. It opens them all when it starts, and can't add any while it runs. Each begins with
 * the path of the database that it holds; a free one begins with a zero.
 */
const FOLDER = 'expo-sqlite';
const PATH_LENGTH = 512;
/** A database takes two files while it is written to. */
const FREE_FILES = 16;
const HEADER_LENGTH = 4096;
const CHECKSUM_AT = 516;
const CHECKSUM_OF_FREE_FILE = [0xfecc5f80, 0xaccec037];

async function folder(): Promise<FileSystemDirectoryHandle> {
  const root = await navigator.storage.getDirectory();
  return root.getDirectoryHandle(FOLDER, { create: true });
}

async function files(): Promise<FileSystemFileHandle[]> {
  const handles: FileSystemFileHandle[] = [];
  const entries = (await folder()) as unknown as { values(): AsyncIterable<FileSystemFileHandle> };
  for await (const handle of entries.values()) handles.push(handle);
  return handles;
}

async function databaseIn(handle: FileSystemFileHandle): Promise<string> {
  const head = await (await handle.getFile()).slice(0, PATH_LENGTH).text();
  return decodeURIComponent(head.split('\0', 1)[0] ?? '').replace(/^\//, '');
}

/** The names of all databases, and of the files beside them that the engine keeps for a while. */
export async function listBrowserDatabases(): Promise<string[]> {
  return (await Promise.all((await files()).map(databaseIn))).filter(Boolean);
}

/** The content of a database, without what the engine writes before it. */
export async function readBrowserDatabase(fileName: string): Promise<Blob | null> {
  for (const handle of await files()) {
    if ((await databaseIn(handle)) === fileName) return (await handle.getFile()).slice(HEADER_LENGTH);
  }
  return null;
}

async function isFree(handle: FileSystemFileHandle): Promise<boolean> {
  try {
    // Without its old data, which would be copied first. The file itself changes only when a writer is closed.
    await (await handle.createWritable({ keepExistingData: false })).abort();
    return true;
  } catch (error) {
    return (error as Error).name !== 'NoModificationAllowedError';
  }
}

/** Waits until no engine holds the files: that of a page just left may still be at its last write. */
export async function waitForRelease(timeoutMilliseconds: number): Promise<boolean> {
  const handles = await files();
  const deadline = Date.now() + timeoutMilliseconds;
  while (!(await Promise.all(handles.map(isFree))).every(Boolean)) {
    if (Date.now() > deadline) return false;
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  return true;
}

/** To be called before the engine starts: the databases that it can make until the next start need files. */
export async function addFreeFiles(): Promise<void> {
  const free = (await Promise.all((await files()).map(databaseIn))).filter((name) => name === '').length;
  const header = new Uint8Array(HEADER_LENGTH);
  header.set(new Uint8Array(Uint32Array.from(CHECKSUM_OF_FREE_FILE).buffer), CHECKSUM_AT);
  const target = await folder();
  await Promise.all(
    Array.from({ length: Math.max(0, FREE_FILES - free) }, async () => {
      const handle = await target.getFileHandle(crypto.randomUUID(), { create: true });
      const writable = await handle.createWritable();
      await writable.write(header);
      await writable.close();
    }),
  );
}
