/*
 * Gives the Base64 content of a picture with its path, type and name, first from the device and
 * then from the server. Either way KorvaneNative answers with JSON text, which `read` turns into
 * all but the name; that comes from the row or from the server's answer.
 */
import { getFileExtension } from '@/app/constants/fileTypes';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import type { LoadedImage } from '@/platform/files';

/** A picture with its content. */
export interface StoredImage {
  url: string;
  /** Base64 text. */
  data: string;
  filePath: string;
  contentType: string | null;
  fileName: string | null;
}

const read = (text: string): Omit<StoredImage, 'fileName'> => {
  const { actualPath, base64ImageStr, filePath, contentType } = JSON.parse(text) as LoadedImage;
  return { url: actualPath, data: base64ImageStr, filePath, contentType };
};

export async function getImageOnDevice(fileID: string): Promise<StoredImage | null> {
  const row = await tables.File.getEntity(fileID);
  if (isSet(row?.deleted)) return null;
  const text = await KorvaneNative.getFile(fileID).catch(() => null);
  if (!text) return null;
  return { ...read(text), fileName: row?.name ?? null };
}

/** The content of a picture, from the device or else from the server. Null when neither can give it, and when it is deleted. */
export async function getImage(fileID: string | null | undefined): Promise<StoredImage | null> {
  if (!fileID) return null;
  const onDevice = await getImageOnDevice(fileID);
  if (onDevice) return onDevice;
  // Null from the device can also mean that the row is deleted, so the row is looked at again: a
  // deleted picture must not be downloaded anew.
  const row = await tables.File.getEntity(fileID);
  if (isSet(row?.deleted)) return null;
  try {
    const file = await Korvane.getFile(fileID);
    if (!file?.url || isSet(file.deleted)) return null;
    // `||` passes over empty texts as well as nulls, down to 'jpeg', so that the native side gets
    // some extension or type.
    const extensionOrType = row?.fileExtension || getFileExtension(file.name) || file.contentType || 'jpeg';
    const text = await KorvaneNative.saveFileWithURL(fileID, file.url, extensionOrType);
    const fetched = read(text);
    return { ...fetched, contentType: file.contentType ?? fetched.contentType, fileName: file.name ?? null };
  } catch {
    return null;
  }
}
