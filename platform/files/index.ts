import type { StoredContent } from '@/platform/transfer/request';
import { appFolder, shareFiles, shownAddress as findShownAddress, type Place } from './appFolder';
import { contentTypeOf, extensionOf, fileName, fileStem } from './fileNames';
import { uprightPicture } from './uprightPicture';
import { forgetUse, noteUse, usedAt } from './uses';

export interface LoadedFile {
  actualPath: string;
  filePath: string;
  contentType: string;
  fileExtension: string;
  fileName: string;
}

export interface LoadedImage {
  actualPath: string;
  filePath: string;
  base64ImageStr: string;
  contentType: string;
}

/** Files that can be fetched stay long enough to be there on a day without a connection. */
const LIFETIME = 30 * 24 * 60 * 60 * 1000;

const folders = { kept: appFolder('kept'), copies: appFolder('copies') };

interface Found {
  place: Place;
  name: string;
}

/** Names by lower-case id, read once: only this module writes to the folders. */
const indexes: Partial<Record<Place, Promise<Map<string, string>>>> = {};

const idOf = (name: string): string => name.slice(0, name.lastIndexOf('.')).toLowerCase();

function indexOf(place: Place): Promise<Map<string, string>> {
  return (indexes[place] ??= folders[place].names().then(
    (names) => new Map(names.map((name) => [idOf(name), name])),
    (error: unknown) => {
      delete indexes[place];
      throw error;
    },
  ));
}

async function find(fileID: string): Promise<Found | null> {
  for (const place of ['kept', 'copies'] as const) {
    const index = await indexOf(place);
    const id = fileStem(fileID).toLowerCase();
    const name = index.get(id);
    if (!name) continue;
    // The phone clears copies by itself when it needs the room.
    if (place === 'kept' || (await folders[place].has(name))) return { place, name };
    index.delete(id);
  }
  return null;
}

async function findOrFail(fileID: string): Promise<Found> {
  const found = await find(fileID);
  if (!found) throw new Error('The file is not on this device.');
  void noteUse(found.name);
  return found;
}

async function store(place: Place, name: string, write: () => Promise<void>): Promise<Found> {
  const index = await indexOf(place);
  await write();
  index.set(idOf(name), name);
  return { place, name };
}

const pathOf = ({ place, name }: Found): string => folders[place].path(name);
const extensionOfName = (name: string): string => name.slice(name.lastIndexOf('.') + 1);

function loadedFile(found: Found): LoadedFile {
  const fileExtension = extensionOfName(found.name);
  return {
    actualPath: pathOf(found),
    filePath: pathOf(found),
    contentType: contentTypeOf(fileExtension),
    fileExtension,
    fileName: found.name,
  };
}

async function loadedImage(found: Found): Promise<string> {
  const image: LoadedImage = {
    actualPath: pathOf(found),
    filePath: pathOf(found),
    base64ImageStr: await folders[found.place].readBase64(found.name),
    contentType: contentTypeOf(extensionOfName(found.name)),
  };
  return JSON.stringify(image);
}

/** Writes a file and answers its path. `isCopy`: made to be shared, so it needn't stay. */
export async function saveFile(
  fileID: string,
  base64: string,
  extension: string,
  isCopy: boolean,
): Promise<string> {
  const place = isCopy ? 'copies' : 'kept';
  const name = fileName(fileID, extension);
  return pathOf(await store(place, name, () => folders[place].writeBase64(name, base64)));
}

/** Takes in a file that a picker or the camera has left at an address, and answers its path. */
export async function takeFile(fileID: string, address: string, extension: string): Promise<string> {
  const name = fileName(fileID, extension);
  return pathOf(await store('kept', name, () => folders.kept.take(name, address)));
}

/** Writes a photo the right way up, whatever way the camera was held. Without content the source is read. */
export async function saveFileWithRotation(
  fileID: string,
  base64: string,
  extension: string,
  isCopy: boolean,
  source: string,
): Promise<string> {
  return saveFile(fileID, await uprightPicture(base64, extensionOf(extension), source), extension, isCopy);
}

interface FileDownload {
  found: Promise<Found>;
  /** Those who wait for it. It ends with the last of them. */
  takers: number;
  stop: AbortController;
}

const downloads = new Map<string, FileDownload>();

function startDownload(name: string, address: string, mayBePage: boolean): FileDownload {
  const stop = new AbortController();
  const write = () => folders.copies.download(name, address, mayBePage, stop.signal);
  // One that was given up may still be clearing away its part of the file.
  const before = Promise.allSettled([downloads.get(name)?.found]);
  const found = before
    .then(() => store('copies', name, write))
    .finally(() => downloads.get(name) === download && downloads.delete(name));
  const download: FileDownload = { found, takers: 0, stop };
  downloads.set(name, download);
  return download;
}

/** A list may show one picture in many rows, which all ask for it at once: two downloads would write into one file. */
async function fetchCopy(
  fileID: string,
  address: string,
  extensionOrType: string,
  signal?: AbortSignal,
): Promise<Found> {
  if (signal?.aborted) throw new Error('Nobody waits for the file any more.');
  const name = fileName(fileID, extensionOrType);
  const running = downloads.get(name);
  const mayBePage = /html?$/i.test(extensionOrType.split(';')[0]!);
  const download =
    running && !running.stop.signal.aborted ? running : startDownload(name, address, mayBePage);
  download.takers += 1;
  signal?.addEventListener('abort', () => {
    download.takers -= 1;
    if (download.takers === 0) download.stop.abort();
  });
  return download.found;
}

/** Downloads a file and answers a `LoadedImage` as JSON text. */
export async function saveFileWithURL(
  fileID: string,
  address: string,
  extensionOrType: string,
): Promise<string> {
  return loadedImage(await fetchCopy(fileID, address, extensionOrType));
}

/** A `LoadedImage` as JSON text. Fails when the file isn't on the device. */
export async function getFile(fileID: string): Promise<string> {
  return loadedImage(await findOrFail(fileID));
}

/** Fails when the file isn't on the device. */
export async function getFilePath(fileID: string): Promise<LoadedFile> {
  return loadedFile(await findOrFail(fileID));
}

export async function getFilePathFromURL(
  fileID: string,
  extension: string,
  address: string,
  signal?: AbortSignal,
): Promise<LoadedFile> {
  return loadedFile(await fetchCopy(fileID, address, extension, signal));
}

/** The content of a file that was attached here, for the server; null when it isn't on the device. */
export async function openStoredFile(fileID: string): Promise<StoredContent | null> {
  const found = await find(fileID);
  return found && folders[found.place].open(found.name);
}

/** Takes the JSON text of a list of {fileName, filePath}. */
export async function shareFile(files: string): Promise<void> {
  await shareFiles(JSON.parse(files));
}

/** Paths of what has been on the screen since the app was started, and may be there still. */
const shown = new Set<string>();

/** The address under which a view shows the file, or null when there is none. */
export function shownAddress(path: string): Promise<string | null> {
  shown.add(path);
  return findShownAddress(path);
}

async function clear(place: Place, names: readonly string[]): Promise<void> {
  const index = await indexOf(place);
  for (const name of names) {
    const lastUse = Math.max(await folders[place].changedAt(name), await usedAt(name));
    if (Date.now() - lastUse < LIFETIME) continue;
    if (shown.has(folders[place].path(name))) continue;
    await folders[place].remove(name);
    index.delete(idOf(name));
    await forgetUse(name);
  }
}

/**
 * Removes copies that nobody has used for a while. Files that were made here go in the same way once the server has
 * them: `findSent` tells which of some ids that is true of. Without it they all stay.
 */
export async function clearCachedFiles(
  findSent: (fileIDs: string[]) => Promise<readonly string[]> = async () => [],
): Promise<void> {
  await clear('copies', await folders.copies.names());
  const kept = await indexOf('kept');
  const sent = await findSent([...kept.keys()]);
  await clear(
    'kept',
    sent.flatMap((fileID) => kept.get(fileID.toLowerCase()) ?? []),
  );
}
