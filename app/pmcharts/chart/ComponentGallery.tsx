/*
 * Shows the files of one component in a gallery and writes each change through the Components
 * table. The component and its files are read together, and read again when either table changes,
 * so the gallery follows what is stored. Its handlers all go through one helper that closes the
 * window if storing fails.
 */
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { AttachmentGallery } from '@/app/widgets/attachments/AttachmentGallery';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/**
 * The picture's id comes first, ahead of the attachments, and is left out if there is none. A
 * component that isn't found has no picture and no file ids.
 */
async function readFiles(componentID: string) {
  const component = await tables.Components.getEntity(componentID);
  const imageID = component?.componentImageID;
  return {
    imageID,
    files: await tables.File.getFiles([...(imageID ? [imageID] : []), ...idsOf(component?.fileIDs)]),
  };
}

/**
 * The order of the spreads counts: the new record supplies the fields that the file lacks, and the
 * file's own values win over it.
 */
const whole = async (file: NewFile): Promise<WholeRow<FileRow>> => ({
  ...(await tables.File.getNewRecord()),
  ...file,
});

/** A component's picture and attachments, in a window. Each change is stored at once. */
export function ComponentGallery({ componentID, onClose }: { componentID: string; onClose: () => void }) {
  const { value, error, again } = useRead(
    () => readFiles(componentID),
    [componentID, useChanges('Components', 'File')],
  );
  // The gallery has shown the change already: left open after a failure, it would show what isn't stored.
  const store = async (work: () => Promise<unknown>) => {
    // A falsy result from attempt is taken as failure. Opening the gallery again then reads the
    // stored files afresh.
    if (!(await attempt('ComponentGallery.store', work))) onClose();
  };
  const { Components } = tables;

  // While the first read runs nothing is drawn. If it fails, a window with a retry appears, which
  // can still be left by going back.
  if (!value) {
    return error ? (
      <RenderModalView transparent={false} onBackPressed={onClose}>
        <ReadFailure again={again} />
      </RenderModalView>
    ) : null;
  }
  // Added files are all completed before the table is called, so if one of them fails, none is
  // passed on to be stored. An edited file is completed in the same way, while deleting and
  // choosing the picture take the file as the gallery gives it.
  return (
    <RenderModalView onBackPressed={onClose}>
      <AttachmentGallery
        files={value.files}
        profileFileID={value.imageID}
        allowMultipeAttachments
        onBackButtonPressed={onClose}
        onAddAttachments={(files) =>
          store(async () => Components.addAttachments(componentID, await Promise.all(files.map(whole))))
        }
        onEditAttachment={({ oldFile, newFile }) =>
          store(async () => Components.editFile(componentID, oldFile, await whole(newFile)))
        }
        onDeleteAttachment={(file) => store(() => Components.deleteFile(componentID, file))}
        setAsProfileImageClicked={(file) => store(() => Components.setProfileImage(componentID, file))}
      />
    </RenderModalView>
  );
}
