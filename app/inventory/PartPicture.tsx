import type { ImageSize } from '@/app/constants/images';
import { attempt } from '@/app/kit/hooks/useAction';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { inTransaction } from '@/KorvaneLib/Database/registry';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';

const savePicture = (productID: string, { deleted, file }: FileChange) =>
  inTransaction(async ({ File, Products }) => {
    if (deleted) await Products.changeEntity(productID, { imageID: null });
    else if (file) {
      await File.saveNewFiles([file]);
      await Products.changeEntity(productID, { imageID: file.fileID });
    }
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
