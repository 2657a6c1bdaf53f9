/*
 * Tests time tracking from the database up to the screens: reading and submitting a week, the week
 * tab, and the editor with its punches. Most steps store rows locally, open a timer, change it or
 * store it again as if somebody else had, and then look at the rows and at what waits to be sent.
 * The database, the settings and the current user are prepared before each test, and alerts left
 * open are answered after it. Expected days and hours are those of Berlin, where times without an
 * offset are read as local ones.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { AppState } from 'react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { GlobalSettings } from '@/app/constants/seededIDs';
import { TimeRoute } from '@/app/constants/routes';
import { SUPPORTING_ASSET_CUSTOM_FIELD_ID, WORK_TYPES } from '@/app/constants/timerAssociations';
import type { TimerConfiguration } from '@/app/constants/timerConfiguration';
import { APPROVED, REJECTED, SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { createStack } from '@/app/kit/navigation/createStack';
import { setCurrentUser } from '@/app/store/currentUser';
import { setGlobalSettingsActionCreator } from '@/app/store/globalSettings';
import { store } from '@/app/store/store';
import { getRequiredLocation } from '@/app/widgets/position/getRequiredLocation';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { withDatabase } from '@/testing/withDatabase';
import { CreateEditTimerScreen, type CreateEditTimerScreenProps } from './CreateEditTimerScreen';
import { saveTimerEntries, validate } from './editor/saveTimerEntries';
import {
  getTimerData,
  splitEntry,
  type TimerEditorEntry,
  withoutDuration,
  withSelections,
} from './editor/timerEditorEntry';
import { TimeScreen } from './TimeScreen';
import { presetsOf, readWeek } from './week/readWeek';
import { isStillToSubmit, submitWeeklyTimers } from './week/submitWeek';

// Jest hoists this above the imports, so the editor gets the mocked function too. The tests for
// somebody who is clocked in already decide what it returns.
jest.mock('@/app/widgets/position/getRequiredLocation');

const { Timers, TimerAssociations } = tables;
/**
 * The configuration travels as a JSON string inside a settings row, so the code under test has to
 * parse it like a real one. It goes to the store, not to the database.
 */
const configure = (value: TimerConfiguration) =>
  setGlobalSettingsActionCreator(store, [
    {
      globalSettingID: 'setting',
      settingID: GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID,
      value: JSON.stringify(value),
      deleted: 0,
    },
  ]);
const ann = { userID: 'user', employeeID: 'ann' };
const punching = { timeEntryOptions: { entryType: 'clockin' } };
/**
 * A time without an offset is taken as local, so '2024-05-06T22:00' means ten in the evening in
 * Berlin.
 */
const at = (time: string) => serverTime(dayjs(time).toDate());
/**
 * The ID is made of both ends, so linking the same pair again writes to the same row. A second
 * call with `deleted` set to 1 thereby takes a link off.
 */
const link = (timerID: string, entityTypeID: number, entityID: string, deleted: 0 | 1 = 0) =>
  TimerAssociations.saveEntityLocally({
    timerAssociationID: `${timerID} ${entityID}`,
    timerID,
    entityTypeID,
    entityID,
    deleted,
  });
/**
 * Lists the types of the new rows that wait to be sent, in their order. Rows stored with
 * `saveEntityLocally` don't show up here, so what a test prepares doesn't mix with what the code
 * under test creates. A change to an existing timer isn't among them either.
 */
const created = async () => (await databaseService.getPostables()).posts.map((post) => post.entityType);

/** Only the number is compared: to print what is still there takes seconds. */
const gone = (name: string) =>
  waitFor(() => expect([...screen.queryAllByTestId(name), ...screen.queryAllByText(name)].length).toBe(0));

/**
 * These keep running while the date is faked. The database and `waitFor` depend on them, and would
 * hang if time stood still for them as well.
 */
const realTimers = [
  'setTimeout',
  'clearTimeout',
  'setInterval',
  'clearInterval',
  'setImmediate',
  'nextTick',
] as const;

withDatabase();
beforeEach(async () => {
  // Tests press buttons in quick succession, which the protection against double taps would
  // otherwise swallow.
  doubleTap.interval = 0;
  // Takes back what the test before has configured: the store outlives a single test.
  configure({});
  store.dispatch(setCurrentUser(ann));
  await tables.Employee.saveEntityLocally({ employeeID: 'ann', firstName: 'Ann' });
  await tables.Client.saveEntityLocally({ clientID: 'client', name: 'Client' });
  await tables.Jobs.saveEntityLocally({ jobID: 'road', name: 'Road', displayID: 7, clientID: 'client' });
});
afterEach(() => {
  // Answering one alert can bring up the next, so the current one is asked for again until there
  // is none. Otherwise a test that expects no alert could meet one of its predecessor.
  for (let alert = currentAlert(); alert; alert = currentAlert())
    answerAlert(alert, alert.buttons[0] ?? null);
});

describe('a week', () => {
  // In Berlin, summer time ends on its first day.
  const read = () => readWeek('ann', dayjs('2024-10-27'), store.getState().taskCellLayout);
  // Gives one string for each day from Sunday to Saturday, with the IDs joined by commas and an
  // empty string for a day without timers.
  const idsByDay = async () =>
    (await read()).map(({ timers }) => timers.map(({ timer }) => timer.timerID).join());
  const worked = (timerID: string, start: string, end: string, status = UNSUBMITTED) =>
    Timers.saveEntityLocally({ timerID, employeeID: 'ann', start, end, status });

  // The offsets differ on purpose. 'first' starts at 22:30 UTC on the 26th, which is 00:30 on the
  // 27th in Berlin, so it belongs to this week and overlaps 'before' by half an hour. 'after' is
  // written as 2 November but starts at 04:00 on the 3rd in Berlin, so it is left out. 'night' and
  // 'last' run past midnight and still appear once, on the day they start.
  test('lists each timer once, on the local day of its start, and sees a conflict with the week before', async () => {
    await worked('before', '2024-10-26T22:00:00+02:00', '2024-10-27T01:00:00+02:00');
    await worked('first', '2024-10-26T22:30:00Z', '2024-10-27T04:00:00Z');
    await worked('night', '2024-10-29T23:30:00+01:00', '2024-10-30T06:00:00+01:00');
    await worked('last', '2024-11-02T23:59:00+01:00', '2024-11-03T02:00:00+01:00');
    await worked('after', '2024-11-02T23:00:00-04:00', '2024-11-03T01:00:00-04:00');
    await Timers.saveEntityLocally({
      timerID: 'planned',
      employeeID: 'ann',
      plannedStart: at('2024-10-31T08:00'),
    });
    expect(await idsByDay()).toEqual(['first', '', 'night', '', 'planned', '', 'last']);
    // The conflicting timer 'before' isn't part of the week that was read, so the check has to
    // look beyond its edge.
    expect((await read())[0]!.timers[0]).toMatchObject({ conflict: true, canSubmit: false });
    // A conflict holds back the timer concerned, not the rest of the week: 'first' stays as it is
    // while 'night' goes out.
    const [first, night] = await submitWeeklyTimers(await read());
    expect([first!.status, night!.status]).toEqual([UNSUBMITTED, SUBMITTED]);
  });

  // The event spans 28 to 30 October, so it would fill three days. Bo has a timer linked to it on
  // the 29th, which removes it from that day, and Bo's own timer doesn't appear in Ann's week.
  // What is left is the 28th and the 30th.
  test('shows an event on each of its days that nobody has worked, without the links that were taken off', async () => {
    await Timers.saveEntityLocally({
      timerID: 'event',
      plannedStart: at('2024-10-28T00:30'),
      plannedEnd: at('2024-10-30T17:00'),
    });
    await link('event', EntityTypeID.EMPLOYEES, 'ann');
    await link('event', EntityTypeID.JOBS, 'road');
    await link('event', EntityTypeID.TASKS, 'dropped', 1);
    await Timers.saveEntityLocally({ timerID: 'of bo', employeeID: 'bo', start: at('2024-10-29T00:15') });
    await link('of bo', EntityTypeID.TIMER, 'event');
    expect(await idsByDay()).toEqual(['', 'event', '', 'event', '', '', '']);
    const { timer, lines } = (await read())[1]!.timers[0]!;
    // Of the three links one was deleted and one names the employee, so the job alone is preset
    // for a new timer and shown as a line.
    expect(presetsOf(timer.newTimerAssociations)).toEqual({ jobID: 'road' });
    expect(lines).toEqual([{ type: 'Job', value: '#7 Road' }]);
  });

  // The rejected timer begins at 15:00, an hour before the approved one ends, and so can't be
  // submitted. 'fine' has no such conflict and goes out, which is checked in the database as well.
  // The approved timer is not reported as left behind.
  test('is submitted as far as it can be; a rejected timer that stays behind is named', async () => {
    await worked('fine', at('2024-10-28T08:00'), at('2024-10-28T16:00'));
    await worked('approved', at('2024-10-29T08:00'), at('2024-10-29T16:00'), APPROVED);
    await worked('overlapping', at('2024-10-29T15:00'), at('2024-10-29T18:00'), REJECTED);
    const timers = await submitWeeklyTimers(await read());
    expect(timers.filter(isStillToSubmit).map(({ timerID }) => timerID)).toEqual(['overlapping']);
    expect(await Timers.getEntity('fine')).toMatchObject({ status: SUBMITTED });
  });
});

test('the tab that stayed open shows the week of today, whatever somebody has turned to before', async () => {
  // Moves the date and then tells the registered listeners that the app has become active. Calling
  // `useFakeTimers` again sets a new date, so the helper can be used several times in one test.
  const comeBackOn = (day: string) => {
    jest.useFakeTimers({ now: dayjs(`${day}T08:00`).toDate(), doNotFake: [...realTimers] });
    for (const [event, hear] of jest.mocked(AppState.addEventListener).mock.calls)
      if (event === 'change') hear('active');
  };
  // Has to come before the render, because the first week shown depends on the date at that
  // moment. 12 May 2024 is a Sunday, the first day of its week.
  comeBackOn('2024-05-12');
  const Stack = createStack();
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name={TimeRoute.LANDING} getComponent={() => TimeScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  // The name of the tab is built from the faked date at the time of the call, so the same helper
  // looks for 12, then 16, then 20.
  const today = () => screen.findByTestId(`${dayjs().format('DD')} Tab`);
  await today();
  const size = { width: 600, height: 60 };
  // Scrolling to three page widths turns to another week; the tab of the 5th proves that the
  // screen has left the week of today.
  const nativeEvent = { contentOffset: { x: 3 * size.width }, layoutMeasurement: size, contentSize: size };
  fireEvent.scroll(screen.getByTestId('2024-05-12'), { nativeEvent });
  await screen.findByTestId('05 Tab');
  // The 16th lies in the same week as the 12th. Comparing weeks alone would find nothing new here
  // and leave the week that somebody had turned to.
  act(() => comeBackOn('2024-05-16'));
  await today();
  // Now the week is a different one too, in another month.
  act(() => comeBackOn('2024-06-20'));
  await today();
  jest.useRealTimers();
});

describe('the editor', () => {
  // The punch comes ten minutes after the planned start, so a result shows at once whether it used
  // the planned or the actual time.
  const [plannedStart, plannedEnd, start] = [
    at('2024-05-06T22:00'),
    at('2024-05-07T06:00'),
    at('2024-05-06T22:10'),
  ];
  // With `autosave` the timers are written straight away; a later test turns it off and gets them
  // back instead.
  const settings = { userID: 'user', autosave: true };
  const open = (timerID = 'timer') => getTimerData({ timerID }, ann);
  // Writes to the same ID each time. Called again after `open`, it stands for a change that
  // arrives from elsewhere while the editor holds the older state.
  const stored = (more = {}) =>
    Timers.saveEntityLocally({ timerID: 'timer', employeeID: 'ann', start, end: plannedEnd, ...more });

  // Where times are entered by hand, the planned end fills a missing one even next to an actual
  // start. With punches, an actual start without an end means that the clock is running: filling
  // in 06:00 would clock the person out. A day without a punch has no clock to stop, so it is
  // filled in both modes.
  test.each([
    ['fills a planned timer', {}, null, [plannedStart, plannedEnd]],
    ['keeps an actual start', {}, start, [start, plannedEnd]],
    ['fills a day on which nobody punched', punching, null, [plannedStart, plannedEnd]],
    ['leaves a night worker clocked in', punching, start, [start, null]],
  ])('%s', async (_, configuration, actualStart, times) => {
    configure(configuration);
    await stored({ plannedStart, plannedEnd, start: actualStart, end: null });
    const { timerObject } = await open();
    expect([timerObject.start, timerObject.end]).toEqual(times);
  });

  // The day is part of the text, so an end that lands on the wrong side of midnight makes a test
  // fail even if its time is right.
  const spanOf = ({ start, end }: EditedTimer) =>
    [start, end].map((time) => dayjs(time).format('D HH:mm')).join(' - ');
  /** The fields of the first part or of a later one. */
  const fillIn = async (picks: string, part = 0) => {
    for (const pick of picks.split(', ')) {
      // Splits at the last space before the first digit: 'Start Date 2024-10-25' becomes the field
      // 'Start Date' and the value '2024-10-25'.
      const [, field, value] = /^(\D+) (.+)$/.exec(pick)!;
      fireEvent.press((await screen.findAllByTestId(field!))[part]!);
      // The Android picker is opened by a function call and renders nothing that could be pressed,
      // so the test takes the options of the latest call and reports the value itself.
      const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
      // For a time, the picked date carries 1 October, a day that no test here expects. The editor
      // must take the hour and minute from it and keep its own day.
      const picked = dayjs(field!.endsWith('Time') ? `2024-10-01T${value}` : value).toDate();
      act(() => dialog.onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, picked));
    }
  };

  // A new timer begins at the current time, so the clock could influence which day an end falls
  // on. The same entries have to give the same spans shortly after midnight, in the morning and
  // late in the evening.
  describe.each(['00:20', '09:40', '23:20'])('entered at %s', (now) => {
    beforeEach(() => {
      jest.useFakeTimers({ now: dayjs(`2024-10-26T${now}`).toDate(), doNotFake: [...realTimers] });
    });
    afterEach(() => void jest.useRealTimers());

    // Start and end are picked one after the other, and an end that is earlier on the clock than
    // the start belongs to the next day. From 22:00 to 06:00 is 20:00 to 05:00 in UTC here, hence
    // nine hours. In the last row the start date changes after both times were picked, and the end
    // has to move along from the 27th to the 26th to keep its eight hours.
    test.each([
      ['Start Time 06:00, End Time 14:00', '26 06:00 - 26 14:00', 8],
      ['Start Time 14:00, End Time 22:00', '26 14:00 - 26 22:00', 8],
      ['Start Time 16:00, End Time 00:00', '26 16:00 - 27 00:00', 8],
      // The clocks are put back in this night.
      ['Start Time 22:00, End Time 06:00', '26 22:00 - 27 06:00', 9],
      ['Start Date 2024-10-25, Start Time 23:00, End Time 07:00', '25 23:00 - 26 07:00', 8],
      ['Start Date 2024-10-25, Start Time 20:00, End Time 08:00', '25 20:00 - 26 08:00', 12],
      ['Start Date 2024-10-25, Start Time 07:30, End Time 16:00', '25 07:30 - 25 16:00', 8.5],
      ['Start Time 22:00, End Time 06:00, Start Date 2024-10-25', '25 22:00 - 26 06:00', 8],
    ])('%s', async (picks, times, hours) => {
      const onSaved = jest.fn();
      render(
        <Provider store={store}>
          <CreateEditTimerScreen onCancelPressed={jest.fn()} onSaveTimerPressed={onSaved} />
        </Provider>,
      );
      await fillIn(picks);
      // Passing through a span that isn't finished yet must not raise a question.
      expect(currentAlert()).toBeNull();
      fireEvent.press(screen.getByTestId('Save'));
      await waitFor(() => expect(onSaved).toHaveBeenCalled());
      const [{ timerID }] = onSaved.mock.lastCall[0];
      const timer = (await Timers.getEntity(timerID))!;
      // Read from the database rather than from the screen, so the hours are those of the timer
      // that was really stored.
      expect([spanOf(timer), Timers.calculateHours([timer])]).toEqual([times, hours]);
    });
  });

  test('the second part of a split begins where the first one ends, until somebody picks its start', async () => {
    await stored({ start: at('2024-05-06T14:00'), end: at('2024-05-06T22:00') });
    const onSaved = jest.fn();
    render(
      <Provider store={store}>
        <CreateEditTimerScreen timerID="timer" onCancelPressed={jest.fn()} onSaveTimerPressed={onSaved} />
      </Provider>,
    );
    fireEvent.press(await screen.findByTestId('Split Time'));
    await waitFor(() => expect(screen.getAllByTestId('End Time')).toHaveLength(2));
    // The same mock serves both saves. Without clearing it, the second wait would be satisfied by
    // the first call and the old spans would be compared.
    const save = async () => {
      onSaved.mockClear();
      fireEvent.press(screen.getByTestId('Save'));
      await waitFor(() => expect(onSaved).toHaveBeenCalled());
      return onSaved.mock.lastCall[0].map(spanOf);
    };
    // Also where the first part went past its end for a moment.
    await fillIn('End Time 23:00, End Time 17:00, Start Date 2024-05-05');
    expect(await save()).toEqual(['5 14:00 - 5 17:00', '5 17:00 - 5 22:00']);
    // From here the second start has been picked by hand. Shortening the first part to 16:00
    // therefore leaves a gap until 19:00 instead of dragging that start along.
    await fillIn('Start Time 19:00', 1);
    await fillIn('End Time 16:00');
    expect(await save()).toEqual(['5 14:00 - 5 16:00', '5 19:00 - 5 22:00']);
  });

  // The line item lies on 6 May, and the timer runs from 18:00 that day into the 7th. After the
  // split the second part starts at midnight, on a day without the line item, yet still belongs to
  // the same night, so nothing is asked. Moving the start to the 8th leaves that night, and only
  // then does the question come.
  test('a night keeps its line item while its parts are corrected, and another day asks about it', async () => {
    const shift = { start: at('2024-05-06T08:00'), end: at('2024-05-06T16:00') };
    await tables.Assignments.saveEntityLocally({ assignmentID: 'shift', jobID: 'road', ...shift });
    await stored({ start: at('2024-05-06T18:00'), end: at('2024-05-07T02:00') });
    await link('timer', EntityTypeID.ASSIGNMENTS, 'shift');
    render(
      <Provider store={store}>
        <CreateEditTimerScreen timerID="timer" onCancelPressed={jest.fn()} onSaveTimerPressed={jest.fn()} />
      </Provider>,
    );
    fireEvent.press(await screen.findByTestId('Split Time'));
    await waitFor(() => expect(screen.getAllByTestId('End Time')).toHaveLength(2));
    await fillIn('End Time 00:00');
    await fillIn('End Time 01:00', 1);
    expect(currentAlert()).toBeNull();
    await fillIn('Start Date 2024-05-08');
    expect(currentAlert()?.title).toBe('Assignment Conflict');
  });

  // 00:30 and 01:30 UTC are both 02:30 in Berlin on this day. A start put together from day, hour
  // and minute would be an hour off for one of them, so the test compares instants instead of
  // clock times.
  test('begins a new timer now, also in the hour that comes twice', async () => {
    for (const now of ['2024-10-27T00:30:00Z', '2024-10-27T01:30:00Z']) {
      jest.useFakeTimers({ now: new Date(now), doNotFake: [...realTimers] });
      const { timerObject } = await getTimerData({ startDay: dayjs('2024-10-27') }, ann);
      expect(dayjs(timerObject.start).diff(now)).toBe(0);
    }
    jest.useRealTimers();
  });

  test('stores all halves of a split or none, and a second try doubles nothing', async () => {
    const entry = await getTimerData({ autopopulateIDs: { jobID: 'road' } }, ann);
    const timerObject = { ...entry.timerObject, start: at('2024-05-06T09:00'), end: at('2024-05-06T10:00') };
    const [first, second] = await splitEntry({ ...entry, timerObject });
    const comment = { ...(await tables.AssignmentComments.getNewRecord()), comment: 'Wet' };
    // Both tries use the same two entries with the same IDs, as when somebody presses save again
    // after a failure.
    const save = () =>
      saveTimerEntries(first, [{ ...second, newAssignmentComments: [comment] }], {
        ...settings,
        eventTimerID: 'event',
      });
    // The comment is made to fail once, after which the real function is used again. Nothing may
    // wait to be sent afterwards, so the timers and links of the failed try have to be undone with
    // it.
    jest.spyOn(tables.AssignmentComments, 'saveEntity').mockRejectedValueOnce(new Error('disk full'));
    await expect(save()).rejects.toThrow('disk full');
    expect(await created()).toEqual([]);

    const timers = await save();
    expect(timers!.map((timer) => Timers.getTotalDurationInMinutes([timer]))).toEqual([30, 30]);
    // Each half brings its own timer and two links, one to the job and one to the event. The
    // comment was added to the second half and is stored once.
    const one = ['Timers', 'TimerAssociations', 'TimerAssociations'];
    expect(await created()).toEqual([...one, ...one, 'AssignmentComments']);
  });

  // Both kinds of work are required here. The asset is deleted and the job has no row on this
  // device, yet the links exist, and that satisfies the requirement. If missing rows counted as
  // missing work, people would be asked to replace work that they can't even see.
  test('asks for no other work where that of a timer is gone, or not on this device', async () => {
    const required = { visible: true, required: true };
    configure({ associations: { [WORK_TYPES.ASSETS]: required, [WORK_TYPES.JOBS]: required } });
    await tables.Asset.saveEntityLocally({ assetID: 'sold', unitID: '12', deleted: 1 });
    await stored({ status: UNSUBMITTED });
    await link('timer', EntityTypeID.assets, 'sold');
    await link('timer', EntityTypeID.JOBS, 'elsewhere');
    const entry = await open();
    expect(entry.associationTypes[WORK_TYPES.ASSETS]).toMatchObject([{ unitID: '12' }]);
    expect(validate([entry])).toBe(true);
    const week = await readWeek('ann', dayjs('2024-05-05'), store.getState().taskCellLayout);
    // The timer starts on Monday the 6th, the second day of the week. It can be submitted although
    // the job has no line, since there is no row to take its name from.
    expect(week[1]!.timers).toMatchObject([{ canSubmit: true, lines: [{ type: 'Asset' }] }]);

    configure({ associations: { [WORK_TYPES.JOBS]: required } });
    // The same for a new timer that gets its job from outside: the ID must reach the stored link
    // without a row behind it.
    const ofEvent = await getTimerData({ autopopulateIDs: { jobID: 'elsewhere' } }, ann);
    expect(validate([ofEvent])).toBe(true);
    const [saved] = await saveTimerEntries(ofEvent, [], settings);
    expect(await TimerAssociations.getTimerAssociationsByTimerID(saved!.timerID!)).toMatchObject([
      { entityTypeID: EntityTypeID.JOBS, entityID: 'elsewhere' },
    ]);

    // The asset that was worked on is missing, the one that was used for it isn't.
    configure({ associations: { [WORK_TYPES.ASSETS]: required, [WORK_TYPES.JOBS]: required } });
    // Uses the ID of the link made above, so this one is taken off.
    await link('timer', EntityTypeID.assets, 'sold', 1);
    await TimerAssociations.saveEntityLocally({
      timerAssociationID: 'used',
      timerID: 'timer',
      entityTypeID: EntityTypeID.assets,
      entityID: 'crane',
      customFieldID: SUPPORTING_ASSET_CUSTOM_FIELD_ID,
    });
    render(
      <Provider store={store}>
        <CreateEditTimerScreen timerID="timer" onCancelPressed={jest.fn()} onSaveTimerPressed={jest.fn()} />
      </Provider>,
    );
    await screen.findByText('Job');
    // One mark stands for the asset. The job is still linked, and the crane doesn't fill the place
    // of the asset because its link carries a custom field ID.
    expect(screen.getAllByText('REQ')).toHaveLength(1);
  });

  // When the entry is opened, the job has no row yet and can't be among the selections. By the
  // time of the save it has one. Comparing the selections with the rows of that moment would look
  // as if the job had been unselected, and its link would be deleted.
  test('keeps work that comes onto this phone while its time is edited', async () => {
    await stored();
    await link('timer', EntityTypeID.JOBS, 'late');
    const entry = await open();
    await tables.Jobs.saveEntityLocally({ jobID: 'late', name: 'Late', clientID: 'client' });
    await saveTimerEntries(entry, [], settings);
    expect(await TimerAssociations.getTimerAssociationsByTimerID('timer')).toMatchObject([
      { entityID: 'late' },
    ]);
  });

  test('sends no comment on a new line item that was given up, and no line item that ends before it begins', async () => {
    // `pendingSave` marks a line item that isn't in the database yet and is to be created together
    // with the timer.
    const lineItem = (assignmentID: string) => ({
      [WORK_TYPES.ASSIGNMENTS]: [{ assignmentID, jobID: 'road', pendingSave: true }],
    });
    const tonight = serverTime(dayjs().hour(22).toDate());
    await stored({ start: tonight, end: null });
    const comment = { ...(await tables.AssignmentComments.getNewRecord()), assignmentID: 'wrong' };
    const entry = { ...withSelections(await open(), lineItem('wrong')), newAssignmentComments: [comment] };
    // Choosing the same line item again keeps the comment; it is a change to another one that
    // drops it, as the save below shows.
    expect(withSelections(entry, lineItem('wrong')).newAssignmentComments).toEqual([comment]);
    const [first, second] = await splitEntry(entry);
    const typed = { assignmentID: 'wrong', employeeID: 'ann', comment: 'Typed' };
    const halves = [first, { ...second, typedComment: typed }];
    // Deleting the first half must not lose text. The part that remains carries the comment that
    // was already sent, followed by the one that was still being typed.
    expect(withoutDuration(halves, first)[0]!.newAssignmentComments).toEqual([comment, typed]);

    await saveTimerEntries(withSelections(entry, lineItem('right')), [], settings);
    expect(await created()).not.toContain('AssignmentComments');
    // The timer has no end yet, so its start serves as both ends of the new line item. An end
    // taken from the current time could lie before a start that is still to come.
    expect(await tables.Assignments.getEntity('right')).toMatchObject({ start: tonight, end: tonight });

    await stored({ status: UNSUBMITTED });
    const [early, late] = await splitEntry(withSelections(await open(), lineItem('of both halves')));
    await saveTimerEntries(early, [late], settings);
    // Both halves share one new line item, which has to reach from the start of the first to the
    // end of the second, 22:10 to 06:00.
    expect(await tables.Assignments.getEntity('of both halves')).toMatchObject({ start, end: plannedEnd });
  });

  // The entry holds the start of 22:10, while the office has set it to 22:00 since. A save writes
  // what was changed in the editor, here the note, onto the newest row, so 22:00 stays. An
  // approved timer refuses the save altogether; a rejected one accepts it and becomes unsubmitted
  // again.
  test('keeps what the office changed meanwhile, and leaves a timer alone that it has approved', async () => {
    await stored();
    const entry = await open();
    const edited = { ...entry, timerObject: { ...entry.timerObject, notes: 'Mine' } };
    await stored({ start: plannedStart, status: APPROVED });
    await expect(saveTimerEntries(edited, [], settings)).rejects.toThrow('approved');

    await stored({ start: plannedStart, status: REJECTED });
    await saveTimerEntries(edited, [], settings);
    expect(await Timers.getEntity('timer')).toMatchObject({
      start: plannedStart,
      notes: 'Mine',
      status: UNSUBMITTED,
    });
  });

  // Opening fills the entry with the planned times, so they are in the editor without anybody
  // having entered them. They count once one of them is changed: an end of 05:00 also stores the
  // planned start of 22:00, because an end alone would make no duration. Adding a note stores
  // neither, and leaves times that arrived meanwhile untouched.
  test('enters no planned times for somebody who adds a note, and both with a change of one', async () => {
    const planned = { start: null, end: null, plannedStart, plannedEnd };
    const [mine, theirs] = [at('2024-05-07T05:00'), at('2024-05-06T23:00')];
    const save = async (changes: EditedTimer, meanwhile: EditedTimer = {}) => {
      await stored(planned);
      const entry = await open();
      // Stored between opening and saving, so the entry knows nothing of `meanwhile`.
      await stored({ ...planned, ...meanwhile });
      await saveTimerEntries({ ...entry, timerObject: { ...entry.timerObject, ...changes } }, [], settings);
      const row = await Timers.getEntity('timer');
      return [row!.start, row!.end];
    };
    expect(await save({ notes: 'Wet' })).toEqual([null, null]);
    expect(await save({ notes: 'Wet' }, { start, end: theirs })).toEqual([start, theirs]);
    expect(await save({ end: mine })).toEqual([plannedStart, mine]);
  });

  test('takes submitted hours back once something about them has changed, and not for a look', async () => {
    // Each function returns just the part of the entry that somebody would change; 'nothing' is
    // the control case.
    const change: Record<string, (entry: TimerEditorEntry) => Partial<TimerEditorEntry>> = {
      nothing: () => ({}),
      'the note': ({ timerObject }) => ({ timerObject: { ...timerObject, notes: 'Night' } }),
      'a tag': () => ({ timerTags: [{ timerTagID: 'travel' }] }),
      'the job': () => ({ associationTypes: { [WORK_TYPES.JOBS]: [{ jobID: 'road' } as never] } }),
      'the time': ({ timerObject }) => ({ timerObject: { ...timerObject, end: at('2024-05-07T05:00') } }),
    };
    await tables.Assignments.saveEntityLocally({ assignmentID: 'line', jobID: 'bridge' });
    await tables.Jobs.saveEntityLocally({ jobID: 'bridge', clientID: 'client' });
    const statuses: [string, unknown][] = [];
    for (const [what, how] of Object.entries(change)) {
      // Where times are entered, planned ones count as long as there are no others.
      await stored({ start: null, end: null, plannedStart, plannedEnd, status: SUBMITTED });
      // It brings its job along.
      await link('timer', EntityTypeID.ASSIGNMENTS, 'line');
      // Opening adds the planned times and the job 'bridge' that comes with the line item. Neither
      // is stored on the timer itself, so both could be mistaken for changes when saving compares
      // the entry with the row.
      const entry = await open();
      await saveTimerEntries({ ...entry, ...how(entry) }, [], settings);
      statuses.push([what, (await Timers.getEntity('timer'))!.status]);
    }
    expect(statuses).toEqual(
      Object.keys(change).map((what) => [what, what === 'nothing' ? SUBMITTED : UNSUBMITTED]),
    );
  });

  // Ann takes her hours back by changing them, and has to hand them in again. Her supervisor
  // corrects them without undoing the submission. In both cases the new half follows the old one,
  // so that one shift doesn't end up with two statuses.
  test.each([
    ['ann', UNSUBMITTED],
    ['her supervisor', SUBMITTED],
  ])('after a split by %s, both parts of submitted hours have the status %i', async (employeeID, status) => {
    // Who saves is told by the store; `open` still reads the timer with Ann as its author.
    store.dispatch(setCurrentUser({ userID: 'user', employeeID }));
    await stored();
    const [first, second] = await splitEntry(await open());
    // She hands them in while the editor is open.
    await stored({ status: SUBMITTED });
    const parts = await saveTimerEntries(first, [second], settings);
    const rows = await Promise.all(parts.map(({ timerID }) => Timers.getEntity(timerID)));
    expect(rows).toMatchObject([{ status }, { status }]);
  });

  // Unlike in the split before, the end itself was changed on both sides: Ann cut it to 01:00 and
  // the supervisor moves it to 05:00. Writing the later one would overwrite hours she has already
  // handed in, so the save is refused.
  test('hours that their person has cut and handed in since are not moved by her supervisor', async () => {
    store.dispatch(setCurrentUser({ userID: 'user', employeeID: 'her supervisor' }));
    await stored();
    const entry = await open();
    const cut = { end: at('2024-05-07T01:00'), status: SUBMITTED };
    await stored(cut);
    const timerObject = { ...entry.timerObject, end: at('2024-05-07T05:00') };
    await expect(saveTimerEntries({ ...entry, timerObject }, [], settings)).rejects.toThrow('submitted');
    expect(await Timers.getEntity('timer')).toMatchObject({ status: SUBMITTED });
  });

  // A timer must stay below a full day, counted in whole minutes on the clock. In the short night,
  // 23:30 to 23:59 is 23 hours and 29 minutes in truth but a day and 29 minutes on the clock, and
  // is refused. The punch from 08:00:37 to 08:00 lacks 37 seconds to a day, but both ends show the
  // same minute.
  test.each([
    ['a night shift whose end has its day, but not yet its time', '05-06T22:00', '05-07T23:00', false],
    ['the same in the night that is an hour shorter', '03-30T23:30', '03-31T23:59', false],
    ['a punch that was ended at its own minute of the next day', '05-06T08:00:37', '05-07T08:00', false],
    ['a night shift', '05-06T22:00', '05-07T06:00', true],
  ])('whether %s can be saved', async (_, from, to, canBeSaved) => {
    await stored({ start: at(`2024-${from}`), end: at(`2024-${to}`) });
    expect(validate([await open()])).toBe(canBeSaved);
  });

  test('hands timers back unsaved when its caller saves them', async () => {
    await stored();
    await link('timer', EntityTypeID.JOBS, 'road');
    const [first, second] = await splitEntry(await open());
    const views = (await saveTimerEntries(first, [second], { ...settings, autosave: false }))!;
    // The first half is the timer that exists already, and the second is marked as new so that the
    // caller can tell which one to create.
    expect(views.map(({ newTimer }) => newTimer)).toEqual([undefined, true]);
    expect(await created()).toEqual([]);
    await Timers.saveTimerEmployeeAssociationViews(views);
    // Nothing was waiting before the caller saved. Afterwards there is one new timer with its
    // link; the first half was merely changed and creates nothing.
    expect(await created()).toEqual(['Timers', 'TimerAssociations']);

    // As on a service ticket, whose new line items aren't stored yet.
    const assignment = { assignmentID: 'new', jobID: 'road' };
    const onNew = { entityTypeID: EntityTypeID.ASSIGNMENTS, entityID: 'new' };
    const timer = { ...(await Timers.getEntity('timer')), newTimerAssociations: [onNew] };
    const autopopulateIDs = { assignmentID: 'new' };
    // The line item can't be read from the database, so it is handed over as an object next to its
    // ID.
    const entry = await getTimerData({ timer, autopopulateIDs, autoPopulateObjects: { assignment } }, ann);
    const unselected = withSelections(entry, { ...entry.associationTypes, [WORK_TYPES.ASSIGNMENTS]: [] });
    const [moved] = await saveTimerEntries(unselected, [], { ...settings, autosave: false });
    // Taking the line item off leaves the job that it brought along, and the link to 'new' must
    // not come back from the timer's own list.
    expect(moved!.newTimerAssociations).toMatchObject([{ entityID: 'road' }]);
  });

  test('deletes the first half of a split alone, and links the second to a job that is not on the device', async () => {
    await stored({ notes: 'Night' });
    await link('timer', EntityTypeID.JOBS, 'elsewhere');
    const [first, second] = await splitEntry(await open());
    const cut = second.timerObject.start;
    await saveTimerEntries(first, [second], settings);
    expect(await TimerAssociations.getTimerAssociationsByTimerID(second.timerObject.timerID!)).toMatchObject([
      { entityTypeID: EntityTypeID.JOBS, entityID: 'elsewhere' },
    ]);

    // Puts the timer back to its full length under its old ID, ready for a second split.
    await stored({ notes: 'Night' });
    const field = { customFieldID: 'kilometres', entityTypeID: EntityTypeID.TIMER };
    await tables.CustomFields.saveEntityLocally({ ...field, dataType: 'number' });
    await tables.CustomFieldConditions.saveEntityLocally({ ...field, customFieldConditionID: 'always' });
    await tables.FieldValues.saveEntityLocally({ ...field, fieldValueID: 'v', itemID: 'timer', value: '30' });
    const opened = await open();
    // A value that was emptied in the editor, not one that was missing: the empty text has to
    // replace the stored '30'.
    const emptied = { ...opened.customFields[0]!.fieldValue, value: '', edited: true };
    const customFields = [{ ...opened.customFields[0]!, fieldValue: emptied }];
    const again = await splitEntry({ ...opened, customFields });
    // The half that remains takes over the ID of the stored timer. Deleting the first half thus
    // shortens the existing row to start at the cut, instead of deleting it and creating another,
    // and its link and field value stay with it.
    const [left, ...others] = withoutDuration(again, again[0]);
    expect(others).toEqual([]);
    await saveTimerEntries(left!, [], settings);
    expect(await Timers.getEntity('timer')).toMatchObject({
      start: cut,
      end: plannedEnd,
      notes: 'Night',
      deleted: 0,
    });
    expect(await TimerAssociations.getTimerAssociationsByTimerID('timer')).toHaveLength(1);
    expect(await tables.FieldValues.getEntity('v')).toMatchObject({ value: '' });
    // That one is the second half of the first save. The second save has created no timer.
    expect((await created()).filter((type) => type === 'Timers')).toHaveLength(1);
  });

  // The first comment is sent with its button, the second is still in the text field when the
  // timer is saved. Both have to end up on the line item, under Ann's name.
  test('stores a comment on the line item with the time, sent or still in its field', async () => {
    await stored();
    await tables.Assignments.saveEntityLocally({
      assignmentID: 'line',
      jobID: 'road',
      start,
      end: plannedEnd,
    });
    await link('timer', EntityTypeID.ASSIGNMENTS, 'line');
    const onSaveTimerPressed = jest.fn();
    render(
      <Provider store={store}>
        <CreateEditTimerScreen
          timerID="timer"
          showAssetComments
          onCancelPressed={jest.fn()}
          onSaveTimerPressed={onSaveTimerPressed}
        />
      </Provider>,
    );
    const type = async (text: string) =>
      fireEvent.changeText(await screen.findByTestId('CommentTextInput'), text);
    await type('Wet');
    fireEvent.press(screen.getByTestId('SendButton'));
    await screen.findByText('Wet');
    await type('And cold');
    fireEvent.press(screen.getByTestId('Save'));
    await waitFor(() => expect(onSaveTimerPressed).toHaveBeenCalled());
    const comments = await tables.AssignmentComments.getAssignmentCommentViews('line');
    // Sorted, because the order in which the comments are read back isn't what this test is about.
    expect(comments.map(({ comment, employeeID }) => [comment, employeeID]).sort()).toEqual([
      ['And cold', 'ann'],
      ['Wet', 'ann'],
    ]);
  });

  // Looking at the work leaves the editor. An untouched timer lets that happen at once, while
  // after a split the callback has to wait for an answer, so its count stays at one.
  test('asks before a look at its work drops what was changed', async () => {
    await stored();
    await link('timer', EntityTypeID.JOBS, 'road');
    const workTypeClicked = jest.fn();
    render(
      <Provider store={store}>
        <CreateEditTimerScreen
          timerID="timer"
          workTypeClicked={workTypeClicked}
          onCancelPressed={jest.fn()}
          onSaveTimerPressed={jest.fn()}
        />
      </Provider>,
    );
    const look = async () => fireEvent.press((await screen.findAllByText('#7 Road'))[0]!);
    await look();
    expect(workTypeClicked).toHaveBeenCalledTimes(1);
    fireEvent.press(screen.getByText('Split Time'));
    await waitFor(() => expect(screen.getAllByText('Start').length).toBe(2));
    await look();
    expect([workTypeClicked.mock.calls.length, currentAlert()?.title]).toEqual([1, 'Unsaved Changes']);
  });

  // Ann's timer is running, but the one being started belongs to Bo. The check for a running timer
  // has to go by the person of the timer and not by who holds the phone. In the end each of them
  // has one running.
  test("clocks a colleague in without a word about one's own running timer", async () => {
    configure(punching);
    await stored({ end: null });
    const planned = serverTime();
    await Timers.saveEntityLocally({ timerID: 'of bo', employeeID: 'bo', plannedStart: planned });
    const onSaveTimerPressed = jest.fn();
    render(
      <Provider store={store}>
        <CreateEditTimerScreen
          timerID="of bo"
          onCancelPressed={jest.fn()}
          onSaveTimerPressed={onSaveTimerPressed}
        />
      </Provider>,
    );
    fireEvent.press(await screen.findByTestId('Clock In'));
    await gone('Clock In');
    fireEvent.press(screen.getByTestId('Save'));
    await waitFor(() => expect(onSaveTimerPressed).toHaveBeenCalled());
    expect(await Timers.getRunningTimers('ann')).toHaveLength(1);
    expect(await Timers.getRunningTimers('bo')).toHaveLength(1);
  });

  describe('for somebody who is clocked in already', () => {
    const place = { latitude: 51.5, longitude: 0 };
    const props: CreateEditTimerScreenProps = { onCancelPressed: jest.fn(), onSaveTimerPressed: jest.fn() };
    const minute = (time: string | null) => time && dayjs(time).format('D HH:mm');
    /** When the former timer ended, and since when the person is clocked in. */
    const ends = async () => [
      minute((await Timers.getEntity('timer'))!.end),
      (await Timers.getRunningTimers('ann')).map(({ start }) => minute(start)).join(),
    ];
    beforeEach(async () => {
      jest.useFakeTimers({ now: dayjs('2024-05-06T14:00').toDate(), doNotFake: [...realTimers] });
      configure({ timeEntryOptions: { entryType: 'clockin', requirePunchLocation: true } });
      const located = { ...(await tables.Location.getNewRecord()), ...place };
      jest
        .mocked(getRequiredLocation)
        .mockReset()
        .mockImplementation(async () => {
          // The phone was locked meanwhile.
          jest.setSystemTime(dayjs('2024-05-06T14:45').toDate());
          return located;
        });
      jest.mocked(props.onSaveTimerPressed).mockClear();
    });
    afterEach(() => void jest.useRealTimers());
    const clockIn = async () => {
      render(
        <Provider store={store}>
          <CreateEditTimerScreen {...props} />
        </Provider>,
      );
      fireEvent.press(await screen.findByTestId('Clock In'));
      await waitFor(() => expect(currentAlert()?.title).toBe('You already have a timer running'));
    };
    // The second button agrees to stopping the running timer; the clean-up after each test uses
    // the first.
    const agree = () => answerAlert(currentAlert()!, currentAlert()!.buttons[1]!);
    // When the former timer is opened on top of the new one, there are two such buttons, and the
    // last one belongs to the upper editor.
    const pressSave = () => fireEvent.press(screen.getAllByTestId('Save').at(-1)!);
    const save = async () => {
      pressSave();
      await waitFor(() => expect(props.onSaveTimerPressed).toHaveBeenCalled());
    };
    const pick = (field: string, time: string) => {
      fireEvent.press(screen.getAllByTestId(field).at(-1)!);
      const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
      const event = { nativeEvent: { timestamp: 0, utcOffset: 0 } };
      act(() => dialog.onValueChange?.(event, dayjs(time).toDate()));
    };
    /** Nobody works until the clock stops by itself: what it has entered isn't saved. */
    const enterEnd = async (time: string) => {
      // The save is refused while the end still has to be entered. The alert is dismissed without
      // choosing a button, and then date and time are picked separately from the same moment.
      pressSave();
      await waitFor(() => expect(currentAlert()?.message).toContain('Please enter when it ended'));
      answerAlert(currentAlert()!, null);
      for (const field of ['End Date', 'End Time']) pick(field, time);
    };

    test('the former timer ends with the save, where the new one begins', async () => {
      await stored({ start: at('2024-05-06T07:00'), end: null });
      // The first try gets no position, so nothing is punched and 'Clock In' stays. The question
      // comes up again with the second press.
      jest.mocked(getRequiredLocation).mockResolvedValueOnce(null);
      await clockIn();
      expect(currentAlert()!.message).toContain('7:00 AM');
      agree();
      await waitFor(() => expect(getRequiredLocation).toHaveBeenCalled());
      // The place was refused.
      fireEvent.press(await screen.findByTestId('Clock In'));
      await waitFor(() => expect(currentAlert()).not.toBeNull());
      agree();
      await gone('Clock In');
      // Agreeing alone stores nothing: the former timer runs on until the save, so whoever leaves
      // the editor now is still clocked in.
      expect(await ends()).toEqual([null, '6 07:00']);
      await save();
      // The former timer ends in the very minute in which the new one begins, without a gap or an
      // overlap.
      expect(await ends()).toEqual(['6 14:00', '6 14:00']);
      expect(await created()).toEqual(['Location', 'Timers']);
    });

    test.each([
      ['Clock Out', 'timer', ['6 14:00', '']],
      ['Clock In', 'planned', ['6 14:00', '6 14:00']],
    ])('%s counts for who saves at once on a phone that is busy', async (press, timerID, times) => {
      await stored({ start: at('2024-05-06T07:00'), end: null });
      await Timers.saveEntityLocally({ timerID: 'planned', employeeID: 'ann', plannedStart: start });
      render(
        <Provider store={store}>
          <CreateEditTimerScreen {...props} timerID={timerID} />
        </Provider>,
      );
      const punch = await screen.findByTestId(press);
      const aMoment = () => new Promise((resolve) => setTimeout(resolve, 50));
      // Occupies the database for half a second, so the punch is still waiting when save is
      // pressed after 50 milliseconds. The save has to wait for it; otherwise it would store the
      // timer as it was before the punch.
      void inTransaction(() => new Promise((resolve) => setTimeout(resolve, 500)));
      fireEvent.press(punch);
      await act(aMoment);
      pressSave();
      // Clocking in asks about the timer that is already running, even with the save pressed in
      // the meantime.
      if (currentAlert()) pressOnAlert('Stop');
      await waitFor(() => expect(props.onSaveTimerPressed).toHaveBeenCalled());
      expect(await ends()).toEqual(times);
    });

    test('one of an earlier day is opened for its end, and the new one begins after that', async () => {
      await stored({ start: at('2024-05-03T07:00'), end: null });
      await clockIn();
      agree();
      await screen.findByText('Timer Details');
      await enterEnd('2024-05-03T16:00');
      // The end has been picked but not saved, so the timer of the 3rd still counts as running.
      expect(await ends()).toEqual([null, '3 07:00']);
      pressSave();
      await gone('Timer Details');
      await gone('Clock In');
      // The former timer is stored by its own save. The new one is punched in its editor but not
      // stored yet, hence nobody is running at this point.
      expect(await ends()).toEqual(['3 16:00', '']);
      await save();
      expect(await ends()).toEqual(['3 16:00', '6 14:00']);
    });

    test('one of an earlier day is stopped where nobody may correct times', async () => {
      configure({ timeEntryOptions: { entryType: 'clockin', editable: false } });
      await stored({ start: at('2024-05-03T07:00'), end: null });
      await clockIn();
      expect(currentAlert()!.message).toContain('Do you want to stop this timer');
      agree();
      await gone('Clock In');
      await save();
      // Without the right to correct times, no end can be asked for. The timer is stopped a minute
      // before it would reach a full day: from 07:00 on the 3rd to 06:59 on the 4th, the longest
      // duration that can still be saved.
      expect(await ends()).toEqual(['4 06:59', '6 14:00']);
    });

    test('who clocks out days later is told that the end is wrong', async () => {
      await stored({ start: at('2024-05-03T07:00'), end: null });
      render(
        <Provider store={store}>
          <CreateEditTimerScreen {...props} timerID="timer" />
        </Provider>,
      );
      fireEvent.press(await screen.findByTestId('Clock Out'));
      await waitFor(() => expect(currentAlert()?.message).toContain('Please enter when it ended'));
      answerAlert(currentAlert()!, null);
      // The punch has put the end on the 6th, and the save refuses it until the real end of the
      // 3rd is entered.
      await enterEnd('2024-05-03T16:00');
      await save();
      expect(await ends()).toEqual(['3 16:00', '']);
    });

    // The start of 17:00 lies three hours after the punch at 14:00. Who may correct times keeps
    // 14:00 as the end and has to move the start, which gives 08:00 to 14:00. Who may not gets an
    // end equal to the start, an empty duration that can be stored without ending before it
    // begins.
    test.each([
      [true, '6 08:00', '6 14:00'],
      [false, '6 17:00', '6 17:00'],
    ])(
      'who began with a clock that was fast keeps the hours (may correct: %s)',
      async (editable, ...span) => {
        configure({ timeEntryOptions: { entryType: 'clockin', editable } });
        await stored({ start: at('2024-05-06T17:00'), end: null });
        render(
          <Provider store={store}>
            <CreateEditTimerScreen {...props} timerID="timer" />
          </Provider>,
        );
        fireEvent.press(await screen.findByTestId('Clock Out'));
        await waitFor(() => expect(currentAlert()?.message).toMatch(/5:00 PM.+clock was probably fast/));
        answerAlert(currentAlert()!, null);
        if (editable) {
          pressSave();
          await waitFor(() => expect(currentAlert()?.message).toContain('can not be before the start'));
          answerAlert(currentAlert()!, null);
          pick('Start Time', '2024-05-06T08:00');
        }
        await save();
        const { start, end } = (await Timers.getEntity('timer'))!;
        expect([start, end].map(minute)).toEqual(span);
      },
    );
  });
});
