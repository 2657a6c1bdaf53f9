import { SaveFormat } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';

import { remakePicture, smallerSize } from '@/platform/files/remakePicture';
import { askAlone } from '@/platform/permissions';
import { discardPicked } from './discardPicked';
import { whileCameraIsOpen } from './lostPhotos';
import { PictureRefused } from './PictureRefused';
import { saveToGallery } from './saveToGallery';

export interface PictureRequest {
  from: 'camera' | 'library';
  kind: 'photo' | 'video' | 'any';
  several: boolean;
  withBase64: boolean;
  /** Whether the phone's gallery keeps what the camera takes. */
  keepInGallery: boolean;
}

/** A photo or video at an address that lasts until it is moved. */
export interface PickedPicture {
  uri: string;
  fileName: string | null;
  width: number;
  height: number;
  /** The content type. */
  type: string | null;
  /** In bytes, where it is known. */
  fileSize: number | null;
  base64: string | null;
}

const QUALITY = 0.75;
const LONGEST_VIDEO = 10;
const MOST = 15;

const mediaTypes: Record<PictureRequest['kind'], ImagePicker.MediaType[]> = {
  photo: ['images'],
  video: ['videos'],
  any: ['images', 'videos'],
};

/** Photos are made smaller here, and JPEG unless they are PNG: not everybody's device shows what a phone takes. */
async function fitted(asset: ImagePicker.ImagePickerAsset, withBase64: boolean): Promise<PickedPicture> {
  const { uri, width, height, base64 } = asset;
  const type = asset.mimeType ?? null;
  const picked = { fileName: asset.fileName ?? null, type, fileSize: asset.fileSize ?? null };
  const smaller = smallerSize(asset);
  const isPNG = type === 'image/png';
  const original = { ...picked, uri, width, height, base64: base64 ?? null };
  // Made anew, an animation would stand still. What has no width can't be decoded here.
  if (asset.type !== 'image' || type === 'image/gif' || width <= 0 || (isPNG && !smaller)) return original;
  const format = isPNG ? SaveFormat.PNG : SaveFormat.JPEG;
  const options = { compress: QUALITY, format, base64: withBase64 };
  // A phone may lack the memory for a photo of 100 million pixels, also at the next try: large is better than lost.
  const saved = await remakePicture(uri, options, smaller).catch(() => null);
  if (!saved) return original;
  // The picker's own copy, of some 4 MB.
  discardPicked(uri);
  return {
    ...picked,
    ...saved,
    type: isPNG ? type : 'image/jpeg',
    fileSize: null,
    base64: saved.base64 ?? null,
  };
}

async function allFitted(
  assets: readonly ImagePicker.ImagePickerAsset[],
  withBase64: boolean,
): Promise<PickedPicture[]> {
  const pictures: PickedPicture[] = [];
  for (const asset of assets) pictures.push(await fitted(asset, withBase64));
  return pictures;
}

/** Opens the phone's camera or its gallery. Gives null when the person picks nothing. */
export async function pickPictures(request: PictureRequest): Promise<PickedPicture[] | null> {
  const { from, kind, several, withBase64, keepInGallery } = request;
  const options: ImagePicker.ImagePickerOptions = {
    mediaTypes: mediaTypes[kind],
    // The file as it is. At less, Android makes a JPEG of it and still tells the old type.
    quality: 1,
    base64: withBase64,
    // Android's side of the library passes this over so far.
    videoMaxDuration: LONGEST_VIDEO,
  };
  if (from === 'library') {
    const result = await ImagePicker.launchImageLibraryAsync({
      ...options,
      allowsMultipleSelection: several,
      selectionLimit: several ? MOST : 1,
    });
    return result.canceled ? null : allFitted(result.assets, withBase64);
  }
  const { granted, canAskAgain } = await askAlone(ImagePicker.requestCameraPermissionsAsync);
  if (!granted) throw new PictureRefused(canAskAgain ? 'denied' : 'blocked');
  return whileCameraIsOpen(async () => {
    const result = await ImagePicker.launchCameraAsync(options).catch((error: Error & { code?: string }) => {
      if (error.code === 'ERR_MISSING_ACTIVITY_TO_HANDLE_INTENT') throw new PictureRefused('unavailable');
      // Up to Android 9 it asks for the storage as well.
      throw error.code === 'ERR_USER_REJECTED_PERMISSIONS' ? new PictureRefused('denied') : error;
    });
    if (result.canceled) return null;
    if (keepInGallery) await Promise.all(result.assets.map(({ uri }) => saveToGallery(uri)));
    return allFitted(result.assets, withBase64);
  });
}
