import { Platform } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { reasonText } from '@/app/constants/reasons';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { takeIn } from '@/app/kit/hooks/takeIn';
import { textsOf, translator } from '@/app/strings/translator';
import { getFileFromSelectedImage, type NewFile } from '@/KorvaneLib/files/newFile';
import Korvane from '@/KorvaneLib/server/Korvane';
import { showAlert } from '@/platform/alerts';
import type { PictureRequest } from '@/platform/pickers/pickPictures';
import { ImageSource, type ImageSourceValue, selectPictures } from './selectImage';

export const tellNotAttached = (error: unknown): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.attachphotoerror'),
    reasonText(error) ?? (error as Error).message,
  );

/** Whether the phone's gallery keeps what the camera takes: a choice in the tools' settings. */
export async function savesToCameraRoll(): Promise<boolean> {
  const choice = await Korvane.getAsyncStorageBySession(AsyncStorageKeys.CAMERA_ROLL_PERMISSION);
  return choice !== 'false';
}

/** A phone's camera app takes either photos or videos. */
async function askWhatToTake(): Promise<PictureRequest['kind'] | null> {
  const text = textsOf('scenes.forms.attachphoto');
  const kinds = { photo: { text: text('takephoto') }, video: { text: text('takevideo') } };
  const cancel = { text: text('cancel'), style: 'cancel' } as const;
  const answer = await showAlert({
    title: translator('utils.alerts.title.attachphotoerror'),
    buttons: [kinds.photo, kinds.video, cancel],
    dismissable: true,
  });
  if (answer === kinds.photo) return 'photo';
  return answer === kinds.video ? 'video' : null;
}

/**
 * Lets the person take or choose a photo, or several photos and videos, and gives their unsaved records: an empty list
 * when nothing was picked, null when it failed. They have been told then. Whatever saves waits for it: see `takeIn`.
 */
export async function getPhotosFromPicker(
  source: ImageSourceValue,
  allowMultiSelection = false,
): Promise<NewFile[] | null> {
  try {
    const asks = allowMultiSelection && source === ImageSource.camera && Platform.OS !== 'web';
    const kind = asks ? await askWhatToTake() : allowMultiSelection ? 'any' : 'photo';
    if (!kind) return [];
    return await takeIn(async () => {
      const picked = await selectPictures({
        from: source,
        kind,
        several: allowMultiSelection,
        withBase64: false,
        keepInGallery: await savesToCameraRoll(),
      });
      return Promise.all((picked ?? []).map(getFileFromSelectedImage));
    });
  } catch (error) {
    tellNotAttached(error);
    return null;
  }
}
