/*
 * Stores the photo as a JPEG file, records it in the database and then tells the app's state. The
 * file is written first, because its record needs the resulting `url`. A failure at any step
 * rejects the promise before the dispatch, so the state keeps the former picture.
 */
import { type CurrentUser, updateProfileImageIDAction } from '@/app/store/currentUser';
import type { AppDispatch } from '@/app/store/rootReducer';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { FileExtensions } from '@/KorvaneLib/Database/tables/files/FileTable';

/** Makes a photo, given as Base64 text with its address, the user's picture. The one before stays as it is. */
export async function updateUserProfilePicture(
  { uri, data }: { uri: string; data: string },
  { userID, employeeID = null }: Pick<CurrentUser, 'userID' | 'employeeID'>,
  dispatch: AppDispatch,
): Promise<void> {
  const record = await tables.File.getNewRecord();
  const fileID = record.fileID!;
  const url = await KorvaneNative.saveFileWithRotation(fileID, data, FileExtensions.JPEG, false, uri);
  // One transaction for both rows, so that the user can't come to point at a file record that
  // wasn't saved.
  await inTransaction(async ({ File, User }) => {
    await File.saveEntity({ ...record, url, employeeID });
    await User.changeEntity(userID!, { profileImageID: fileID });
  });
  dispatch(updateProfileImageIDAction(fileID));
}
