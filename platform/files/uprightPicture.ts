import { SaveFormat } from 'expo-image-manipulator';

import { contentTypeOf } from './fileNames';
import { remakePicture } from './remakePicture';

/**
 * A camera held sideways notes that beside the pixels, and not everything that shows a picture reads the note. The
 * answer has its pixels turned. A picture that can't be decoded here is left as it is.
 */
export async function uprightPicture(base64: string, extension: string, source: string): Promise<string> {
  const address = base64 ? `data:${contentTypeOf(extension)};base64,${base64}` : source;
  try {
    const format = extension.toLowerCase() === 'png' ? SaveFormat.PNG : SaveFormat.JPEG;
    const saved = await remakePicture(address, { base64: true, compress: 0.9, format });
    if (saved.base64) return saved.base64;
  } catch (error) {
    if (!base64) throw error;
  }
  return base64;
}
