import { ImageManipulator, type ImageResult, type SaveOptions } from 'expo-image-manipulator';

/** The longer side of what people attach and edit, in pixels. */
const LARGEST = 2000;

/** What `remakePicture` takes to make a picture that small; undefined when it is so already. */
export function smallerSize({ width, height }: { width: number; height: number }) {
  if (Math.max(width, height) <= LARGEST) return undefined;
  return width > height ? { width: LARGEST } : { height: LARGEST };
}

/**
 * Decodes a picture and writes it anew, in another size if one is given. Decoded pictures are large: the memory is given
 * back at once, and callers take several pictures one after another.
 */
export async function remakePicture(
  address: string,
  options: SaveOptions,
  size?: { width: number } | { height: number },
): Promise<ImageResult> {
  const work = ImageManipulator.manipulate(address);
  try {
    const picture = await (size ? work.resize(size) : work).renderAsync();
    try {
      return await picture.saveAsync(options);
    } finally {
      picture.release();
    }
  } finally {
    work.release();
  }
}
