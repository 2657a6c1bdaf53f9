/*
 * Drives the form windows and lists through their rendered screens, by pressing, typing and
 * scanning, then checks alerts, table rows and the calls to the close handler. A test first stores
 * a template, which is opened by the ID 'check', then renders a view on it with the app's store.
 * The mock `closed` is shared between tests: `openForm` clears it before rendering, and
 * `savedAnswers` takes from its last call the submission whose rows it reads.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Modal } from 'react-native';
import { Provider } from 'react-redux';

import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';
import { tables } from '@/KorvaneLib/Database/registry';
import { FormSubmissionTable } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { currentAlert } from '@/platform/alerts';
import { always, ask, choices, openForm as openEngine, storeTemplate, when } from '@/testing/forms';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { withDatabase } from '@/testing/withDatabase';
import { createPost, type SavedSubmission } from './engine/createPost';
import { FormDetailsNavigator } from './FormDetailsNavigator';
import { FormSubmissionNavigator } from './FormSubmissionNavigator';
import { FormTemplateSection } from './FormTemplateSection';
import { InspectionsList } from './InspectionsList';

// With a scanner that draws nothing, no camera is needed. The tests find it by its type and fire
// `scanSuccess` on it themselves.
jest.mock('@/app/widgets/scanner/QRScanner', () => ({ QRScanner: () => null }));

withDatabase();
doubleTap.interval = 0;
// Takes the spies off `Korvane` and the table prototype, so that a server that never answers in
// one test doesn't hang the next.
afterEach(() => jest.restoreAllMocks());

const closed = jest.fn<void, [string?, SavedSubmission?]>();
const show = (view: ReactElement) => render(<Provider store={store}>{view}</Provider>);
/**
 * Waits for the control to appear, since most screens open after a read. The async `act` lets the
 * promises that the press has started move on before the test does.
 */
async function press(id: string): Promise<void> {
  const control = await screen.findByTestId(id);
  await act(async () => fireEvent.press(control));
}
/**
 * Windows can lie over one another, so the last Modal in the tree gets the event. On Android the
 * back key reaches a Modal as `requestClose`.
 */
const pressBackKey = () => fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose');

async function openForm(): Promise<void> {
  // Without this, `savedAnswers` could be satisfied by the close of a form opened earlier, even
  // within the same test.
  closed.mockClear();
  show(<FormDetailsNavigator formId="check" isInspection onFormDetailsModalClose={closed} />);
  await screen.findByTestId('formdetailscreen');
}

/**
 * Compares what was stored, not what the screen holds. `expect.anything()` doesn't match
 * undefined, so once the wait is over there is a submission to read the ID from. The result maps
 * each component ID to its value.
 */
async function savedAnswers(change: string) {
  await waitFor(() => expect(closed).toHaveBeenCalledWith(change, expect.anything()));
  const rows = await tables.FormItem.getFormItems(closed.mock.lastCall![1]!.formSubmissionID);
  return Object.fromEntries(rows.map(({ componentID, value }) => [componentID, value]));
}

/**
 * The alert may come only after a read or a failed save, so its title is awaited before the button
 * is pressed.
 */
async function answer(title: string, button: string): Promise<void> {
  await waitFor(() => expect(currentAlert()?.title).toBe(title));
  await act(async () => pressOnAlert(button));
}

test('a submit takes what the screen shows, the last keys among it, and waits for no other form', async () => {
  const link = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
  await storeTemplate([
    [
      ask('Bar', 'input', { inputType: 'number', value: '12' }),
      ask('Fuel', 'dropdown', { options: choices('Diesel'), required: always }),
      ask('Last', 'input', {
        questionSourceInfo: { ...link, targetLinkComponentID: 'Fuel', targetAction: 'update' },
      }),
      ask('New', 'hologram'),
    ],
  ]);
  // This promise never settles. A submit that waited for the linked answer of Last would never
  // close the form, and `savedAnswers` would time out.
  jest.spyOn(Korvane, 'getFormLinkedData').mockReturnValue(new Promise(() => undefined));
  await openForm();
  expect(screen.getByText('Type Not Implemented')).toBeTruthy();

  await press('Fuel-DropdownValue-(required)');
  await press('Diesel');
  await screen.findByTestId('Fuel-DropdownValue-Diesel');
  fireEvent.changeText(screen.getByTestId('Bar-TextInput'), '125');
  // No blur comes between typing, changing the sign and submitting. The stored '-125' therefore
  // shows that the submit doesn't depend on the field losing focus.
  fireEvent.press(screen.getByLabelText('Change the sign'));
  await press('Submit');
  // Last is empty because its source never answered. New has a type that can't be drawn, yet it
  // gets a row with an empty value like any other question.
  expect(await savedAnswers('submitted')).toEqual({ Bar: '-125', Fuel: 'Diesel', Last: '', New: '' });
});

test('a refused or failed submit leaves the form open, and the back key asks before it drops anything', async () => {
  await storeTemplate([[ask('Mail', 'input', { inputType: 'email' })]]);
  await openForm();
  fireEvent.changeText(screen.getByTestId('Mail-TextInput'), 'ann@');
  await press('Submit');
  await screen.findByText('Enter a valid email');

  // Rejects one call only, so the failure belongs to the next submit and is gone by the time the
  // draft is saved.
  jest.spyOn(FormSubmissionTable.prototype, 'getPostBody').mockRejectedValueOnce(new Error('Disk full'));
  fireEvent.changeText(screen.getByTestId('Mail-TextInput'), 'ann@port.test');
  await press('Submit');
  await answer('Unknown Error', 'OK');
  // The corrected address passed the check, so the old message has to go even though the submit
  // itself failed afterwards.
  expect(screen.queryByText('Enter a valid email')).not.toBeOnTheScreen();

  pressBackKey();
  fireEvent.press(await screen.findByText('Save Draft'));
  expect(await savedAnswers('draft_updated')).toEqual({ Mail: 'ann@port.test' });
});

test('a continuous scan refuses foreign and repeated codes, and ends at its maximum', async () => {
  await storeTemplate([
    [ask('Crates', 'input', { inputType: 'continuousScan', regex: '^c', maximumScans: '2' })],
  ]);
  await openForm();
  await press('Continuous Scan');
  // C1 matches '^c', so case doesn't count. X fails the pattern and the second C1 is a repeat;
  // neither counts towards the maximum of 2, or the scanner would be gone before C2 came.
  for (const data of ['C1', 'X', 'C1', 'C2']) {
    await act(async () => fireEvent(screen.UNSAFE_getByType(QRScanner), 'scanSuccess', { data }));
  }
  expect(screen.UNSAFE_queryByType(QRScanner)).toBeNull();
  await press('Continuous Scan');
  // With two codes held, the button opens an alert instead of the scanner.
  await answer('Disabled', 'OK');
  await press('Submit');
  expect(await savedAnswers('submitted')).toEqual({ Crates: 'C1,C2' });
});

test('a scanned code is the answer at once, unless another form must know it', async () => {
  const link = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
  const seal = ask('Seal', 'input', { inputType: 'tag' });
  // The action decides how Seal behaves: with 'update' its code is accepted without waiting for
  // the server, with 'validate' the server's reply comes first.
  const linked = (targetAction: string) =>
    ask('Last', 'input', { questionSourceInfo: { ...link, targetLinkComponentID: 'Seal', targetAction } });
  const scan = async (data: string) => {
    await press('Scan');
    await act(async () => fireEvent(screen.UNSAFE_getByType(QRScanner), 'scanSuccess', { data }));
  };
  const server = jest.spyOn(Korvane, 'getFormLinkedData').mockReturnValue(new Promise(() => undefined));
  await storeTemplate([[seal, linked('update')]]);
  await openForm();
  await scan('S1');
  await press('Submit');
  expect(await savedAnswers('submitted')).toMatchObject({ Seal: 'S1' });
  // Takes the first form off the screen, so that the queries below can't find its controls.
  screen.unmount();

  // A reply without any component results is what makes the scanned code invalid below.
  server.mockResolvedValue({ responseCode: 1, message: null, componentResults: [] });
  await storeTemplate([[seal, linked('validate')]]);
  await openForm();
  await scan('S2');
  await answer('Invalid Scan', 'Scan Again');
  expect(screen.queryByDisplayValue('S2')).not.toBeOnTheScreen();
  // Scan isn't pressed again here: "Scan Again" has to leave a scanner on the screen, or there
  // would be nothing to fire the event on.
  await act(async () => fireEvent(screen.UNSAFE_getByType(QRScanner), 'scanSuccess', { data: 'S3' }));
  await answer('Invalid Scan', 'Use Anyway');
  expect(await screen.findByDisplayValue('S3')).toBeTruthy();
  screen.unmount();

  // The scanner that stays open rests meanwhile.
  server.mockReturnValue(new Promise(() => undefined));
  await storeTemplate([[{ ...seal, inputType: 'continuousScan' }, linked('validate')]]);
  await openForm();
  await press('Continuous Scan');
  await act(async () => fireEvent(screen.UNSAFE_getByType(QRScanner), 'scanSuccess', { data: 'S4' }));
  // The check of S4 is still pending, and until it ends the back key must not close the scanner.
  pressBackKey();
  expect(screen.UNSAFE_getByType(QRScanner)).toBeTruthy();
});

test('a form in pages leads to the page whose answer was refused', async () => {
  // The bad address stands on the second page from the start, while the form opens on the first.
  // The submit is thus refused for an answer that isn't in view.
  const pages = [[ask('Note', 'input')], [ask('Mail', 'input', { inputType: 'email', value: 'ann@' })]];
  await storeTemplate(pages, { paginateSections: true });
  await openForm();
  await press('Submit');
  await press('Page 2-ReqView');
  expect(await screen.findByText('Enter a valid email')).toBeTruthy();
  fireEvent.changeText(screen.getByTestId('Mail-TextInput'), 'ann@port.test');
  await press('Submit');
  // Submitted from the second page, the form still saves the answers of both.
  expect(await savedAnswers('submitted')).toEqual({ Note: '', Mail: 'ann@port.test' });
});

test('a form in which nothing was touched asks nothing, and a draft only what is to become of it', async () => {
  // Where is required but visible only while Leak is 'Yes'. In the new form Leak is empty, so
  // Where is hidden.
  const hidden = ask('Where', 'input', {
    visible: when('Leak', 'specific', { value: 'Yes' }),
    required: always,
  });
  await storeTemplate([[ask('Leak', 'input'), hidden]]);
  await openForm();
  await press('cancelbutton');
  // With no arguments at all: no change and no submission are reported.
  expect(closed).toHaveBeenCalledWith();
  screen.unmount();

  const ids = { formSubmissionID: 'theirs', formTemplateID: 'check' };
  await tables.FormSubmission.saveData([{ ...ids, createdByUserID: 'a colleague' }]);
  // Leak is 'Yes' in this draft, so Where is visible as soon as it opens, and has no row yet. That
  // must not pass for a change by the user, or the sheet would offer "Save Draft".
  await tables.FormItem.saveData([{ ...ids, formItemID: 'leak', componentID: 'Leak', value: 'Yes' }]);
  show(<FormDetailsNavigator formId="check" formSubmissionID="theirs" onFormListModalClose={closed} />);
  await screen.findByTestId('formdetailscreen');
  await press('cancelbutton');
  expect(screen.queryByText('Save Draft')).not.toBeOnTheScreen();
  fireEvent.press(await screen.findByText('Delete Draft'));
  // Deleting is asked for twice, first in the sheet and then in an alert. Cancelling the alert
  // leaves both the row and the form as they were.
  await answer('Delete Draft', 'Cancel');
  expect(await tables.FormSubmission.getEntity('theirs')).toMatchObject({ deleted: 0 });
  await press('cancelbutton');
  fireEvent.press(await screen.findByText('Delete Draft'));
  await answer('Delete Draft', 'Delete Draft');
  // A deleted draft keeps its row, which is only marked, so the test can still read it. The mark
  // is written after the alert has closed, hence the wait.
  await waitFor(async () =>
    expect(await tables.FormSubmission.getEntity('theirs')).toMatchObject({ deleted: 1 }),
  );
});

test('a colleague who goes on with the same draft loses nothing', async () => {
  await storeTemplate([[ask('Brakes', 'input'), ask('Lights', 'input'), ask('Seat', 'input')]]);
  const ids = { formSubmissionID: 'theirs', formTemplateID: 'check' };
  // The component ID serves as the item ID too, so the colleague's rows below replace these rather
  // than standing beside them.
  const row = (componentID: string, value = '') => ({ ...ids, formItemID: componentID, componentID, value });
  await tables.FormSubmission.saveData([ids]);
  await tables.FormItem.saveData([row('Brakes'), row('Lights'), row('Seat')]);
  closed.mockClear();
  const draft = { formId: 'check', formSubmissionID: 'theirs', isInspection: true };
  show(<FormDetailsNavigator {...draft} onFormDetailsModalClose={closed} />);
  fireEvent.changeText(await screen.findByTestId('Lights-TextInput'), 'Pass');
  fireEvent(screen.getByTestId('Lights-TextInput'), 'blur');
  // Seat is typed in and emptied again, which brings it back to its stored value. It must then
  // count as unanswered here, so that the colleague's 'Torn' can take its place.
  for (const typed of ['T', '']) {
    fireEvent.changeText(screen.getByTestId('Seat-TextInput'), typed);
    fireEvent(screen.getByTestId('Seat-TextInput'), 'blur');
  }

  const theirs = [row('Brakes', 'Fail'), row('Lights', 'Fail'), row('Seat', 'Torn')];
  await act(async () => tables.FormItem.saveEntitiesLocally(theirs));
  // This query throws when it finds more than one match. Only Brakes may have taken over 'Fail',
  // while Lights goes on showing 'Pass'.
  await screen.findByDisplayValue('Fail');
  // He reads once of what others have answered, also where his own answer stands.
  await press('Submit');
  await waitFor(() => expect(currentAlert()?.message).toMatch(/\n\nBrakes: Fail\nLights: Fail\nSeat: Torn$/));
  await answer('Answered by others', 'OK');
  expect(closed).not.toHaveBeenCalled();
  // The first submit stopped at the alert and closed nothing. The second goes through, since the
  // others' answers have now been shown once.
  await press('Submit');
  // Brakes and Seat take the colleague's answers, as this user has none there. Lights keeps the
  // one he gave himself.
  expect(await savedAnswers('submitted')).toEqual({ Brakes: 'Fail', Lights: 'Pass', Seat: 'Torn' });
});

test('a template that was filled in from a list is offered there no more', async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  show(
    <InspectionsList inspectionsList={[{ formTemplateID: 'check', name: 'Check' }]} onCancel={jest.fn()} />,
  );
  await press('Check-draft');
  await press('Submit');
  // After the submit the same row carries another test ID, and a press on it opens the submitted
  // form instead of a new one.
  await press('Check-submission');
  expect(await screen.findByTestId('formsubmissionscreen')).toBeTruthy();
});

test('a list that its caller renews shows what the caller knows', async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  // Every call builds a new `inspectionsList` array with equal content. Handing in a new array is
  // what makes the list drop the submission it has remembered and follow its props again.
  const list = () => (
    <Provider store={store}>
      <InspectionsList inspectionsList={[{ formTemplateID: 'check', name: 'Check' }]} onCancel={jest.fn()} />
    </Provider>
  );
  render(list());
  await press('Check-draft');
  await press('Submit');
  await screen.findByTestId('Check-submission');
  // The form was deleted, and its template is asked for again.
  screen.rerender(list());
  expect(screen.getByTestId('Check-draft')).toBeTruthy();
});

test("a section's forms belong to its task: one begun from a row that goes meanwhile, and one that is added", async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  const events = { onFormSubmittedEvent: jest.fn(), onNewFormDraftCreatedEvent: jest.fn() };
  const section = (formTemplateIDs: string[]) => (
    <Provider store={store}>
      <FormTemplateSection
        {...events}
        taskID="task"
        formTemplateSubmissionObjects={formTemplateIDs.map((formTemplateID) => ({
          formTemplate: { formTemplateID },
        }))}
      />
    </Provider>
  );
  render(section(['check']));
  await press('optionalinspection');
  await screen.findByTestId('formdetailscreen');
  // The row goes while its form is open. The form must stay open and still report its submit with
  // the task's ID.
  screen.rerender(section([]));
  await press('Submit');
  // Arrays must match in length here, so this also proves that the event came exactly once.
  await waitFor(() => expect(events.onFormSubmittedEvent.mock.calls).toMatchObject([[{ taskID: 'task' }]]));

  await press('Add Form');
  fireEvent.press(await screen.findByText('New Form'));
  await press('Check');
  fireEvent.changeText(await screen.findByTestId('Note-TextInput'), 'Later');
  await press('cancelbutton');
  fireEvent.press(await screen.findByText('Save Draft'));
  // A draft begun under "Add Form" is reported by this event and not by `onFormEditedEvent`, which
  // serves the forms of existing rows.
  await waitFor(() =>
    expect(events.onNewFormDraftCreatedEvent.mock.calls).toMatchObject([[{ taskID: 'task' }]]),
  );
  // The list of templates has to close along with the form that was opened from it.
  expect(screen.queryByTestId('formsList')).not.toBeOnTheScreen();
});

test('a draft whose answers are out of reach says so, and opens once they have come', async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  await tables.FormSubmission.saveData([{ formSubmissionID: 'theirs', formTemplateID: 'check' }]);
  const formItems = [{ formItemID: 'note', formSubmissionID: 'theirs', componentID: 'Note', value: 'Leaks' }];
  // The first request brings nothing and the second brings the answer, so opening the draft fails
  // and "Retry" succeeds.
  jest.spyOn(Korvane, 'getOnlineData').mockResolvedValueOnce(null).mockResolvedValueOnce({ formItems });
  show(<FormDetailsNavigator formId="check" formSubmissionID="theirs" />);
  await screen.findByText(/answers of this form are not on this device/);
  expect(screen.queryByTestId('Submit')).not.toBeOnTheScreen();
  await press('Retry');
  expect(await screen.findByDisplayValue('Leaks')).toBeTruthy();
});

test('a submitted form still shows what was answered to a question that its template has lost', async () => {
  await storeTemplate([
    [ask('note', 'input'), ask('fuel', 'select_button', { options: choices('Oil', 'Gas') })],
  ]);
  // Fills in the form through the engine, without a screen, because only the display of the
  // submitted form is at stake here.
  const form = await openEngine();
  form.updateItem({ componentID: 'note' }, { value: 'Seal leaks' });
  form.updateItem({ componentID: 'fuel' }, { value: ['Oil', 'Gas'] });
  const { formSubmissionID } = await createPost(form.submission, true);
  // Replaces the template by one without fuel, though the submission still has an answer to it.
  await storeTemplate([[ask('note', 'input')]]);
  const submitted = { formSubmissionID, formTemplateID: 'check' };
  show(<FormSubmissionNavigator {...submitted} onFormSubmissionModalClose={jest.fn()} />);
  await screen.findByText('Oil,Gas');
  // Exactly one: fuel has lost its question, while note still has its own and must not be labelled
  // so.
  expect(screen.getAllByText('Former question')).toHaveLength(1);
});
