/*
 * Exercises the file store through its public functions, on the folders in memory and with `fetch`
 * replaced by prepared answers. Files go in by saving or downloading and are looked up by id,
 * which passes through the store's index of names. The later tests follow a download's life:
 * failing, being shared, given up, growing old and vanishing. Time is moved by replacing
 * `Date.now`, from which the store reckons a file's age.
 */
import {
  clearCachedFiles,
  getFile,
  getFilePath,
  getFilePathFromURL,
  openStoredFile,
  saveFile,
  saveFileWithRotation,
  shownAddress,
} from '.';
import { appFolder } from './appFolder';
import { fileName } from './fileNames';

const text = (content: string) => Buffer.from(content).toString('base64');

// In the first row each slash becomes `_`, and then the leading `..` does too, which gives
// `__.._databases_`. A slash in the second value makes it a content type: `../../x` is unknown and
// ends as `bin`, `image/png` as `png`.
test.each([
  ['../../databases/KorvaneMaster', 'db', '__.._databases_KorvaneMaster.db'],
  ['..', 'jpeg', '_.jpeg'],
  ['a\\b%2Fc', '..png', 'a_b_2Fc._png'],
  ['photo', '../../x', 'photo.bin'],
  ['', '', '_.bin'],
  ['Service Ticket #12/3', 'pdf', 'Service Ticket _12_3.pdf'],
  ['6f9619ff', 'image/png', '6f9619ff.png'],
])('the file of %p with extension %p stays inside its folder', (id, extension, expected) => {
  expect(fileName(id, extension)).toBe(expected);
});

test('an attached file is found again by its id in any letter case, and read as the server gets it', async () => {
  const path = await saveFile('AB-12', text('signature'), 'png', false);
  expect(path).toContain('AB-12.png');
  expect(await getFilePath('ab-12')).toMatchObject({ actualPath: path, contentType: 'image/png' });
  expect(JSON.parse(await getFile('AB-12')).base64ImageStr).toBe(text('signature'));
  // Nine bytes for the nine letters of "signature"; its base64 text would have twelve.
  expect(await openStoredFile('ab-12')).toMatchObject({ size: 9 });
  expect(await openStoredFile('unknown')).toBeNull();
  await expect(getFilePath('unknown')).rejects.toThrow('not on this device');
});

test('a photo that cannot be decoded here is stored as it is', async () => {
  await saveFileWithRotation('photo', text('odd'), 'jpeg', false, '');
  expect(JSON.parse(await getFile('photo')).base64ImageStr).toBe(text('odd'));
});

// The first two types end in `htm` or `html` once the part after the semicolon is cut off, so
// their content isn't checked. The last two are checked and must pass. Doubling with each of 40
// comments would come to about a million million steps.
test.each([
  ['htm', '<html>'],
  ['text/html; charset=utf-8', '<!doctype html>'],
  ['xls', '<html xmlns:x="urn:schemas-sheet">'],
  // Each comment must not double the time that the look takes.
  ['svg', `${'<!---->'.repeat(40)}<svg>`],
])('a page is kept where one was asked for: %s', async (type, content) => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response(content));
  // Nothing is expected afterwards because a refused page would reject here and fail the test.
  await getFilePathFromURL(`page ${content}`, type, 'http://server/page');
});

test('a failed download leaves nothing behind; old copies go, and so do attachments that the server has and nobody sees', async () => {
  const fetching = jest.spyOn(globalThis, 'fetch');
  fetching.mockResolvedValueOnce(new Response('', { status: 500 }));
  await expect(getFilePathFromURL('plan', 'pdf', 'http://server/plan')).rejects.toThrow('500');
  await expect(getFilePath('plan')).rejects.toThrow();
  for (const page of ['<!DOCTYPE html><p>Welcome', '\ufeff <!-- 1 -->\n<HTML lang="en">']) {
    fetching.mockResolvedValueOnce(new Response(page));
    await expect(getFilePathFromURL('plan', 'pdf', 'http://server/plan')).rejects.toThrow('page');
  }
  await expect(getFilePath('plan')).rejects.toThrow();
  fetching.mockResolvedValueOnce(new Response('plan'));
  // Resets the count of calls but keeps the answer queued above. That answer serves one call,
  // which the two requests below have to share.
  fetching.mockClear();
  const fetchPlan = () => getFilePathFromURL('plan', 'pdf', 'http://server/plan');
  await Promise.all([fetchPlan(), fetchPlan()]);
  expect(fetching).toHaveBeenCalledTimes(1);
  await saveFile('kept', text('kept'), 'png', false);
  await saveFile('Sent', text('sent'), 'png', false);
  // Asking for the address marks the path as shown, which spares the file below although
  // `findSent` reports it as sent.
  await shownAddress(await saveFile('seen', text('seen'), 'png', false));
  const findSent = async (ids: string[]) => ids.filter((id) => id !== 'kept');

  await clearCachedFiles(findSent);
  const now = Date.now();
  const pass = (days: number) => jest.spyOn(Date, 'now').mockReturnValue(now + days * 24 * 60 * 60 * 1000);
  // Days count from `now`, not from the last step. Use on day 20 saves both files on day 40, when
  // they are older than the 30 days allowed. "plan" is used again on day 40, so by day 71 it has
  // been idle for 31 days and "sent" for 51.
  pass(20);
  await getFilePath('plan');
  await getFilePath('sent');
  pass(40);
  await clearCachedFiles(findSent);
  await getFilePath('plan');
  pass(71);
  await clearCachedFiles(findSent);
  await expect(getFilePath('plan')).rejects.toThrow();
  await expect(getFilePath('sent')).rejects.toThrow();
  expect(await appFolder('copies').names()).toEqual([]);
  await getFilePath('kept');
  await getFilePath('seen');
});

test('a download ends with the last of those who wait for it, and begins anew for the next', async () => {
  const signals: AbortSignal[] = [];
  const fetching = jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise((_resolve, reject) => {
        signals.push(options!.signal!);
        options!.signal!.addEventListener('abort', () => reject(new Error('aborted')));
      }),
  );
  const [one, other] = [new AbortController(), new AbortController()];
  const fetchFilm = (signal?: AbortSignal) => getFilePathFromURL('film', 'mp4', 'http://server/film', signal);
  const waiting = Promise.allSettled([fetchFilm(one.signal), fetchFilm(other.signal)]);
  one.abort();
  // The download starts some promises later. Without this pause `signals` would still be empty,
  // and the answer queued below would go to the first download.
  await new Promise(setImmediate);
  expect(signals.map(({ aborted }) => aborted)).toEqual([false]);
  // The last taker leaves, which aborts the shared download. The next request sees that and starts
  // its own, which waits until the old one has settled.
  other.abort();
  fetching.mockResolvedValueOnce(new Response('film'));
  expect((await fetchFilm()).fileExtension).toBe('mp4');
  expect((await waiting).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
});

test('a copy that the phone has cleared is fetched again', async () => {
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('manual'));
  const { fileName: name } = await getFilePathFromURL('manual', 'pdf', 'http://server/manual');
  await getFilePath('manual');
  // Removed behind the store's back, so its index still lists the name. `find` asks the folder
  // whether a copy is there and drops the stale entry.
  await appFolder('copies').remove(name);
  await expect(getFilePath('manual')).rejects.toThrow('not on this device');
});
