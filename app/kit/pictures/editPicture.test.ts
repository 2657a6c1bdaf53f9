/*
 * Takes one picture from opening to keeping and lets a second one fail, with the reading mocked so
 * that the test decides when the content arrives.
 */
import { pictureToEdit } from '@/platform/files/uprightPicture';
import { editPicture, openPicture } from './editPicture';

jest.mock('@/platform/files/uprightPicture', () => ({ pictureToEdit: jest.fn() }));

test('a large picture stands open while it is read, and is kept once; one that cannot be read closes', async () => {
  let read!: (content: string) => void;
  jest.mocked(pictureToEdit).mockReturnValueOnce(new Promise((resolve) => (read = resolve)));
  const keep = jest.fn(async (content: string) => `kept ${content}`);
  const edited = editPicture('/kept/a.png', 'png', keep);
  // Nobody can close the photo under it any more, and lose the marks.
  expect(openPicture()).toMatchObject({ content: null });
  await Promise.resolve();
  read('pixels');
  // Runs after the waiting promise callbacks, so the content has reached the open picture by then.
  await new Promise(setImmediate);
  // Fetched again, because the content comes in a new object.
  const picture = openPicture()!;
  expect(picture.content).toBe('pixels');
  picture.end('marked');
  // The second call must not keep the picture twice.
  picture.end('marked');
  expect(await edited).toBe('kept marked');
  expect(keep).toHaveBeenCalledTimes(1);
  expect(openPicture()).toBeNull();

  jest.mocked(pictureToEdit).mockRejectedValueOnce(new Error('broken'));
  await expect(editPicture('/kept/b.png', 'png', keep)).rejects.toThrow('broken');
  expect(openPicture()).toBeNull();
});
