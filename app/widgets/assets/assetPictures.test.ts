/*
 * Follows one picture, used as profile image and as attachment, through a replacement, a late
 * deletion and a real one.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { deleteAssetFile, replaceAssetFile, saveAssetPhoto } from './assetPictures';

withDatabase();

test('a picture that is profile image and attachment is replaced, and deleted, as both', async () => {
  const pictures = async () => {
    const { assetImageID, fileIDs } = (await tables.Asset.getAssetData('a'))!;
    return [assetImageID, fileIDs];
  };
  // The spellings "OLD" and "Old" differ from the "old" used below, so the test also shows that
  // IDs match whatever their case.
  await tables.Asset.saveEntitiesLocally([
    { assetID: 'a', unitID: 'A', assetImageID: 'OLD', fileIDs: '["Old","other"]' },
  ]);

  await replaceAssetFile('a', 'old', { ...(await tables.File.getNewRecord()), fileID: 'new' });
  expect(await pictures()).toEqual(['new', ['new', 'other']]);
  // Somebody has taken another one since the deleted one was opened.
  await saveAssetPhoto('a', { fileID: 'old', deleted: true });
  expect(await pictures()).toEqual(['new', ['new', 'other']]);
  // This ID is the current one, so it goes from both places.
  await deleteAssetFile('a', 'new');
  expect(await pictures()).toEqual([null, ['other']]);
});
