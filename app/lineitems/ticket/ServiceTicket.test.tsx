/*
 * Runs the ticket wizard against a test database and the real store, from the picks to the saved
 * ticket. `open` stores a job, fills the draft and draws the window; the tests then type and press
 * as a user would, and change table rows to play the part of a colleague. What counts is read from
 * the screen, the current alert, the draft and the tables. The draft and the store are shared by
 * the whole module, so a test starts from a draft that it fills itself.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { AppState, Modal } from 'react-native';
import { Provider } from 'react-redux';

import { MenuIDs } from '@/app/constants/menus';
import { GlobalSettings } from '@/app/constants/seededIDs';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { takeInAll } from '@/app/kit/hooks/takeIn';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { setCurrentUser } from '@/app/store/currentUser';
import { setGlobalSettingsActionCreator } from '@/app/store/globalSettings';
import { addSignatureImageActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { openInput, readKeptInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import * as news from '@/KorvaneLib/server/downloads';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { type PickedPicture, pickPictures } from '@/platform/pickers/pickPictures';
import { forceReachable } from '@/platform/reachability';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { currentDraft, enteredOf, fillDraft } from './draft';
import { keptTicketID, offerLostTicket } from './lostTicket';
import { saveServiceTicket } from './saveServiceTicket';
import { ServiceTicket } from './ServiceTicket';
import { TicketAttachments } from './TicketAttachments';

// The picker belongs to the platform. Each test that needs it supplies the promise it returns.
jest.mock('@/platform/pickers/pickPictures', () => ({ pickPictures: jest.fn() }));

withDatabase();
// The wizard's buttons are wrapped in `preventDoubleTap`. Tests press NEXT twice in a row, and
// with an interval above 0 the second press could be swallowed.
doubleTap.interval = 0;
// A look for news would wait until that is known.
beforeAll(() => forceReachable(false));
afterEach(() => jest.restoreAllMocks());

const [onBack, onEnd] = [jest.fn(), jest.fn()];
const BANNER = 'Cannot leave any quantity empty';

/**
 * The order matters: the picks are read from the stored job, and the draft must be filled before
 * the render because the pages take no inputs and read it. Waiting for the name makes sure that
 * the labor is drawn before a test goes on.
 */
async function open(ids: string[]) {
  const job = await storeJobWork();
  const picks = await readPicks('job', ids);
  fillDraft(job, picks);
  render(
    <Provider store={store}>
      <ServiceTicket job={job} {...picks} onBack={onBack} onEnd={onEnd} />
    </Provider>,
  );
  await screen.findByText('Bob Lee');
}

/**
 * Puts one setting into the store. The value is a string, so a structured setting has to be passed
 * as JSON.
 */
const configure = (settingID: string, value: string) =>
  setGlobalSettingsActionCreator(store, [{ globalSettingID: 'row', settingID, value, deleted: 0 }]);
const requireCheckout = () => configure(GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID, 'true');

/**
 * The async `act` lets the promises started by the press run on before the test looks at the
 * screen.
 */
const press = (testID: string) => act(async () => fireEvent.press(screen.getByTestId(testID)));

test('an empty quantity shuts the gate and says why, though the cursor is still in its field; an untouched 0 does not', async () => {
  await open(['weld', 'grind']);
  const field = screen.getAllByTestId('hours')[0]!;
  fireEvent.changeText(field, '');
  await press('NEXT');
  expect(screen.getByText(BANNER)).toBeTruthy();
  expect(screen.queryByText('Ticket Setup')).not.toBeOnTheScreen();

  // Kept to compare by identity: even an equal copy of the draft would show that typing had
  // reached the store.
  const before = currentDraft();
  fireEvent.changeText(field, '2.5');
  fireEvent.changeText(field, '2.5x');
  // Typing is the card's own affair: nothing else hears of it, or is drawn.
  expect(currentDraft()).toBe(before);
  // The hours of the second assignment were never touched and do not hold the page. The total is
  // 2.5 because the text '2.5x' was not taken over and the other row adds 0.
  await press('NEXT');
  await screen.findByText('Ticket Setup');
  expect(screen.getByTestId('Total Hours')).toHaveTextContent('2.5 hours');
});

test('after a failed save the name and the signature are still there, and Submit works', async () => {
  // Submit is pressed three times. The first stops at the missing signature and never reaches the
  // file, the second meets the rejection, and the third gets the file name.
  jest
    .spyOn(KorvaneNative, 'saveFile')
    .mockRejectedValueOnce(new Error('The disk is full'))
    .mockResolvedValue('signature.png');
  await open(['weld']);
  await press('NEXT');
  await press('Review and Sign');
  fireEvent.changeText(screen.getByTestId('Print Name'), 'Lou');
  const submitAndRead = async (message: RegExp) => {
    await press('Submit');
    await waitFor(() => expect(currentAlert()?.message).toMatch(message));
    // The alert is dismissed each time, so that the next wait cannot be satisfied by the message
    // of the step before.
    act(() => answerAlert(currentAlert()!, null));
  };
  await submitAndRead(/signature for ticket is required/);

  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));
  await submitAndRead(/could not be saved/);
  // The status window stands for as long as the save runs. Its absence shows that the failed save
  // has ended and that Submit can be pressed again.
  await waitFor(() => expect(screen.queryByTestId('service_ticket_submit')).not.toBeOnTheScreen());
  expect(screen.getByTestId('Print Name')).toHaveDisplayValue('Lou');

  await press('Submit');
  await screen.findByText('Ticket Details');
  await screen.findByTestId('Line Item List');
});

test('the back key leads from the review to the setup, from there to the picks, and asks once something was typed', async () => {
  // React Native raises `requestClose` on a Modal for the back key of Android. The query throws if
  // more than one Modal is drawn, so this helper fits only while no further window is open.
  const back = () => act(async () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose'));
  await open(['weld']);
  await press('NEXT');
  await press('Review and Sign');
  await back();
  await screen.findByText('Ticket Setup');
  expect(onBack).not.toHaveBeenCalled();
  await back();
  // `onBack` is a mock and closes nothing, so the same window stays drawn and the test can go on
  // to type into it.
  expect([onBack.mock.calls.length, currentAlert()]).toEqual([1, null]);

  fireEvent.changeText(screen.getByTestId('Notes'), 'Two welds');
  await back();
  expect(onEnd).not.toHaveBeenCalled();
  // Button 1 is the one that discards. The count of `onBack` stays at 1, since a discarded ticket
  // leaves through `onEnd`.
  await act(async () => answerAlert(currentAlert()!, currentAlert()!.buttons[1]!));
  expect([onBack.mock.calls.length, onEnd.mock.calls.length]).toEqual([1, 1]);
});

test('what others change is on the page at once, and is read before the customer signs', async () => {
  // Waits for the alert, dismisses it and expects the first page again, as a refusal in the review
  // leads back to where the hours are shown.
  const isRefused = async (reason: RegExp) => {
    await waitFor(() => expect(currentAlert()?.message).toMatch(reason));
    act(() => answerAlert(currentAlert()!, null));
    await screen.findByText('Edit Labor');
  };
  await open(['weld', 'grind']);
  await act(() => tables.Timers.changeEntity("bob's", { end: '2024-03-05T18:00:00+01:00' }));
  await screen.findByText(/14/);
  await press('NEXT');
  await press('Review and Sign');
  await screen.findByTestId('Print Name');
  // The timer was changed before the review began. The draft had already followed it, so there is
  // nothing to refuse.
  expect(currentAlert()).toBeNull();
  // This change comes while the review is open. There the draft is only checked and not altered;
  // the cancelled assignment leaves it after the return to the pages, which takes the labor from 2
  // rows to 1.
  await act(() => tables.Assignments.changeEntity('grind', { cancelled: true }));
  await isRefused(/check the hours/);
  await waitFor(() => expect(currentDraft().laborAndEquipAssignment).toHaveLength(1));

  await press('NEXT');
  await press('Review and Sign');
  await screen.findByTestId('Print Name');
  await act(() => tables.Jobs.changeEntity('job', { cancelled: true }));
  await isRefused(/cancelled in the meantime/);
  // Calls the save directly, to show that it refuses a cancelled job by itself and does not rely
  // on the check made by the window.
  await expect(saveServiceTicket(currentDraft())).rejects.toThrow(/cancelled in the meantime/);
});

test('what a colleague brings back while the parts of a ticket are checked out is taken anew', async () => {
  requireCheckout();
  await open(['weld', 'belt']);
  // The amounts in this test follow from `taken` less `checkedIn`: 3 taken and 1 brought back
  // leave 2 of the 3 that are billed, and 2 brought back leave 1.
  const bringBack = (checkedIn: number) => tables.AssociatedProducts.changeEntity('taken', { checkedIn });
  const takeAll = async (kept: number) => {
    await screen.findByText(`${kept} of 3 each`);
    fireEvent.changeText(screen.getByTestId('Quantity'), '3');
  };
  await bringBack(1);
  await press('NEXT');
  await press('NEXT');
  await press('Review and Sign');
  fireEvent.changeText(screen.getByTestId('Print Name'), 'Lou');
  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));
  await press('Submit');
  await takeAll(2);
  await bringBack(2);
  // The page beneath has a Submit button too. The checkout window is drawn after it, so the last
  // match is the window's own.
  fireEvent.press(screen.getAllByTestId('Submit').at(-1)!);
  await waitFor(() => expect(currentAlert()?.title).toBe('Checked Out Meanwhile'));
  act(() => answerAlert(currentAlert()!, null));
  await takeAll(1);
  fireEvent.press(screen.getAllByTestId('Submit').at(-1)!);
  await screen.findByText('Ticket Details');
  // With 2 brought back, 1 was left, and filling up to 3 took 2 more: 3 + 2 = 5 taken. Less the 2
  // brought back, that covers the 3 billed.
  expect(await tables.AssociatedProducts.getEntity('taken')).toMatchObject({ taken: 5, billed: 3 });
});

test('parts of a ticket that a colleague has handed out are not demanded again', async () => {
  requireCheckout();
  await open(['weld', 'belt']);
  const { AssociatedProducts } = tables;
  await AssociatedProducts.changeEntity('taken', { checkedIn: 1 });
  // Plays a download that brings a colleague's work. Before it, 3 - 1 = 2 parts are out for 3
  // billed; after it, 4 - 1 = 3, so no checkout is needed. The spy is set after the window was
  // opened, and therefore counts only the look made when the review begins.
  const look = jest.spyOn(news, 'fetchTables').mockImplementation(async () => {
    await AssociatedProducts.changeEntity('taken', { taken: 4 });
    return true;
  });
  await press('NEXT');
  await press('NEXT');
  await press('Review and Sign');
  fireEvent.changeText(screen.getByTestId('Print Name'), 'Lou');
  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));
  await press('Submit');
  await screen.findByText('Ticket Details');
  expect(look).toHaveBeenCalledTimes(1);
  expect(await AssociatedProducts.getEntity('taken')).toMatchObject({ taken: 4, billed: 3 });
});

test('a signature holds for what stood above it: other figures are signed anew', async () => {
  await open(['weld']);
  await press('NEXT');
  await press('Review and Sign');
  fireEvent.changeText(screen.getByTestId('Print Name'), 'Lou');
  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));

  // Going back to the setup and forward again changes no figure, so the signature must outlast it.
  await press('headerlefticon');
  await press('Review and Sign');
  expect(currentDraft().signatureImage).not.toBe('');

  await press('headerlefticon');
  await press('BACK');
  fireEvent.changeText(screen.getByTestId('hours'), '80');
  await press('NEXT');
  await press('Review and Sign');
  expect(screen.getByTestId('Total Hours')).toHaveTextContent('80 hours');
  await press('Submit');
  await waitFor(() => expect(currentAlert()?.message).toMatch(/signature for ticket is required/));
  act(() => answerAlert(currentAlert()!, null));
  // The name is kept while the signature is dropped, and the empty ID shows that nothing was
  // saved.
  expect(currentDraft()).toMatchObject({ signatureName: 'Lou', serviceTicketID: '' });
});

test('a photo that was chosen for a ticket goes onto it, and onto no later one', async () => {
  // Builds a new Response for each call, because the body of a Response can be read only once.
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response('pixels'));
  const job = await storeJobWork();
  const begin = () => fillDraft(job, { selectedLabor: [], selectedParts: [], selectedPreworkAuth: [] });
  begin();
  render(
    <Provider store={store}>
      <TicketAttachments editable />
    </Provider>,
  );
  let picks = 0;
  const choose = async () => {
    let pick!: (pictures: PickedPicture[]) => void;
    // The promise is left open and its `resolve` is kept in `pick`, so the test decides when the
    // picture arrives and what happens before that.
    jest.mocked(pickPictures).mockReturnValueOnce(new Promise((resolve) => (pick = resolve)));
    fireEvent(screen.UNSAFE_getByType(SectionHeader), 'menuItemPressed', { id: MenuIDs.ADD_PHOTO });
    picks += 1;
    await waitFor(() => expect(pickPictures).toHaveBeenCalledTimes(picks));
    return () => act(async () => pick([{ uri: 'file:///leak.png', type: 'image/png' } as PickedPicture]));
  };
  await (
    await choose()
  )();
  await waitFor(() => expect(currentDraft().attachments).toHaveLength(1));

  const arrive = await choose();
  // Starts another draft while the picker is still open, so the picture arrives for a ticket that
  // is no longer the current one.
  act(begin);
  await arrive();
  await act(() => takeInAll());
  expect(currentDraft().attachments).toEqual([]);
});

test('a ticket that was open when the phone ended the app goes on with what was typed and signed, until that changes', async () => {
  await open(['weld']);
  fireEvent.changeText(screen.getByTestId('hours'), '2.5');
  await press('NEXT');
  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));
  const draft = currentDraft();
  // Unmounting is an orderly end: the kept input is removed, and so the offer below gives null. An
  // app that is ended by the phone has no such moment.
  screen.unmount();
  await waitFor(async () => expect(await readKeptInput(keptTicketID('job'))).toBeNull());
  expect(await offerLostTicket('job')).toBeNull();

  // Puts the draft back by hand, as it would lie there after the app had been ended with the
  // ticket open.
  await openInput(keptTicketID('job')).keep(draft);
  // Not awaited here: the promise settles only once the alert has been answered, which happens two
  // lines further on.
  const offered = offerLostTicket('job');
  await waitFor(() => expect(currentAlert()?.message).toMatch(/go on with it/));
  answerAlert(currentAlert()!, currentAlert()!.buttons[1]!);
  const picks = await offered;
  // The app may end once more before it leaves the front.
  expect(await readKeptInput(keptTicketID('job'))).not.toBeNull();
  fillDraft(draft.job, picks!);
  render(
    <Provider store={store}>
      <ServiceTicket job={draft.job} {...picks!} onBack={onBack} onEnd={onEnd} />
    </Provider>,
  );
  expect(await screen.findByTestId('hours')).toHaveDisplayValue('2.5');
  expect(currentDraft()).toMatchObject({
    signatureImage: draft.signatureImage,
    laborAndEquipAssignment: [{ lineItem: { quantity: '2.5' } }],
  });
  // The timer belongs to the billed labor, so the restored signature no longer stands for what the
  // ticket shows and is emptied.
  await act(() => tables.Timers.changeEntity("bob's", { end: '2024-03-05T18:00:00+01:00' }));
  await waitFor(() => expect(currentDraft().signatureImage).toBe(''));
});

test('a ticket that is saved is offered no more, though the app left the front meanwhile', async () => {
  jest.spyOn(KorvaneNative, 'saveFile').mockResolvedValue('signature.png');
  // Must be set before `open`, since the listeners are registered while the window is drawn and
  // are collected from the calls of this spy.
  const listen = jest.spyOn(AppState, 'addEventListener');
  await open(['weld']);
  await press('NEXT');
  await press('Review and Sign');
  fireEvent.changeText(screen.getByTestId('Print Name'), 'Lou');
  act(() => void store.dispatch(addSignatureImageActionCreator('iVBORw0KGgo=')));
  const { transaction } = databaseService;
  jest.spyOn(databaseService, 'transaction').mockImplementationOnce((work, place) =>
    transaction(async (operations) => {
      // Sends the app to the background in the middle of the save, when the ticket has no ID in
      // the draft yet and its input may still be kept. That must not leave a kept ticket behind
      // after the save.
      for (const [, tell] of listen.mock.calls) tell('background');
      return work(operations);
    }, place),
  );
  await press('Submit');
  await screen.findByTestId('Line Item List');
  await waitFor(async () => expect(await readKeptInput(keptTicketID('job'))).toBeNull());
});

test('what is punched on a ticket is stored at once, and found there again; finished hours wait for the ticket', async () => {
  const setting = {
    timeEntryOptions: { entryType: 'clockin' },
    submissionInformation: { note: { visible: true } },
  };
  configure(GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID, JSON.stringify(setting));
  store.dispatch(setCurrentUser({ userID: 'user', employeeID: 'bob' }));
  await open(['weld']);
  const entered = enteredOf(currentDraft());
  const stored = () => tables.Timers.getEntity("bob's");
  const start = serverTime(dayjs().subtract(2, 'hour').toDate());
  await act(() => tables.Timers.changeEntity("bob's", { start, end: null }));
  // Opens the labor row, checks that the note shown is the one found from the last time, writes a
  // new one and saves. `punch` names a button to press before saving; without it only the note
  // changes.
  const saveWith = async (note: string, found: string, punch?: string) => {
    fireEvent.press(screen.getByText('Bob Lee'));
    const field = await screen.findByTestId('Notes');
    expect(field).toHaveDisplayValue(found);
    fireEvent.changeText(field, note);
    if (punch) await press(punch);
    await press('Save');
    await waitFor(() => expect(screen.queryByTestId('Notes')).not.toBeOnTheScreen());
  };
  await screen.findByText('Running');
  await saveWith('Wet', '');
  await saveWith('Wet and cold', 'Wet', 'Clock Out');
  // While the timer runs, the notes and the clock-out go straight to the table, so the draft holds
  // no more input than before.
  expect(enteredOf(currentDraft())).toEqual(entered);
  expect(await stored()).toMatchObject({ end: expect.any(String), notes: 'Wet and cold' });
  await saveWith('Dry', 'Wet and cold');
  // The timer has ended by now. The new note 'Dry' stays in the draft, and the table keeps 'Wet
  // and cold' until the ticket is saved.
  expect(enteredOf(currentDraft())).not.toEqual(entered);
  expect(await stored()).toMatchObject({ notes: 'Wet and cold' });
});
