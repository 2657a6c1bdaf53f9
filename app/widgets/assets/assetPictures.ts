import type { FileChange } from '@/app/widgets/attachments/FileView';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import { withPictureReplaced } from '@/KorvaneLib/Database/tables/assets/pictures';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** The profile image first, then the attachments; each once. */
export async function readAssetFiles(
  asset: Pick<AssetDetails, 'assetImageID' | 'fileIDs'>,
): Promise<NewFile[]> {
  return tables.File.getFiles([asset.assetImageID ?? [], asset.fileIDs].flat());
}

export async function deleteAssetFile(assetID: string, fileID: string): Promise<void> {
  await tables.Asset.changeEntity(assetID, (asset) => withPictureReplaced(asset, 'assetImageID', fileID));
}

/** The edited copy takes the old file's place, as the profile image and among the attachments. */
export function replaceAssetFile(assetID: string, oldFileID: string, newFile: NewFile): Promise<void> {
  return inTransaction(async ({ Asset, File }) => {
    await File.saveNewFiles([newFile]);
    await Asset.changeEntity(assetID, (asset) =>
      withPictureReplaced(asset, 'assetImageID', oldFileID, newFile.fileID!),
    );
  });
}

/** Stores what a person did in the photo screen of an asset's profile image. */
export async function saveAssetPhoto(assetID: string, { fileID, deleted, file }: FileChange): Promise<void> {
  if (deleted) return fileID ? deleteAssetFile(assetID, fileID) : undefined;
  if (!file?.fileID) return;
  await inTransaction(async ({ Asset, File }) => {
    await File.saveNewFiles([file]);
    await Asset.setAssetImage(assetID, file.fileID!);
  });
}
