import { getContentTypeFromExtension, getFileExtension } from '@/app/constants/fileTypes';
import { editPicture } from '@/app/kit/pictures/editPicture';
import { translator } from '@/app/strings/translator';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { tables } from '@/KorvaneLib/Database/registry';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { shownAddress } from '@/platform/files';

/**
 * Lets the person draw on a stored photo. The result is a new file with an unsaved record of its own, made after the one
 * that is given: a file that the server has never changes. Null when the person gives up.
 */
export async function editPhoto(
  path: string | null | undefined,
  file?: NewFile | null,
): Promise<NewFile | null> {
  if (!path) return null;
  try {
    const stored = path.replace(/^file:\/\//, '');
    const fileExtension = file?.fileExtension || getFileExtension(stored) || 'jpeg';
    const address = shownAddress(stored).then((found) => found ?? path);
    return await editPicture(address, fileExtension === 'png' ? 'png' : 'jpeg', async (content) => {
      const record = await tables.File.getNewRecord();
      const { fileID, createdOn, updatedOn } = record;
      const url = await KorvaneNative.saveFile(fileID!, content, fileExtension, false);
      if (file) return { ...file, fileID, createdOn, updatedOn, url };
      const contentType = getContentTypeFromExtension(fileExtension);
      return { ...record, name: `${fileID}.${fileExtension}`, fileExtension, contentType, url };
    });
  } catch {
    throw new Error(translator('components.selectimage.unknown'));
  }
}
