import { pictureToEdit } from '@/platform/files/uprightPicture';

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
 * Lets the person draw and write on the picture at an address. `keep` gets the new content as Base64 text, and the picture
 * stays open until it is kept: closed before, it would look as it was. Gives what `keep` gave, or null when the person
 * gives up. Fails when the picture can't be read or kept.
 */
export async function editPicture<Kept>(
  address: string,
  extension: 'png' | 'jpeg',
  keep: (content: string) => Promise<Kept>,
): Promise<Kept | null> {
  const content = await pictureToEdit(address, extension);
  return new Promise((resolve, reject) => {
    open?.end(null);
    let hasEnded = false;
    const picture: PictureToEdit = {
      contentType: `image/${extension}`,
      content,
      end(edited) {
        if (hasEnded) return;
        hasEnded = true;
        const close = () => open === picture && show(null);
        Promise.resolve(edited === null ? null : keep(edited))
          .finally(close)
          .then(resolve, reject);
      },
    };
    show(picture);
  });
}
