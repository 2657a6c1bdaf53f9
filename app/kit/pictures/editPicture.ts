import { pictureToEdit } from '@/platform/files/uprightPicture';

/** A picture that waits for its marks. */
export interface PictureToEdit {
  contentType: 'image/png' | 'image/jpeg';
  /** Base64 text; null while it is being read. */
  content: string | null;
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
export function editPicture<Kept>(
  address: string | Promise<string>,
  extension: 'png' | 'jpeg',
  keep: (content: string) => Promise<Kept>,
): Promise<Kept | null> {
  return new Promise((resolve, reject) => {
    open?.end(null);
    let hasEnded = false;
    const end = (finish: () => Promise<Kept> | null) => {
      if (hasEnded) return;
      hasEnded = true;
      Promise.resolve(finish())
        .finally(() => open === picture && show(null))
        .then(resolve, reject);
    };
    let picture: PictureToEdit = {
      contentType: `image/${extension}`,
      content: null,
      end: (edited) => end(() => (edited === null ? null : keep(edited))),
    };
    // At once: marks on a photo that was closed before they could be made would be lost.
    show(picture);
    Promise.resolve(address)
      .then((found) => pictureToEdit(found, extension))
      .then(
        (content) => {
          if (hasEnded) return;
          picture = { ...picture, content };
          show(picture);
        },
        (failure: unknown) => end(() => Promise.reject(failure as Error)),
      );
  });
}
