import { ImageManipulator } from 'expo-image-manipulator';
import { Image } from 'react-native';

interface Size {
  width: number;
  height: number;
}

async function decodedSize(address: string): Promise<Size> {
  const work = ImageManipulator.manipulate(address);
  try {
    const picture = await work.renderAsync();
    const { width, height } = picture;
    picture.release();
    return { width, height };
  } finally {
    work.release();
  }
}

/** In pixels. Android measures a picture by fetching its file: one that stands in its address may have to be decoded. */
export function pictureSize(address: string): Promise<Size> {
  const fetched = new Promise<Size>((resolve, reject) =>
    // eslint-disable-next-line no-restricted-properties -- this is the one place
    Image.getSize(address, (width, height) => resolve({ width, height }), reject),
  );
  return address.startsWith('data:') ? fetched.catch(() => decodedSize(address)) : fetched;
}
