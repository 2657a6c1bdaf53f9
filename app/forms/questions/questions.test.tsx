/*
 * Drives whole forms through their navigators, from a stored template to the answers that are
 * sent. The document picker, the taking of files and the signature box are replaced, and server
 * calls are spied on where a test needs them. Where timing matters, a test keeps the `resolve` of
 * a promise and calls it later, so that it decides what happens before the reply. Most helpers
 * rely on the form being called "check".
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { MenuIDs } from '@/app/constants/menus';
import { FormDetailsNavigator } from '@/app/forms/FormDetailsNavigator';
import { FormSubmissionNavigator } from '@/app/forms/FormSubmissionNavigator';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { store } from '@/app/store/store';
import { BeaconScanner } from '@/app/widgets/scanner/BeaconScanner';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { takeFile } from '@/platform/files';
import { type PickedDocument, pickDocuments } from '@/platform/pickers/pickDocuments';
import { always, ask, choices, sentAnswers, storeTemplate } from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';

// Replaces `takeFile` alone and keeps the rest of the module real. Jest lifts these mocks above
// the imports, so the navigators get them too.
jest.mock('@/platform/files', () => ({
  ...jest.requireActual<object>('@/platform/files'),
  takeFile: jest.fn(),
}));
jest.mock('@/platform/pickers/pickDocuments', () => ({ pickDocuments: jest.fn() }));
// Draws nothing but records its props, through which the signature test reaches `onSave`.
jest.mock('@/app/widgets/signature/SignatureBox', () => ({ SignatureBox: jest.fn(() => null) }));

withDatabase();
// Presses follow one another without a pause here, and the guard against double taps must not
// swallow them.
doubleTap.interval = 0;
afterEach(() => jest.restoreAllMocks());

/**
 * Waits for the control to appear, then presses inside an async `act`, so that promises settled by
 * the press can update the screen before the next step.
 */
async function press(id: string): Promise<void> {
  const control = await screen.findByTestId(id);
  await act(async () => fireEvent.press(control));
}
/**
 * Shared by the tests, so some clear it before the submit they watch; an earlier call would
 * otherwise satisfy the wait.
 */
const onClose = jest.fn();
const open = () =>
  render(
    <Provider store={store}>
      <FormDetailsNavigator formId="check" onFormListModalClose={onClose} />
    </Provider>,
  );

test('a submit takes along the file that was chosen before it', async () => {
  await storeTemplate([[ask('Leak', 'input', { file: { ...always, isRequired: true } })]]);
  open();
  let choose: (documents: PickedDocument[]) => void = () => undefined;
  // The function given to a promise runs at once, so `choose` is the real `resolve` before the
  // picker is opened.
  jest.mocked(pickDocuments).mockReturnValue(new Promise((resolve) => (choose = resolve)));
  jest.mocked(takeFile).mockResolvedValue('/kept/leak.pdf');
  await screen.findByText('Attach');
  // Where the menu opens depends on measures that there are none of here.
  act(() => screen.UNSAFE_getByType(MenuButton).props.onMenuItemPressed({ id: MenuIDs.ADD_DOCUMENT }));
  // The picker must be open before the submit, or there would be no pending file for the submit to
  // wait for.
  await waitFor(() => expect(pickDocuments).toHaveBeenCalled());
  await press('Submit');
  // The form stays open while the choice is pending, and closes only once the file has come.
  expect(onClose).not.toHaveBeenCalled();
  await act(async () =>
    choose([{ name: 'leak.pdf', type: 'application/pdf', fileCopyUri: 'leak', size: 1 }]),
  );
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect((await sentAnswers()).Leak!.fileIDs).toHaveLength(1);
});

test('a page is turned while a lookup runs, and what it brings arrives there', async () => {
  const link = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
  // Ties "Last" to the answer of "Fuel": a change there asks the other form for a value.
  const questionSourceInfo = { ...link, targetLinkComponentID: 'Fuel', targetAction: 'update' };
  await storeTemplate(
    [
      [ask('Fuel', 'radio_button', { options: choices('Diesel', 'Petrol'), value: 'Petrol' })],
      [ask('Last', 'input', { questionSourceInfo })],
    ],
    { paginateSections: true },
  );
  let reply: (result: Awaited<ReturnType<typeof Korvane.getFormLinkedData>>) => void = () => undefined;
  jest.spyOn(Korvane, 'getFormLinkedData').mockReturnValue(new Promise((resolve) => (reply = resolve)));
  open();
  // What the template suggests is shown.
  await press('Fuel-DropdownValue-Petrol');
  await press('Diesel');
  // The reply is still held back, so the page turns in the middle of the lookup that "Diesel"
  // began.
  await press('Pagination Next Button');
  await screen.findByTestId('Last-TextInput');
  const componentResults = [{ componentID: 'Last', sourceAnswer: '7' }];
  await act(async () => reply({ responseCode: 1, message: null, componentResults }));
  expect(await screen.findByDisplayValue('7')).toBeTruthy();
});

test('a choice that has another name now is shown in an old form, and can be taken back', async () => {
  // "Worn" is not among the options, though the stored answer below has it. The same goes for
  // "Diesel" in the other question.
  const parts = ask('Parts', 'select_button', { multiSelect: true, options: choices('Good', 'Used') });
  await storeTemplate([[parts, ask('Fuel', 'radio_button', { options: choices('Petrol') })]]);
  const ids = { formSubmissionID: 'old', formTemplateID: 'check' };
  await tables.FormSubmission.saveData([{ ...ids, isSubmitted: true }]);
  const answer = { componentID: 'Parts', componentType: 'select_button', value: 'Worn', isVisible: true };
  const fuel = { componentID: 'Fuel', componentType: 'radio_button', value: 'Diesel', isVisible: true };
  await tables.FormItem.saveData([
    { ...ids, ...answer, formItemID: 'parts' },
    { ...ids, ...fuel, formItemID: 'fuel' },
  ]);
  render(
    <Provider store={store}>
      <FormSubmissionNavigator {...ids} onFormSubmissionModalClose={onClose} />
    </Provider>,
  );
  await screen.findByTestId('Worn-selected');
  expect(screen.getByTestId('Fuel-DropdownValue-Diesel')).toBeTruthy();
  await press('Edit');
  // Takes the old choice back before another is added. Were it to stay, the value sent would hold
  // more than "Good".
  await press('Worn-selected');
  await press('Good-unselected');
  onClose.mockClear();
  await press('Submit');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect((await sentAnswers()).Parts).toMatchObject({ value: 'Good' });
});

test('the search for a beacon is given up at once, and what comes later is dropped', async () => {
  await storeTemplate([[ask('Battery', 'input', { inputType: 'beacon' })]]);
  open();
  let reply: (id: string) => void = () => undefined;
  jest.spyOn(Korvane, 'getBeaconID').mockReturnValue(new Promise((resolve) => (reply = resolve)));
  // Both fields have the same ID, so they are told apart by their order: the code first, then the
  // voltage.
  const [code, voltage] = await screen.findAllByTestId('Battery-TextInput');
  fireEvent.changeText(voltage!, '2900');
  fireEvent.changeText(code!, 'AA1');
  await press('Lookup');
  fireEvent.press(await screen.findByText('CANCEL'));
  await waitFor(() => expect(screen.queryByText('CANCEL')).not.toBeOnTheScreen());
  // The reply comes after the cancel and must not bring the search back to the screen.
  await act(async () => reply('AA:01'));
  expect(screen.queryByText('CANCEL')).not.toBeOnTheScreen();

  // Now the ID is found at once and the scan is what hangs, so the second cancel falls in the
  // later stage of the search.
  jest.mocked(Korvane.getBeaconID).mockResolvedValue('AA:01');
  let hear: (voltage: null) => void = () => undefined;
  jest.spyOn(BeaconScanner, 'scan').mockReturnValue(new Promise((resolve) => (hear = resolve)));
  await press('Lookup');
  fireEvent.press(await screen.findByText('CANCEL'));
  // A late scan without a voltage must leave the typed 2900 as it is.
  await act(async () => hear(null));
  expect(screen.getByDisplayValue('2900')).toBeTruthy();
});

test("who answers for a form's task is picked among those who are still here, beside those named already", async () => {
  // The names serve as IDs too, so the presses and the expected `taskDRIs` can use them directly.
  const [ann, bo, cy] = ['Ann', 'Bo', 'Cy'].map((firstName) => ({ employeeID: firstName, firstName }));
  await tables.Employee.saveData([
    { ...ann, active: 1 },
    { ...bo, active: 0 },
    { ...cy, active: 0 },
  ]);
  // Bo is inactive but named by the template, so he is offered beside Ann. Cy is inactive and not
  // named, so he is missing. Pressing Bo takes him off, which leaves Ann.
  const directlyResponsibleIndividuals = [{ employeeID: 'Bo' }];
  await storeTemplate([[ask('Leak', 'input', { workOrder: { ...always, directlyResponsibleIndividuals } })]]);
  open();
  await press('Leak-FormWorkOrderview');
  await press('DRI');
  await press('Ann');
  expect(screen.queryByText('Cy')).not.toBeOnTheScreen();
  await press('Bo');
  // Screens lower in the stack can have a "Back" too; the last one found belongs to the screen on
  // top.
  fireEvent.press(screen.getAllByLabelText('Back').at(-1)!);
  await press('workorderbackbutton');
  await waitFor(() => expect(currentAlert()).toBeTruthy());
  await act(async () => answerAlert(currentAlert()!, currentAlert()!.buttons.at(-1)!));
  onClose.mockClear();
  await press('Submit');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect((await sentAnswers()).Leak).toMatchObject({ taskDRIs: ['Ann'], shouldSendWorkOrder: true });
});

test('a signature that a submitted form lacked can be given again until it is submitted', async () => {
  await storeTemplate([[ask('Sign', 'signature')]]);
  const ids = { formSubmissionID: 'old', formTemplateID: 'check' };
  await tables.FormSubmission.saveData([{ ...ids, isSubmitted: true }]);
  const answer = { formItemID: 'sign', componentID: 'Sign', componentType: 'signature', isVisible: true };
  await tables.FormItem.saveData([{ ...ids, ...answer, value: '' }]);
  render(
    <Provider store={store}>
      <FormSubmissionNavigator {...ids} onFormSubmissionModalClose={onClose} />
    </Provider>,
  );
  await press('Edit');
  // The second round shows that a first signature doesn't lock the question before the submit.
  for (const image of ['slipped', 'signed well']) {
    // Forgets the previous opening, so that the wait and `lastCall` below concern this one.
    jest.mocked(SignatureBox).mockClear();
    await press('Sign-SignatureButton');
    await waitFor(() => expect(SignatureBox).toHaveBeenCalled());
    const box = jest.mocked(SignatureBox).mock.lastCall![0];
    // Narrows the type of the props, as the box can also be used without a route.
    if (!('route' in box)) throw new Error('It was opened without a route');
    await act(async () => {
      box.route.params.onSave(image);
      box.navigation.goBack();
    });
  }
});

test('an asset to be reviewed that is not here says what to do, until it has come', async () => {
  const dropdown = { source: 'Assets', assetProfileReview: true };
  await storeTemplate([[ask('Machine', 'dropdown', { valueType: 'Assets', dropdown, value: 'pump' })]]);
  open();
  await screen.findByText(/Sync and try again, or choose another asset/);
  // The asset arrives after the message is shown, and "Retry" has to read it anew.
  await tables.Asset.saveData([{ assetID: 'pump', unitID: 'P-1', description: 'Pump' }]);
  await press('Retry');
  await screen.findByDisplayValue('P-1');
});
