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
    const former = (file?.fileExtension || getFileExtension(stored))?.toLowerCase();
    const format = former === 'png' ? 'png' : 'jpeg';
    // Of all other kinds of pictures the editor makes a JPEG.
    const fileExtension = former === 'jpg' ? former : format;
    const contentType = getContentTypeFromExtension(fileExtension);
    // Computers go by the end of its name.
    const renamed = (name: string | null | undefined) =>
      former && name?.toLowerCase().endsWith(`.${former}`)
        ? name.slice(0, -former.length) + fileExtension
        : name;
    const address = shownAddress(stored).then((found) => found ?? path);
    return await editPicture(address, format, async (content) => {
      const record = await tables.File.getNewRecord();
      const { fileID, createdOn, updatedOn } = record;
      const url = await KorvaneNative.saveFile(fileID!, content, fileExtension, false);
      const made = { fileID, createdOn, updatedOn, url, fileExtension, contentType };
      // With the address that the server has given to the former photo, documents would go on showing that one.
      const ofFormer = { urlForPdf: null, urlExpirationDateTime: null };
      return file
        ? { ...file, ...ofFormer, ...made, name: renamed(file.name) }
        : { ...record, ...made, name: `${fileID}.${fileExtension}` };
    });
  } catch {
    throw new Error(translator('components.selectimage.unknown'));
  }
}
