import { SaveFormat, type SaveOptions } from 'expo-image-manipulator';

import { contentTypeOf } from './fileNames';
import { remakePicture, smallerSize } from './remakePicture';

const optionsFor = (extension: string): SaveOptions => ({
  base64: true,
  compress: 0.9,
  format: extension.toLowerCase() === 'png' ? SaveFormat.PNG : SaveFormat.JPEG,
});

/**
 * A camera held sideways notes that beside the pixels, and not everything that shows a picture reads the note. The
 * answer has its pixels turned. A picture that can't be decoded here is left as it is.
 */
export async function uprightPicture(base64: string, extension: string, source: string): Promise<string> {
  const address = base64 ? `data:${contentTypeOf(extension)};base64,${base64}` : source;
  try {
    const saved = await remakePicture(address, optionsFor(extension));
    if (saved.base64) return saved.base64;
  } catch (error) {
    if (!base64) throw error;
  }
  return base64;
}

/** The picture at an address, upright and as small as picked ones are: a web view takes no page of more than some 11 MB. */
export async function pictureToEdit(address: string, extension: string): Promise<string> {
  const options = optionsFor(extension);
  // As a text, the whole of a large one might not fit into the memory.
  const whole = await remakePicture(address, { ...options, base64: false, compress: 1 });
  const { base64 } = await remakePicture(whole.uri, options, smallerSize(whole));
  if (!base64) throw new Error('The picture has no content.');
  return base64;
}
