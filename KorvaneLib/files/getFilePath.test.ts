/*
 * Checks file lookup against a real table and database, with the server and the download mocked.
 * The steps of the one test depend on their order, since each starts from the rows and files that
 * earlier ones left.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { databaseService } from '@/platform/database';
import { saveFile } from '@/platform/files';
import { getFilePath } from './getFilePath';
import { getImage } from './getImage';

beforeAll(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'files.db' }));
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'files.db' });
});

test('a file is found on the device, else on the server, and known from then on', async () => {
  // With no answer from the server, the first lookup can succeed only with what is on the device.
  const server = jest.spyOn(Korvane, 'getFile').mockResolvedValue(null);
  // The content is saved as `plan` and the row as `PLAN`: the lookup has to match them whatever
  // the case.
  await saveFile('plan', Buffer.from('plan').toString('base64'), 'pdf', false);
  await tables.File.saveData([{ fileID: 'PLAN', name: 'Site plan.pdf', contentType: 'application/pdf' }]);
  expect(await getFilePath('plan')).toMatchObject({
    fileName: 'Site plan.pdf',
    actualPath: '/kept/plan.pdf',
  });
  expect(await getFilePath('photo')).toBeNull();

  // Serves one download only.
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('pixels'));
  const url = 'https://server.test/photo';
  server.mockResolvedValue({ fileID: 'photo', name: 'Pump.PNG', contentType: 'image/png', url });
  expect(await getFilePath('photo')).toMatchObject({ fileName: 'Pump.PNG', actualPath: '/copies/photo.png' });

  // From here the name and the pixels can come only from what the lookup before has kept.
  server.mockResolvedValue(null);
  expect(await getImage('photo')).toMatchObject({
    data: Buffer.from('pixels').toString('base64'),
    fileName: 'Pump.PNG',
  });

  // The office deletes it, and its content is still here.
  await tables.File.saveData([{ fileID: 'photo', deleted: 1 }]);
  expect([await getFilePath('photo'), await getImage('photo')]).toEqual([null, null]);
});
