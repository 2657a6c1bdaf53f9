/*
 * Shows a part's picture and writes a change of it to the file and product tables within one
 * transaction.
 */
import type { ImageSize } from '@/app/constants/images';
import { attempt } from '@/app/kit/hooks/useAction';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';

const savePicture = (productID: string, { fileID, deleted, file }: FileChange) =>
  inTransaction(async ({ File, Products }) => {
    // A deletion gives null, which skips the file and ends as `imageID: null` on the product.
    const picture = deleted ? null : file;
    // A change with neither a deletion nor a file stops here; further on it would clear the part's
    // picture.
    if (!deleted && !picture) return;
    if (picture) await File.saveNewFiles([picture]);
    // Comes after the file is saved, so the product never points to a file not yet written.
    await Products.saveEdited(
      { productID, imageID: fileID },
      { productID, imageID: picture?.fileID ?? null },
    );
  });

interface PartPictureProps {
  part: Pick<ProductRow, 'productID' | 'imageID'>;
  imageSize: ImageSize;
}

/** A part's picture, to look at, set, edit or remove. A change is stored at once. */
export const PartPicture = ({ part, imageSize }: PartPictureProps) => (
  <FileView
    fileID={part.imageID}
    imageSize={imageSize}
    imageTypeOnly
    onFileChangedEvent={(change) =>
      void attempt('PartPicture.save', () => savePicture(part.productID!, change))
    }
  />
);
