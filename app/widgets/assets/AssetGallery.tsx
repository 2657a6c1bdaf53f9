/*
 * Puts the attachment gallery into a window and stores what the person does there: adding,
 * editing, deleting and choosing the profile image. These handlers run their work through save,
 * which closes the window when a write fails. The ID of the profile image is kept as state,
 * because the gallery has to know the new one while the window stays open.
 */
import { useState } from 'react';

import { attempt } from '@/app/kit/hooks/useAction';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppDispatch } from '@/app/store/hooks';
import { setTaskDetailsAssetImage } from '@/app/store/taskDetailsActions';
import { AttachmentGallery } from '@/app/widgets/attachments/AttachmentGallery';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetDetails } from '@/KorvaneLib/Database/tables/assets/assetDetailsQuery';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { deleteAssetFile, replaceAssetFile } from './assetPictures';

interface AssetGalleryProps {
  asset: AssetDetails;
  /** Read once, before it opens. */
  files: readonly NewFile[];
  /**
   * Called for the back key, for the gallery's own back button and after a failed write.
   */
  onClose: () => void;
}

/** An asset's pictures and files in a window. Each change is stored at once. */
export function AssetGallery({ asset, files, onClose }: AssetGalleryProps) {
  const dispatch = useAppDispatch();
  const assetID = asset.assetID!;
  // Taken from the asset at the first render; from then on the handlers below keep it up to date.
  const [profileFileID, setProfileFileID] = useState(asset.assetImageID);

  // The gallery has shown the change already: left open after a failure, it would show what isn't stored.
  const save = async (place: string, work: () => Promise<unknown>) => {
    // The place becomes part of the action's name, such as "AssetGallery.edit".
    if (!(await attempt(`AssetGallery.${place}`, work))) onClose();
  };
  // Does nothing unless the changed file was the profile image. Null stands for a deleted one.
  const follow = (former: NewFile, fileID: string | null) => {
    if (!isSameID(former.fileID, profileFileID)) return;
    setProfileFileID(fileID);
    // No screen reads this: they follow the asset's table.
    dispatch(setTaskDetailsAssetImage(fileID));
  };

  return (
    <RenderModalView paddingTop={0} transparent={false} onBackPressed={onClose}>
      <AttachmentGallery
        files={files}
        scrollToFileID={profileFileID}
        profileFileID={profileFileID}
        onBackButtonPressed={onClose}
        onAddAttachments={(added) => save('add', () => tables.Asset.addAttachments(assetID, added))}
        onEditAttachment={({ oldFile, newFile }) =>
          save('edit', async () => {
            // Stored first: if this throws, follow is skipped and the state keeps the old ID.
            await replaceAssetFile(assetID, oldFile.fileID!, newFile);
            follow(oldFile, newFile.fileID!);
          })
        }
        onDeleteAttachment={(file) =>
          save('delete', async () => {
            await deleteAssetFile(assetID, file.fileID!);
            follow(file, null);
          })
        }
        setAsProfileImageClicked={(file) =>
          save('setProfile', async () => {
            await tables.Asset.setProfileImage(assetID, file);
            setProfileFileID(file.fileID!);
          })
        }
      />
    </RenderModalView>
  );
}
