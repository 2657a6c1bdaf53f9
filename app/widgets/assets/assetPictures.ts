import type { FileChange } from '@/app/widgets/attachments/FileView';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import {
  attachmentIDs,
  withAttachmentReplaced,
  withoutAttachment,
} from '@/KorvaneLib/Database/tables/assets/attachmentList';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** The profile image first, then the attachments; each once. */
export async function readAssetFiles(
  asset: Pick<AssetDetails, 'assetImageID' | 'fileIDs'>,
): Promise<NewFile[]> {
  const ids = new Set([asset.assetImageID ?? [], asset.fileIDs].flat());
  const rows = await Promise.all([...ids].map((fileID) => tables.File.getEntity(fileID)));
  return rows.flatMap((row) => (row && !isTrue(row.deleted) ? [row] : []));
}

/** A picture may be both the profile image and an attachment: it goes as both. */
export async function deleteAssetFile(assetID: string, fileID: string): Promise<void> {
  await tables.Asset.changeEntity(assetID, (asset) => ({
    ...(asset.assetImageID === fileID && { assetImageID: null }),
    ...(attachmentIDs(asset).includes(fileID) && { fileIDs: withoutAttachment(asset, fileID) }),
  }));
}

/** The edited copy takes the old file's place, as the profile image and among the attachments. */
export function replaceAssetFile(assetID: string, oldFileID: string, newFile: NewFile): Promise<void> {
  return inTransaction(async ({ Asset, File }) => {
    await File.saveNewFiles([newFile]);
    await Asset.changeEntity(assetID, (asset) => ({
      ...(asset.assetImageID === oldFileID && { assetImageID: newFile.fileID }),
      ...(attachmentIDs(asset).includes(oldFileID) && {
        fileIDs: withAttachmentReplaced(asset, oldFileID, newFile.fileID!),
      }),
    }));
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
