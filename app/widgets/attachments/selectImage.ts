import { type TextIn, translator } from '@/app/strings/translator';
import { type PickedPicture, pickPictures, type PictureRequest } from '@/platform/pickers/pickPictures';
import { PictureRefused } from '@/platform/pickers/PictureRefused';
import { isWithinLimits } from './isWithinLimits';

/** Where photos come from. */
export const ImageSource = { camera: 'camera', library: 'library' } as const;

export type ImageSourceValue = (typeof ImageSource)[keyof typeof ImageSource];

export type SelectImageObject = PickedPicture;

const failure = (key: TextIn<'components.selectimage'>) =>
  new Error(translator(`components.selectimage.${key}`));

/** The photos or videos that a person picks; null when none. Fails with a message that can be shown. */
export async function selectPictures(request: PictureRequest): Promise<SelectImageObject[] | null> {
  const picked = await pickPictures(request).catch((error: unknown) => {
    if (error instanceof PictureRefused) throw failure(`camera${error.reason}`);
    throw error instanceof Error && error.message ? error : failure('unknown');
  });
  if (!picked) return null;
  if (picked.length === 0) throw failure('unknown');
  if (picked.some(({ uri, base64 }) => !uri || (request.withBase64 && !base64))) throw failure('unknownfile');
  const files = picked.map(({ uri, fileSize }) => ({ uri, size: fileSize }));
  return isWithinLimits(files, 'count') ? picked : [];
}

/** One photo, with its content if that is asked for; null when the person picks none. */
export async function selectImage(
  source: ImageSourceValue,
  saveToPhotos: boolean,
  withBase64: boolean,
): Promise<SelectImageObject | null> {
  const picked = await selectPictures({
    from: source,
    kind: 'photo',
    several: false,
    withBase64,
    keepInGallery: saveToPhotos,
  });
  return picked?.[0] ?? null;
}
