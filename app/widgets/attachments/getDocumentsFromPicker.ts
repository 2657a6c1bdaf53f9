import { showAutoDismissAlert } from '@/app/constants/alerts';
import { MenuIDs } from '@/app/constants/menus';
import { takeIn } from '@/app/kit/hooks/takeIn';
import { translator } from '@/app/strings/translator';
import { createFileFromSelectedDocument, type NewFile } from '@/KorvaneLib/files/newFile';
import { pickDocuments } from '@/platform/pickers/pickDocuments';
import { getPhotosFromPicker } from './getPhotosFromPicker';
import { isWithinLimits } from './isWithinLimits';
import { ImageSource } from './selectImage';

/** Lets the person choose documents and gives their unsaved records; none when it failed, which they have been told. */
export async function getDocumentsFromPicker(allowMultiSelection: boolean): Promise<NewFile[]> {
  try {
    return await takeIn(async () => {
      const picked = await pickDocuments(allowMultiSelection);
      const files = picked.map(({ fileCopyUri, size }) => ({ uri: fileCopyUri, size }));
      return isWithinLimits(files, 'size') ? Promise.all(picked.map(createFileFromSelectedDocument)) : [];
    });
  } catch (error) {
    showAutoDismissAlert(translator('utils.alerts.title.unknownerror'), (error as Error).message);
    return [];
  }
}

/** Does what an entry of the menus for attachments says. */
export async function getDocumentsOrPhotosFromPicker(menuID: string): Promise<NewFile[] | null> {
  const { camera, library } = ImageSource;
  if (menuID === MenuIDs.ADD_CAMERA) return getPhotosFromPicker(camera, true);
  if (menuID === MenuIDs.ADD_PHOTO) return getPhotosFromPicker(library, true);
  return getDocumentsFromPicker(true);
}
