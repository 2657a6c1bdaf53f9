/*
 * These tests run the file table, and the document list built on it, against a real database named
 * files.db that is made anew for each case. They cover queuing a signature, telling new files from
 * known ones, keeping the order of an ID list, and deciding which folders and documents are
 * listed. Several cases mix upper and lower case in IDs on purpose, because a match has to hold
 * whatever the casing.
 */
import { ImageType } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { getFilePath } from '@/platform/files';
import { getDocumentsList } from './documentQueries';

const { File, Tasks, Employee } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'files.db' }));
// The connection is closed before its file is deleted, and the next test then starts with empty
// tables and an empty queue.
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'files.db' });
});

test('a signature is kept on the device and queued without a body', async () => {
  const { fileID } = await File.saveSignatureFile('iVBORw0KGgo=');
  expect(await File.getEntity(fileID)).toMatchObject({
    fileExtension: 'png',
    contentType: 'image/png',
    imageTypeID: ImageType.signature.id,
    url: (await getFilePath(fileID!)).actualPath,
    name: null,
  });
  const { posts } = await databaseService.getPostables();
  expect(posts).toEqual([expect.objectContaining({ entityType: 'File', entityID: fileID, postBody: null })]);
});

test('of files old and new only the new ones are saved', async () => {
  await File.saveEntityLocally({ fileID: 'old', url: 'https://files.test/old' });
  const photo = await File.getNewRecord();
  // 'OLD' differs from the stored 'old' only in case, so it counts as known and its url 'lost?'
  // must not replace the stored one.
  await File.saveNewFiles([{ ...photo, fileID: 'OLD', url: 'lost?' }, photo]);
  // Saving the photo a second time must not queue it again: the last check expects exactly one
  // post.
  await File.saveNewFiles([photo]);
  // One that is queued, or whose own row hasn't come back, may exist here alone.
  await File.saveEntityLocally({ fileID: 'here', url: '/kept/here.jpeg' });
  expect(await File.findSent(['OLD', 'here', photo.fileID!])).toEqual(['old']);
  expect(await File.getEntity('old')).toMatchObject({ url: 'https://files.test/old', fileExtension: 'jpeg' });
  expect((await databaseService.getPostables()).posts.map((post) => post.entityID)).toEqual([photo.fileID]);
});

test('files come in the order of the list that names them', async () => {
  await File.saveData([{ fileID: 'a' }, { fileID: 'b' }, { fileID: 'c' }, { fileID: 'gone', deleted: 1 }]);
  // 'missing' has no row and 'gone' is deleted, so both drop out and the other three keep the
  // order of the request, not that of saving.
  const files = await File.getFiles(['c', 'missing', 'a', 'gone', 'b']);
  expect(files.map((file) => file.fileID)).toEqual(['c', 'a', 'b']);
  expect(await File.getFiles([])).toEqual([]);

  await Tasks.saveData([
    { taskID: 't', fileIDs: ['c', 'gone', 'a'], directlyResponsibleIndividualIDs: ['E1'] },
    { taskID: 'u', fileIDs: null },
  ]);
  expect((await File.getFilesForTask('t')).map((file) => file.fileID)).toEqual(['c', 'a']);
  expect(await File.getFilesForTask('u')).toEqual([]);
  // The task names 'E1'. The row 'e1' must match despite its case, while 'e' must not match as a
  // mere part of it.
  await Employee.saveData([{ employeeID: 'e1' }, { employeeID: 'e' }]);
  expect((await Employee.getEmployeesDirectlyResponsibleByTask('t')).map((row) => row.employeeID)).toEqual([
    'e1',
  ]);
});

test('a withdrawn document leaves its folder, and a live one in a deleted folder can still be reached', async () => {
  const folder = (fileCategoryID: string, categoryID: string | null, deleted: number) => ({
    fileCategoryID,
    name: fileCategoryID,
    categoryID,
    deleted,
  });
  await tables.FileCategoriesTable.saveData([
    folder('Safety', null, 1),
    folder('Ladders', 'Safety', 1),
    folder('Ropes', 'Safety', 1),
    folder('Empty', null, 0),
  ]);
  const document = (fileID: string, fileCategoryID: string | null, deleted = 0) => ({
    fileID,
    name: fileID,
    fileCategoryID,
    deleted,
    imageTypeID: ImageType.document.id,
  });
  await File.saveData([
    document('Rules', null),
    document('Rules of 2019', null, 1),
    document('Steps', 'Ladders'),
    document('Knots', 'Ropes', 1),
  ]);
  const names = async (folderID?: string) => (await getDocumentsList(folderID)).map(({ name }) => name);
  // 'Empty' is listed because it is live, even without documents. 'Safety' is deleted but stays,
  // since 'Ladders' below it holds the live 'Steps'.
  expect(await names()).toEqual(['Empty', 'Safety', 'Rules']);
  // 'Ropes' is deleted and its one document is too, so nothing keeps it in the list.
  expect(await names('Safety')).toEqual(['Ladders']);
  expect(await names('Ladders')).toEqual(['Steps']);
});
