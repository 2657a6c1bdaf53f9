/*
 * Runs the editor of a line item's timers against a test database and checks what Save hands over
 * and what storing that leaves behind. Several tests change the stored rows after the editor has
 * opened, to see how stale data is met. Others call the helpers for saving, changing and adding
 * timers directly. The save mock, the timer configuration and the current alert are shared between
 * tests, so a test that raises an alert also answers it.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import {
  setTimerConfigurationModalHelper,
  TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import { GlobalSettings } from '@/app/constants/seededIDs';
import { APPROVED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { setGlobalSettingsActionCreator } from '@/app/store/globalSettings';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { at, storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { EditAssignmentTimers } from './EditAssignmentTimers';
import { asEdited, changeTimerIn, timersForPeople } from './timerEdits';
import { timersToSave } from './timersToSave';

withDatabase();
// Some tests press Save twice in quick succession, and a longer interval could swallow the second
// press.
doubleTap.interval = 0;

const onSave = jest.fn();
// Tests read the last call of the shared mock, and some replace the configuration, so both start
// afresh each time.
beforeEach(() => {
  onSave.mockClear();
  setTimerConfigurationModalHelper(new TimerConfigurationModalHelper({ value: {} }));
});

const openEditor = (timers: readonly (EditedTimer | TimerView)[]) =>
  render(
    <Provider store={store}>
      <EditAssignmentTimers
        title="Welding"
        timers={timers}
        assignment={{ assignmentID: 'weld', jobID: 'job' }}
        isStoredAtOnce
        onCancelPressed={jest.fn()}
        onSavePressed={onSave}
      />
    </Provider>,
  );

/**
 * Makes jobs a visible association, so that timers are linked to the job of their line item as
 * well.
 */
const linkJobs = () =>
  setTimerConfigurationModalHelper(
    new TimerConfigurationModalHelper({
      value: { associations: { [EntityTypeID.JOBS]: { visible: true } } },
    }),
  );

/** Opens the editor of Bob's timer, which the office then approves. */
async function openAndApprove(edited: boolean) {
  await storeJobWork();
  linkJobs();
  const stored = await tables.Timers.getTimerViewsByAssignment('weld');
  // The line item has an approved timer too, which would make the later approval meaningless.
  const open = stored.find(({ status }) => status !== APPROVED)!;
  // An edited timer carries the stored row as its base beside the typed note; the other one goes
  // in just as it was read.
  openEditor([edited ? { ...open, base: open, notes: 'Typed' } : open]);
  await screen.findByText(open.employeeName!);
  // The approval has to come after the editor is drawn. Otherwise the editor would open with the
  // approved row and have nothing stale to find.
  await tables.Timers.changeEntity(open.timerID!, { status: APPROVED });
  fireEvent.press(screen.getByText(/^save$/i));
}

test('a timer that was approved while the editor was open stops the save once, if it was edited', async () => {
  await openAndApprove(true);
  await waitFor(() => expect(JSON.stringify(currentAlert())).toMatch(/approved/i));
  expect(onSave).not.toHaveBeenCalled();
  answerAlert(currentAlert()!, null);
  fireEvent.press(screen.getByText(/^save$/i));
  // The second save goes through, but with the stored row: the typed note has given way to null.
  await waitFor(() => expect(onSave.mock.lastCall?.[0]).toMatchObject([{ notes: null }]));
  // Without this the wait in the second half would be met by the call from the first, and without
  // unmounting there would be two Save buttons.
  onSave.mockClear();
  screen.unmount();

  await openAndApprove(false);
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  await tables.Timers.saveTimerEmployeeAssociationViews(onSave.mock.lastCall[0]);
  // Bob's timer gets no job link although jobs are visible: approved and unedited, it is stored as
  // it was.
  expect(await tables.TimerAssociations.getTimerAssociationsByTimerID("bob's", EntityTypeID.JOBS)).toEqual(
    [],
  );
});

test("hours that somebody has entered while the editor was open stop the save once, which then takes the others'", async () => {
  await storeJobWork();
  const { Timers } = tables;
  const lineItem = { assignmentID: 'weld', jobID: 'job', start: at(7), end: at(15) };
  const [ann, bob] = await timersForPeople(lineItem, [{ employeeID: 'ann' }, { employeeID: 'bob' }]);
  // What is stored has planned hours from 7 to 15 and no real ones yet. The editor then holds 7 to
  // 11 as worked for both people.
  const planned = { start: null, end: null, plannedStart: at(7), plannedEnd: at(15) };
  const stored = [ann!, bob!].map((timer) => ({ ...timer, ...planned }));
  await Timers.saveEntitiesLocally(stored);
  const [hers, his] = stored.map((timer) => ({ ...asEdited(timer), start: at(7), end: at(11) }));
  // A part split off is a copy of Ann's timer without a base, as it isn't stored yet, and it names
  // the timer it came from.
  const splitOff = async (start: string, end: string) => ({
    ...(await Timers.cloneEntity(hers!)),
    ...{ base: null, splitFrom: hers!.timerID, start, end },
  });
  const half = await splitOff(at(12), at(15));
  const evening = await splitOff(at(17), at(19));
  const late = await splitOff(at(20), at(22));
  openEditor([{ ...hers!, employeeName: 'Ann Lee' }, half, evening, late, his!]);
  await screen.findAllByText('Ann Lee');
  // Meanwhile Ann has submitted 7 to 11:30 herself and was planned elsewhere from 21 to 23. Bob's
  // row stays as it was.
  await Timers.saveEntitiesLocally([
    { ...stored[0]!, start: at(7), end: at(11, 30), status: SUBMITTED },
    { timerID: 'elsewhere', employeeID: 'ann', plannedStart: at(21), plannedEnd: at(23) },
  ]);

  fireEvent.press(screen.getByText(/^save$/i));
  // The pattern spans line breaks, since the name and the reason may stand on different lines of
  // the message.
  await waitFor(() => expect(currentAlert()?.message).toMatch(/Ann Lee[^]*in the meantime/));
  act(() => answerAlert(currentAlert()!, null));
  fireEvent.press(screen.getByText(/^save$/i));
  await waitFor(() => expect(onSave).toHaveBeenCalled());
  await Timers.saveTimerEmployeeAssociationViews(onSave.mock.lastCall[0]);
  // Ann's stored end of 11:30 wins over the 11 in the editor, while Bob, whose row nobody touched,
  // keeps the 11 from the editor.
  expect(await Timers.getEntity(hers!.timerID)).toMatchObject({ end: at(11, 30) });
  expect(await Timers.getEntity(his!.timerID)).toMatchObject({ end: at(11) });
  // What was added for her stays where she had no hours, and has none by now.
  expect(await Timers.getEntity(evening.timerID)).toMatchObject({ start: at(17), status: UNSUBMITTED });
  // The part from 12 to 15 lies within the hours she was planned for at first, and the one from 20
  // to 22 overlaps the new plan from 21. Neither is stored.
  expect(await Promise.all([half, late].map(({ timerID }) => Timers.getEntity(timerID)))).toEqual([
    null,
    null,
  ]);
});

test('nobody writes what he has left alone, nor puts an entry back to the job of its line item', async () => {
  await storeJobWork();
  linkJobs();
  const open = (await tables.Timers.getTimerViewsByAssignment('weld')).filter(
    ({ status }) => status !== APPROVED,
  );
  openEditor(open);
  await screen.findByText('Bob Lee');
  const links = () => tables.TimerAssociations.getTimerAssociationsByTimerID("bob's", EntityTypeID.JOBS);
  // Saves through the editor, stores what it hands over, and returns the entity types that now
  // wait to be sent. An empty list means that nothing was written.
  const save = async () => {
    fireEvent.press(screen.getByText(/^save$/i));
    await waitFor(() => expect(onSave).toHaveBeenCalled());
    await tables.Timers.saveTimerEmployeeAssociationViews(onSave.mock.lastCall[0]);
    const { posts, patches } = await databaseService.getPostables();
    return [...posts, ...patches].map(({ entityType }) => entityType);
  };
  // The link to another job is stored after the editor has opened, so the editor doesn't know of
  // it.
  await tables.TimerAssociations.saveEntityLocally({
    timerAssociationID: 'moved',
    timerID: "bob's",
    entityTypeID: EntityTypeID.JOBS,
    entityID: 'elsewhere',
  });
  expect(await save()).toEqual([]);
  expect(await links()).toMatchObject([{ entityID: 'elsewhere' }]);

  // With its only job link deleted, the timer has none. This time the save adds one to the line
  // item's job, and that link is the only thing written.
  await tables.TimerAssociations.saveEntityLocally({ ...(await links())[0]!, deleted: 1 });
  expect(await save()).toEqual(['TimerAssociations']);
  expect(await links()).toMatchObject([{ entityID: 'job' }]);
});

test('nobody is given a day or more', async () => {
  // From 22 to 47 is 25 hours, one more than a day.
  openEditor([{ timerID: 'night', employeeID: 'bob', employeeName: 'Bob Lee', start: at(22), end: at(47) }]);
  await screen.findByText('Bob Lee');
  fireEvent.press(screen.getByText(/^save$/i));
  await waitFor(() => expect(currentAlert()?.message).toMatch(/Bob Lee.*\s+This is a day or more/));
  expect(onSave).not.toHaveBeenCalled();
  answerAlert(currentAlert()!, null);
});

test("what a colleague's planned hours lack is asked for only where they are changed", async () => {
  const required = { visible: true, required: true };
  setTimerConfigurationModalHelper(
    new TimerConfigurationModalHelper({ value: { submissionInformation: { note: required } } }),
  );
  const times = { start: at(8), end: at(12) };
  const planned = { timerID: 'planned', employeeID: 'bob', plannedStart: at(8), plannedEnd: at(16) };
  const own = { timerID: 'own', employeeID: 'ann', notes: 'Welded the frame', ...times };
  // Spreads the given hours over the colleague's planned timer and saves it together with the
  // user's own, which has its note.
  const save = (hours: EditedTimer) => timersToSave([{ ...asEdited(planned), ...hours }, own], {});
  // With no hours added, the planned timer is unchanged, so its missing note is let pass and both
  // timers come back.
  expect(await save({})).toHaveLength(2);
  expect(currentAlert()).toBeNull();
  // With 8 to 12 entered, the same timer counts as changed. The missing note now stops the whole
  // save, which gives null.
  expect(await save(times)).toBeNull();
  expect(currentAlert()?.message).toMatch(/required/i);
  answerAlert(currentAlert()!, null);
});

test('who corrects the start of somebody who is clocked in leaves him clocked in', async () => {
  // A start without an end makes the timer a running one; the planned end is merely shown in its
  // place.
  const times = { start: at(8), end: null, plannedEnd: at(16) };
  openEditor([{ timerID: 'running', employeeID: 'bob', employeeName: 'Bob Lee', ...times }]);
  fireEvent.press(await screen.findByTestId('Start Time'));
  // The native dialog is a mock, so the test takes the options it was opened with and calls their
  // handler as a picked time would.
  const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
  const event = { nativeEvent: { timestamp: 0, utcOffset: 0 } };
  act(() => dialog.onValueChange?.(event, new Date(at(7, 30))));
  fireEvent.press(screen.getByText(/^save$/i));
  // The end is still null. Had the planned 16:00 been sent along with the new start, Bob would
  // have been clocked out.
  await waitFor(() => expect(onSave.mock.lastCall?.[0]).toMatchObject([{ start: at(7, 30), end: null }]));
});

test("only a person's own new part begins where the changed one ends", () => {
  const morning = { timerID: 'morning', employeeID: 'ann', start: at(8), end: at(12) };
  // All three begin at 12, where the morning ends. The second differs from the first by having a
  // base, the third by belonging to somebody else.
  const followers = [
    { timerID: 'split off', employeeID: 'ann', start: at(12), end: at(16) },
    { timerID: 'stored', employeeID: 'ann', start: at(12), end: at(16), base: {} as never },
    { timerID: "Bob's", employeeID: 'bob', start: at(12), end: at(16) },
  ];
  const starts = followers.map(
    (next) => changeTimerIn([morning, next], 'morning', { end: at(11) })[1]!.start,
  );
  // With the morning now ending at 11, the first follower moves to 11 and closes the gap; the
  // stored one and Bob's stay at 12.
  expect(starts).toEqual([at(11), at(12), at(12)]);
});

test("people who are added work on the line item's job", async () => {
  linkJobs();
  const [added] = await timersForPeople({ assignmentID: 'weld', jobID: 'job' }, [{ employeeID: 'ann' }]);
  // The link to the line item comes first and the one to its job second.
  expect(added!.newTimerAssociations).toMatchObject([{ entityID: 'weld' }, { entityID: 'job' }]);
});

test('another work order shows at once, opens its tasks and brings its fields; a required one is asked for', async () => {
  await storeJobWork();
  const { Boards, WorkOrders, CustomFields, CustomFieldConditions } = tables;
  await Boards.saveEntityLocally({ boardID: 'board', active: 1 });
  await WorkOrders.saveEntityLocally({ workOrderID: 'wo', boardID: 'board', name: 'Crane service' });
  await CustomFields.saveEntityLocally({ customFieldID: 'meter', name: 'Meter', dataType: 'text' });
  // Ties the field to timers that are linked to a work order and makes it required there. It shows
  // up once a work order is picked.
  await CustomFieldConditions.saveEntityLocally({
    customFieldConditionID: 'meter',
    customFieldID: 'meter',
    entityTypeID: EntityTypeID.TIMER,
    conditionalEntityTypeID: String(EntityTypeID.WORK_ORDER),
    required: 1,
  });
  const visible = { visible: true };
  const value = {
    associations: { [EntityTypeID.WORK_ORDER]: visible, [EntityTypeID.TASKS]: visible },
    submissionInformation: { note: visible },
  };
  // Here the configuration arrives as a global setting in the store, in JSON, and not through the
  // helper that the other tests set.
  setGlobalSettingsActionCreator(store, [
    {
      globalSettingID: 'setting',
      settingID: GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID,
      value: JSON.stringify(value),
      deleted: 0,
    },
  ]);
  openEditor(await tables.Timers.getTimerViewsByAssignment('weld'));
  await screen.findByTestId('Work Order Tab');
  // Typed before the work order is picked, the note must outlast the reads that the pick sets off.
  fireEvent.changeText(screen.getByTestId('Notes'), 'Typed before anything was read');
  fireEvent.press(screen.getByTestId('Work Order Tab'));
  fireEvent.press(await screen.findByText('Crane service'));
  await screen.findByTestId('Meter');
  expect(screen.getByTestId('Task Tab')).toBeEnabled();

  fireEvent.press(screen.getByText(/^save$/i));
  // The meter field came with the work order and is still empty, so the first save is stopped;
  // once 512 is entered, the second one goes through with both the note and the value.
  await waitFor(() => expect(currentAlert()?.message).toMatch(/required/i));
  act(() => answerAlert(currentAlert()!, null));
  fireEvent.changeText(screen.getByTestId('Meter'), '512');
  fireEvent.press(screen.getByText(/^save$/i));
  await waitFor(() =>
    expect(onSave.mock.lastCall?.[0]).toMatchObject([
      { notes: 'Typed before anything was read', customFields: [{ fieldValue: { value: '512' } }] },
    ]),
  );
});
