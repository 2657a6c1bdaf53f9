/*
 * Changes which files a task lists and which picture an asset or a component has. New files are
 * saved first and the row that refers to them is changed second, both inside one inTransaction
 * call. A task's files go through changeAttachments, and a picture goes through changePicture,
 * which leaves the last step to its caller.
 */
import { ImageType } from '@/app/constants/seededIDs';
import type { FileChange } from '@/app/widgets/attachments/FileView';
import { withIDReplaced } from '@/KorvaneLib/Database/conversions';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import type { NewFile } from '@/KorvaneLib/files/newFile';

const asTaskImage = (file: NewFile): NewFile => ({ ...file, imageTypeID: ImageType.taskImage.id });

function changeAttachments(
  taskID: string,
  added: readonly NewFile[],
  removedID?: string | null,
): Promise<void> {
  return inTransaction(async ({ File, Tasks }) => {
    await File.saveNewFiles(added.map((file) => ({ ...file, taskID })));
    // The new list is worked out from the row that changeEntity hands over, not from a list that a
    // screen read earlier. With ['1', '2'] stored, 1 removed and 3 added, it becomes ['2', '3'].
    await Tasks.changeEntity(taskID, ({ fileIDs }) => ({
      fileIDs: [...withIDReplaced(fileIDs, removedID), ...added.map(({ fileID }) => fileID)],
    }));
  });
}

export const addNewAttachments = (taskID: string, files: readonly NewFile[]): Promise<void> =>
  changeAttachments(
    taskID,
    files.map((file) => (file.contentType?.toLowerCase().includes('image') ? asTaskImage(file) : file)),
  );

/** An edited photo is a new file, which goes to the end of the list. The old file's row stays. */
export async function fileChanged(taskID: string, { fileID, deleted, file }: FileChange): Promise<void> {
  if (deleted) await changeAttachments(taskID, [], fileID);
  else if (file) await changeAttachments(taskID, [asTaskImage(file)], fileID);
}

async function changePicture(
  { deleted, file }: FileChange,
  link: (tables: Tables, fileID: string | null) => Promise<unknown>,
): Promise<void> {
  const picture = deleted ? null : file;
  // A change with neither a deletion nor a file ends here. Further on, a null picture means that
  // the link is to be cleared.
  if (!deleted && !picture) return;
  await inTransaction(async (tables) => {
    if (picture) await tables.File.saveNewFiles([asTaskImage(picture)]);
    await link(tables, picture?.fileID ?? null);
  });
}

/**
 * The first argument is the picture that the person saw, the second the one that takes its place.
 * If the asset has got another picture since, a deletion of the old one leaves that in place.
 */
export const onAssetImageChanged = (assetID: string, change: FileChange): Promise<void> =>
  changePicture(change, ({ Asset }, assetImageID) =>
    Asset.saveEdited({ assetID, assetImageID: change.fileID }, { assetID, assetImageID }),
  );

export const onComponentImageChanged = (componentID: string, change: FileChange): Promise<void> =>
  changePicture(change, ({ Components }, componentImageID) =>
    Components.saveEdited(
      { componentID, componentImageID: change.fileID },
      { componentID, componentImageID },
    ),
  );
