import { extensionFor } from '@/app/constants/fileTypes';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import type { ServerFile } from '@/KorvaneLib/server/KorvaneAPI';

/** A file that is on the device, as views hold it. */
export interface FileLoadedObject {
  /** The path by which it is shown and opened. */
  actualPath?: string | null;
  filePath?: string | null;
  contentType?: string | null;
  fileExtension?: string | null;
  /** The name that people know it by. */
  fileName?: string | null;
  name?: string | null;
}

/** Keeps what the server knows of a file, for days without a connection. */
async function rememberFile(fileID: string, { url, ...file }: ServerFile): Promise<void> {
  if (await tables.File.getEntity(fileID)) return;
  // Quietly: each of the many pictures of a list would have all others looked up again.
  await tables.File.saveData([{ ...(await tables.File.getNewRecord()), ...file, url, fileID }]);
}

async function onDevice(fileID: string, row: FileRow | null): Promise<FileLoadedObject | null> {
  const loaded = await KorvaneNative.getFilePath(fileID).catch(() => null);
  if (!loaded) return null;
  // On the device a file is named after its id.
  return {
    ...loaded,
    fileName: row?.name ?? loaded.fileName,
    contentType: row?.contentType ?? loaded.contentType,
  };
}

/** Finds a file by its id, on the device or else on the server. Null when neither can give it, and when it is deleted. */
export async function getFilePath(fileID: string | null | undefined): Promise<FileLoadedObject | null> {
  if (!fileID) return null;
  try {
    const row = await tables.File.getEntity(fileID);
    if (isSet(row?.deleted)) return null;
    const loaded = await onDevice(fileID, row);
    if (loaded) return loaded;
    const file = await Korvane.getFile(fileID);
    if (!file?.url || isSet(file.deleted)) return null;
    rememberFile(fileID, file).catch((error: unknown) =>
      reportDatabaseError(messageOf(error, 'rememberFile'), 'rememberFile'),
    );
    const fetched = await KorvaneNative.getFilePathFromURL(fileID, extensionFor(file), file.url);
    return {
      ...fetched,
      fileName: file.name ?? fetched.fileName,
      contentType: file.contentType ?? fetched.contentType,
    };
  } catch {
    // Offline, or gone: the view shows that there is no picture.
    return null;
  }
}
