import { extensionFor } from '@/app/constants/fileTypes';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import Korvane from '@/KorvaneLib/server/Korvane';

/** The path of a file, downloaded when it isn't on the device yet. Null when the server can't be asked or has none. */
export async function getFilePathFromServer(
  file: Entity<FileRow>,
  signal?: AbortSignal,
): Promise<string | null> {
  const fileID = file.fileID!;
  const onDevice = await KorvaneNative.getFilePath(fileID).catch(() => null);
  if (onDevice) return onDevice.actualPath;
  const url = (await Korvane.getFile(fileID))?.url;
  if (!url) return null;
  return (await KorvaneNative.getFilePathFromURL(fileID, extensionFor(file), url, signal)).actualPath;
}
