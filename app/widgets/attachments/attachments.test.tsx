/*
 * Checks how attachments are shown, opened, picked, edited and deleted, mostly by rendering a
 * component and pressing what a person would press. The file lookup, the picture editor and the
 * pickers are mocked, so each test decides what they answer and when; records and kept files go
 * through a database that is made for this run. Alerts are read and answered by one helper, which
 * also clears them away for the next step.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Modal, ScrollView, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { LastingWindowHost } from '@/app/kit/windows/LastingWindow';
import { tables } from '@/KorvaneLib/Database/registry';
import { type FileLoadedObject, getFilePath } from '@/KorvaneLib/files/getFilePath';
import { connectionStateSubject } from '@/KorvaneLib/server/connection';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { getFile } from '@/platform/files';
import { pickDocuments } from '@/platform/pickers/pickDocuments';
import { type PickedPicture, pickPictures } from '@/platform/pickers/pickPictures';
import { PictureRefused } from '@/platform/pickers/PictureRefused';
import { AttachmentGallery } from './AttachmentGallery';
import { editPhoto } from './editPhoto';
import { type FileChange, FileView } from './FileView';
import { getDocumentsFromPicker } from './getDocumentsFromPicker';
import { getPhotosFromPicker } from './getPhotosFromPicker';
import { ThumbnailStrip } from './ThumbnailStrip';

jest.mock('@/KorvaneLib/files/getFilePath', () => ({ getFilePath: jest.fn() }));
// Instead of a drawing, the editor hands on the name of the format it was asked for, in base64.
// What is stored thus tells which format was requested.
jest.mock('@/app/kit/pictures/editPicture', () => ({
  editPicture: (_address: unknown, format: string, keep: (content: string) => unknown) => keep(btoa(format)),
}));
// The picked addresses are made up, so there is nothing behind them to discard.
jest.mock('@/platform/pickers/discardPicked', () => ({ discardPicked: jest.fn() }));
jest.mock('@/platform/pickers/pickDocuments', () => ({ pickDocuments: jest.fn() }));
jest.mock('@/platform/pickers/pickPictures', () => ({ pickPictures: jest.fn() }));

// The database has to be there before the first test that saves a row or keeps a file.
beforeAll(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'attachments.db' }));
// Closed before it is deleted, so that no open connection holds on to the file.
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'attachments.db' });
});

/** The message of the alert that stands there, answered with one of its buttons. */
function told(button?: string) {
  // Without a fitting button name the first button is pressed, which is enough for alerts that
  // merely tell something. The alert is kept in a variable because answering takes it away before
  // its message is returned. Null means that no alert stood there.
  const alert = currentAlert();
  if (alert) {
    const pressed = alert.buttons.find(({ text }) => text === button) ?? alert.buttons[0]!;
    act(() => answerAlert(alert, pressed));
  }
  return alert?.message ?? null;
}

test('a picture that comes late does not take the place of the one asked for since', async () => {
  // Holds the resolver of each lookup under its file id, so the test can let them answer in any
  // order.
  const answers: Record<string, (file: FileLoadedObject) => void> = {};
  jest.mocked(getFilePath).mockImplementation((id) => new Promise((resolve) => (answers[id!] = resolve)));
  const view = (fileID: string) => <FileView fileID={fileID} imageSize={ImageSizes.medium} showNames />;
  const { rerender } = render(view('first'));
  await waitFor(() => expect(answers).toHaveProperty('first'));
  rerender(view('second'));
  await waitFor(() => expect(answers).toHaveProperty('second'));
  const document = (fileName: string) => ({
    actualPath: `/kept/${fileName}`,
    contentType: 'text/plain',
    fileName,
  });
  // The later request is answered first. The answer to 'first' then arrives for a file that is no
  // longer asked for and must change nothing.
  await act(async () => answers.second!(document('Second.txt')));
  await act(async () => answers.first!(document('First.txt')));
  expect(screen.getByText('Second.txt')).toBeTruthy();
});

test('a file that could not be had shows by itself when the connection is back', async () => {
  jest.mocked(getFilePath).mockResolvedValue(null);
  render(<FileView fileID="late" imageSize={ImageSizes.medium} showNames />);
  await waitFor(() => expect(getFilePath).toHaveBeenLastCalledWith('late'));
  const found = { actualPath: '/kept/late.txt', contentType: 'text/plain', fileName: 'Late.txt' };
  // Has to be set before the connection changes, or the new lookup would get null again.
  jest.mocked(getFilePath).mockResolvedValue(found);
  // Sends the opposite of the present value, so it is a change whichever state the subject starts
  // in.
  act(() => connectionStateSubject.next(!connectionStateSubject.value));
  await screen.findByText('Late.txt');
});

test('a file that cannot be loaded says so and is tried again at the next tap; what is on its way is never replaced', async () => {
  // 'coming' is rendered below but gets no row, so nothing is known about it yet. 'gone' has a row
  // that is marked as deleted.
  await tables.File.saveData([
    { fileID: 'manual', name: 'Manual.pdf', contentType: 'application/pdf' },
    { fileID: 'photo', name: 'photo.jpeg', contentType: 'image/jpeg' },
    { fileID: 'gone', name: 'Gone.pdf', contentType: 'application/pdf', deleted: 1 },
  ]);
  const find = jest.mocked(getFilePath).mockResolvedValue(null);
  render(
    <View>
      {['manual', 'photo', 'coming', 'gone'].map((fileID) => (
        <FileView key={fileID} fileID={fileID} imageSize={ImageSizes.medium} onFileChangedEvent={jest.fn()} />
      ))}
      <LastingWindowHost />
    </View>,
  );
  // Returns the title of the alert followed by its buttons in order. It answers with OK so that
  // the next tap waits for its own alert instead of reading this one.
  const tap = async (label: string) => {
    fireEvent.press(await screen.findByTestId(label));
    await waitFor(() => expect(currentAlert()).not.toBeNull());
    const { title, buttons } = currentAlert()!;
    told('OK');
    return [title, ...buttons.map(({ text }) => text)];
  };
  // A document is named in the title, and a photo with a row may be replaced by another. The file
  // without a row offers nothing but OK, since a new choice could take the place of what is still
  // to come.
  expect(await tap('Manual.pdf')).toEqual(['Manual.pdf', 'OK']);
  expect(await tap('File View')).toEqual(['File Error', 'OK']);
  expect(await tap('photo.jpeg')).toEqual(['File Error', 'Choose Photo', 'OK']);
  expect(screen.queryByTestId('Gone.pdf')).not.toBeOnTheScreen();
  // Choosing is offered in the alert, but the sheet with the sources must not open by itself.
  expect(screen.queryByText('Choose From Library')).not.toBeOnTheScreen();

  // From here the lookup succeeds. The same thumbnail now opens the photo, which shows that the
  // earlier failure isn't remembered.
  find.mockResolvedValue({ actualPath: '/kept/photo.jpeg', contentType: 'image/jpeg' });
  await act(async () => fireEvent.press(screen.getByTestId('photo.jpeg')));
  await screen.findByTestId('Delete Photo');
  // Closes the photo as the back key of a phone does, so that no open window is left for the next
  // test.
  act(() => void fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose'));
});

test('a deleted photo is reported however the person leaves, even without its row; an untouched one never', async () => {
  const changes: FileChange[] = [];
  const file = { fileID: 'photo', url: '/kept/photo.jpeg', contentType: 'image/jpeg', name: 'photo.jpeg' };
  // The host of the windows stays in the tree while the row can be taken out, so an open photo can
  // outlive the thumbnail that opened it.
  const withRow = (isThere: boolean) => (
    <View>
      {isThere ? (
        <FileView
          file={file}
          imageSize={ImageSizes.medium}
          onFileChangedEvent={(change) => changes.push(change)}
        />
      ) : null}
      <LastingWindowHost />
    </View>
  );
  const { rerender } = render(withRow(true));
  const back = () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
  // The pictures are looked up while the screen stands there already.
  const open = () => act(async () => fireEvent.press(screen.getByTestId('photo.jpeg')));
  // First a visit without a change: going back must report nothing.
  await open();
  back();
  expect(changes).toEqual([]);
  await open();
  // A download takes the row away.
  rerender(withRow(false));
  // The row is gone by now, yet the photo is still open and can be deleted.
  fireEvent.press(screen.getByTestId('Delete Photo'));
  expect(told('Delete')).toBe('Are you sure you want to delete this photo?');
  back();
  // Exactly one change arrives. It carries the path of the photo that was deleted, although the
  // screen's own state has none after deleting.
  expect(changes).toMatchObject([{ fileID: 'photo', deleted: true, actualPath: '/kept/photo.jpeg' }]);
});

test('the bin of a gallery takes the file that is seen, also when a jump to another one has failed', async () => {
  const deleted = jest.fn();
  const files = ['seen.pdf', 'tapped.pdf'].map((name) => ({
    fileID: name,
    name,
    contentType: 'application/pdf',
  }));
  render(<AttachmentGallery files={files} onBackButtonPressed={jest.fn()} onDeleteAttachment={deleted} />);
  // Lets the work that was started by the first render finish before anything is pressed.
  await act(async () => undefined);
  // No layout event comes by itself in a test, so the size is handed in.
  fireEvent(
    screen.UNSAFE_getAllByType(View).find(({ props }) => props.onLayout)!,
    'layout',
    { nativeEvent: { layout: { width: 360, height: 600 } } },
  );
  // No list scrolls here.
  fireEvent.press(screen.getAllByTestId('tapped.pdf').at(-1)!);
  // The tap before asked for 'tapped.pdf', but the list stayed where it was and 'seen.pdf' is
  // still in view. Deleting has to go by what is seen and so takes the first file.
  fireEvent.press(screen.getByTestId('Delete'));
  told('Delete');
  expect(deleted).toHaveBeenCalledWith(files[0]);
});

test('the thumbnails of a phone that is turned stay at the file that is seen', async () => {
  const chosen = jest.fn();
  const files = ['a', 'b', 'c'].map((fileID) => ({ fileID, contentType: 'application/pdf' }));
  render(<ThumbnailStrip files={files} index={2} onChosen={chosen} />);
  const strip = screen.UNSAFE_getByType(ScrollView);
  const moveTo = (x: number) => fireEvent.scroll(strip, { nativeEvent: { contentOffset: { x, y: 0 } } });
  // In a test scrolling moves nothing and sends no event. This sends the event that a phone would,
  // so the strip hears of its own jumps too.
  jest
    .mocked((strip.instance as ScrollView).scrollTo)
    .mockImplementation((to) => moveTo((to as { x: number }).x));
  const turn = (width: number) =>
    fireEvent(screen.UNSAFE_getAllByType(View)[0]!, 'layout', { nativeEvent: { layout: { width } } });
  // The strip centres itself after drawing, so a frame has to pass before its jump can be seen.
  const draw = () => act(() => new Promise(requestAnimationFrame));
  turn(360);
  await draw();
  // The wider strip has room for all of them, until there is more beside them again.
  moveTo(0);
  // The strip now stands at offset 0, which would choose 'a' if it settled. The new width has to
  // start the wait again and bring the strip back to 'c', at twice the step.
  turn(740);
  await draw();
  // Longer than the 150 ms for which the strip must rest, so a wrong choice would have been
  // reported by now.
  await act(() => new Promise((done) => setTimeout(done, 250)));
  expect(chosen).not.toHaveBeenCalled();
});

/**
 * The name ends in heic while the type says PNG. A record that took its ending from the picked
 * name would therefore be noticed.
 */
const picture = (uri: string, more: Partial<PickedPicture> = {}): PickedPicture => ({
  uri,
  fileName: 'IMG_1.heic',
  width: 1,
  height: 1,
  type: 'image/png',
  fileSize: 1,
  base64: null,
  ...more,
});

test('a picked photo becomes an unsaved record with its file in place', async () => {
  // Stands for the content of the picked file, which is looked for in the kept file at the end.
  jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('pixels'));
  jest.mocked(pickPictures).mockResolvedValueOnce([picture('file:///cache/IMG_1.png')]);
  const [file] = (await getPhotosFromPicker('library'))!;
  // Name and address are both built from the new file id, and nothing of 'IMG_1' is left.
  expect(file).toMatchObject({
    name: `${file!.fileID}.png`,
    url: `/kept/${file!.fileID}.png`,
    contentType: 'image/png',
    fileExtension: 'png',
  });
  // The kept file is read as JSON with the picture in base64; decoded, it must be what was
  // fetched.
  expect(atob(JSON.parse(await getFile(file!.fileID!)).base64ImageStr)).toBe('pixels');
});

// HEIC turns into JPEG, so ending and type change together. PNG stays PNG but its ending becomes
// lower case, and jpg keeps its short ending although the editor is asked for 'jpeg'.
test.each([
  ['HEIC', 'image/heic', 'jpeg', 'image/jpeg'],
  ['PNG', 'image/png', 'png', 'image/png'],
  ['jpg', 'image/jpeg', 'jpg', 'image/jpeg'],
])('an edited %s says what it is now', async (fileExtension, type, edited, contentType) => {
  // The name has a dot in the middle as well, so it shows that just the ending is exchanged: 'Dent
  // No. 2.HEIC' loses its last four letters and becomes 'Dent No. 2.jpeg'. The server address is
  // there to be cleared.
  const photo = {
    ...{ fileID: 'photo', name: `Dent No. 2.${fileExtension}`, contentType: type, fileExtension },
    urlForPdf: 'https://files.test/photo',
  };
  const file = (await editPhoto('/kept/photo', photo))!;
  const url = `/kept/${file.fileID}.${edited}`;
  const name = `Dent No. 2.${edited}`;
  expect(file).toMatchObject({ name, fileExtension: edited, contentType, url, urlForPdf: null });
  const { base64ImageStr } = JSON.parse(await getFile(file.fileID!)) as { base64ImageStr: string };
  // The stored content is the requested format, so this compares the type in the record with what
  // was really made. For jpg the content is 'jpeg', which fits image/jpeg.
  expect(contentType).toBe(`image/${atob(base64ImageStr)}`);
});

test('too many, too large, refused and failed picks are told', async () => {
  const pictures = jest.mocked(pickPictures);
  // Sixteen pictures of 300 MB break both limits at once, and the number is what gets told.
  pictures.mockResolvedValueOnce(Array.from({ length: 16 }, () => picture('x', { fileSize: 300_000_000 })));
  expect(await getPhotosFromPicker('library', true)).toEqual([]);
  expect(told()).toBe('Maximum number of files at a time is 15');

  // One byte too many, with a megabyte counted as a million bytes. There are sixteen documents as
  // well, yet the message is about their size.
  const document = { name: 'a.pdf', type: null, fileCopyUri: 'x', size: 200_000_001 };
  jest.mocked(pickDocuments).mockResolvedValueOnce(Array.from({ length: 16 }, () => document));
  expect(await getDocumentsFromPicker(true)).toEqual([]);
  expect(told()).toBe('File size must be smaller than 200 MB');

  // A refusal gives null, unlike the empty list after a broken limit, so a caller can tell the two
  // apart.
  pictures.mockRejectedValueOnce(new PictureRefused('blocked'));
  expect(await getPhotosFromPicker('camera')).toBeNull();
  expect(told()).toBe('Access to the camera has been blocked.');

  // Here the pick succeeds and fetching its content fails. The message of that error reaches the
  // person unchanged, and the result is null again.
  jest.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new Error('No room left'));
  pictures.mockResolvedValueOnce([picture('file:///cache/IMG_2.png')]);
  expect(await getPhotosFromPicker('library', true)).toBeNull();
  expect(told()).toBe('No room left');
});
