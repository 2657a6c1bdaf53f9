import { uprightPicture } from '../../../platform/files/uprightPicture';

/** A picture that waits for its marks. */
export interface PictureToEdit {
  contentType: 'image/png' | 'image/jpeg';
  /** Base64 text. */
  content: string;
  /** Gets the new content, or null when the person gives up. */
  end: (content: string | null) => void;
}

let open: PictureToEdit | null = null;
const listeners = new Set<() => void>();

function show(picture: PictureToEdit | null): void {
  open = picture;
  for (const listener of [...listeners]) listener();
}

/** For the host: the picture to edit now. */
export const openPicture = (): PictureToEdit | null => open;

/** For the host: called whenever `openPicture` changes. Gives the function that ends it. */
export function subscribeToPictures(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Lets the person draw and write on the picture at an address, and gives its new content as Base64 text: null when they
 * give up. Fails when the picture can't be read.
 */
export async function editPicture(
  address: string,
  extension: 'png' | 'jpeg' = 'jpeg',
): Promise<string | null> {
  const content = await uprightPicture('', extension, address);
  return new Promise((resolve) => {
    open?.end(null);
    const end = (edited: string | null) => {
      if (open?.end === end) show(null);
      resolve(edited);
    };
    show({ contentType: `image/${extension}`, content, end });
  });
}
