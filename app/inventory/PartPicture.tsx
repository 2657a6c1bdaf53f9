import type { ImageSize } from '@/app/constants/images';
import { attempt } from '@/app/kit/hooks/useAction';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { pictureAfter } from '@/app/widgets/attachments/pictureAfter';
import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';

const savePicture = (productID: string, change: FileChange) =>
  inTransaction(async ({ File, Products }) => {
    if (change.file && !change.deleted) await File.saveNewFiles([change.file]);
    await Products.changeEntity(productID, ({ imageID }) => ({ imageID: pictureAfter(change, imageID) }));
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
