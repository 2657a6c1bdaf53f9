/*
 * Checks the completion of tasks from the decision what to ask, through the draft and the screen,
 * to the rows and queued changes that result. Some tests call the functions directly, others
 * render the whole screen and press its buttons. Many share one pattern: open a draft or the
 * screen, change the database as a colleague would, then save and see whose change wins. The small
 * helpers at the top set up settings, planned parts and stock, and rely on the fixed IDs that the
 * tests repeat.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import dayjs from 'dayjs';
import { StrictMode, useState } from 'react';
import { Provider } from 'react-redux';

import { GlobalSettings } from '@/app/constants/seededIDs';
import { createPost, deleteDraft } from '@/app/forms/engine/createPost';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { getUncompletedTasks } from '@/app/widgets/tasks/taskOperations';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { TaskCompletionSettingsRow } from '@/KorvaneLib/Database/tables/maintenance/TaskCompletionSettingsTable';
import { WorkOrdersTable } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { forceReachable } from '@/platform/reachability';
import { ask, openForm, storeTemplate } from '@/testing/forms';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { haveTasks, queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { completeSelectedTasks } from './completeSelectedTasks';
import { arePartsLacking, getTaskCompletionType } from './completionDecision';
import { isFormMissing, readCompletionDraft, type TaskCompletionRequest } from './completionDraft';
import { CompletedSection } from './completionSections';
import { MultipleTasksCompletionScreen } from './MultipleTasksCompletionScreen';

withDatabase();
// Some tests press the same button again right after an alert, so the interval is zero for this
// whole file.
doubleTap.interval = 0;
// A look for news would wait until that is known.
beforeAll(() => forceReachable(false));

/**
 * The fixed ID means there is one settings row; a test names just the switches it needs.
 */
const demand = (switches: Partial<TaskCompletionSettingsRow>) =>
  tables.TaskCompletionSettings.saveEntityLocally({ taskCompletionSettingsID: 'settings', ...switches });
const allTasks = () => tables.Tasks.getTaskViewsByWorkOrder('wo');
const column = (boardColumnID: string | null) => ({ boardColumnID, boardStatusID: null });

/**
 * Each planned amount becomes its own row, named 'use 0', 'use 1' and so on. The first belongs to
 * task 'a' and later ones to 'A', so a sum over them is right only if IDs match in any letter
 * case.
 */
async function plan(planned: number[], taken: number) {
  await tables.Products.saveEntityLocally({ productID: 'oil', name: 'Oil', deleted: false });
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot' });
  await tables.StockroomPartTable.saveEntityLocally({
    stockroomPartID: 'tank',
    stockroomID: 'depot',
    partID: 'oil',
  });
  await tables.ProductUsage.saveEntitiesLocally(
    planned.map((totalVolumeUsed, index) => ({
      taskProductID: `use ${index}`,
      taskID: index ? 'A' : 'a',
      productID: 'oil',
      totalVolumeUsed,
      deleted: false,
    })),
  );
  // One stock row carries all that was taken for task 'a'. Consumed starts at zero, so a test can
  // read from it what a completion used up.
  await tables.AssociatedProducts.saveEntityLocally({
    associatedProductID: 'out',
    stockroomPartID: 'tank',
    associationID: 'a',
    productID: 'oil',
    taken,
    consumed: 0,
    checkedIn: 0,
    billed: 0,
    deleted: false,
  });
}

/**
 * The value is stored as given, which lets a test tell 'true' from 'True'.
 */
const requireCheckout = (value: string) =>
  tables.GlobalSettings.saveEntityLocally({
    globalSettingID: 'g',
    settingID: GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID,
    value,
  });

/**
 * Completes every task of the order as Ann, without the screen. Each asset in the draft gets 3080
 * hours, and the signature counts only where the settings demand one.
 */
async function complete(
  request: Omit<TaskCompletionRequest, 'selectedTaskList'>,
  meanwhile?: () => Promise<unknown>,
) {
  const whole = { ...request, selectedTaskList: await allTasks() };
  const opened = await readCompletionDraft(whole, 'me');
  const assets = opened.assets.map((asset) => ({ ...asset, readings: { hours: '3080' } }));
  const draft = { ...opened, assets, signature: 'ink' };
  // This runs after the draft was read and before it is saved, the gap in which a colleague's
  // change can slip in.
  await meanwhile?.();
  return completeSelectedTasks(draft, whole, 'ann');
}

// In the fourth row there is no asset, so neither hours nor a scan can be asked for and the
// lacking part decides. In the last one 'True' is not the exact text 'true', so the check-out is
// skipped although a part is lacking.
test.each<[Partial<TaskCompletionSettingsRow>, string | null, string, string]>([
  [{ taskDuration: true }, null, 'false', 'showcompletionmodal'],
  [{ assetHours: true }, 'pump', 'false', 'showcompletionmodal'],
  [{ requireProofOfPresence: true }, 'pump', 'false', 'showcompletionmodal'],
  [{ assetHours: true, requireProofOfPresence: true }, null, 'true', 'showcheckoutmodal'],
  [{}, 'pump', 'True', 'quickcomplete'],
])('%j on asset %s with check-out %s: %s', async (switches, assetID, value, type) => {
  await haveTasks({ taskID: 'a', assetID });
  await demand(switches);
  // With 9 of 10 taken, a part is lacking in every row; only the settings and the asset make the
  // difference.
  await plan([10], 9);
  await requireCheckout(value);
  expect(await getTaskCompletionType([{ taskID: 'a' }], 'me')).toBe(type);
});

// The need is 2 + 2 = 4, spread over 'a' and 'A', though only 'a' is asked about. Counting one
// spelling alone would need 2 and wrongly let 3 pass.
test.each([
  [3, false],
  [4, true],
])('a part planned as 2 and 2 with %d taken is covered: %s', async (taken, isCovered) => {
  await haveTasks({ taskID: 'a' });
  await plan([2, 2], taken);
  expect(await arePartsLacking([{ taskID: 'a' }])).toBe(!isCovered);
});

/**
 * Overwrites the row directly instead of going through a completion. A local save queues nothing
 * to be sent, and the tests that count queued changes depend on that.
 */
const doneByBob = async (taskID: string) =>
  tables.Tasks.saveEntityLocally({
    ...(await tables.Tasks.getEntity(taskID)),
    completedOn: '2024-03-05T08:00:00Z',
    completedByEmployeeID: 'bob',
  });

// The clock stands at 00:25 on the 7th. 23:30 that day would be 23 hours ahead, so the 6th is
// expected, while 01:10 is only 45 minutes ahead and stays on the 7th. Once a day was picked by
// hand, the time stays on that day, as the last row shows.
test.each([
  ['at 11:30 PM', [['Time', '07T23:30']], '2024-05-06 23:30'],
  ['at 1:10 AM', [['Time', '07T01:10']], '2024-05-07 01:10'],
  [
    'not at 12:10 PM, but AM',
    [
      ['Time', '07T12:10'],
      ['Time', '06T00:10'],
    ],
    '2024-05-07 00:10',
  ],
  [
    'on Sunday, at 11:30 PM',
    [
      ['Day', '05T00:25'],
      ['Time', '05T23:30'],
    ],
    '2024-05-05 23:30',
  ],
])('on Tuesday at 12:25 AM, a task was completed %s', (_, picks, expected) => {
  jest.useFakeTimers({ now: dayjs('2024-05-07T00:25').toDate() });
  // Kept outside the component, so that the expectation can read the latest value after the last
  // pick.
  let shown = dayjs();
  function Completion() {
    const [moment, setMoment] = useState(shown);
    shown = moment;
    return <CompletedSection value={moment} onChange={setMoment} />;
  }
  render(<Completion />);
  for (const [field, picked] of picks) {
    fireEvent.press(screen.getByTestId(field!));
    // The dialog is a mock that never answers by itself. Its newest call is looked up after each
    // press, to get the handler that belongs to the current value.
    const [dialog] = jest.mocked(DateTimePickerAndroid.open).mock.lastCall!;
    const answer = dayjs(`2024-05-${picked}`).toDate();
    act(() => dialog.onValueChange?.({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, answer));
  }
  // The real clock is back before the expectation, so a mismatch can't leave later tests on the
  // fake one.
  jest.useRealTimers();
  expect(shown.format('YYYY-MM-DD HH:mm')).toBe(expected);
});

// Bob completes 'a' and 'b' is deleted before Ann saves, so no task is left to write.
test('what a colleague has completed meanwhile stays his: the person hears of it, signs nothing, and has read the meter all the same', async () => {
  await haveTasks({ taskID: 'a', assetID: 'pump' }, { taskID: 'b' });
  await tables.Employee.saveEntityLocally({ employeeID: 'bob', firstName: 'Bob', lastName: "O'Neil" });
  await demand({ confirmationSignature: true, assetHours: true });
  const told = await complete({ selectedStatus: column('done') }, async () => {
    await doneByBob('a');
    await tables.Tasks.saveEntityLocally({ ...(await tables.Tasks.getEntity('b')), deleted: true });
  });
  expect(told).toEqual([expect.stringMatching(/^a: .*\(Bob O'Neil\)$/), 'b: Deleted']);
  // No post means that the signature wasn't stored, as it is saved only with at least one written
  // task. The single patch is the pump's meter.
  const { posts, patches } = await databaseService.getPostables();
  expect([posts, patches]).toEqual([[], [expect.objectContaining({ entityID: 'pump' })]]);
  expect(await tables.Asset.getEntity('pump')).toMatchObject({ hours: '3080' });
});

test('a task keeps its column where the board has none, and one that was completed meanwhile is left alone', async () => {
  await haveTasks({ taskID: 'a' }, { taskID: 'b' });
  // A status without a column falls back to the column the task brought along, then to the stored
  // one.
  await complete({ selectedStatus: column(null) }, () => doneByBob('b'));
  // The match is exact: a moved column would add a key to the change, and a write to 'b' would add
  // a second entry.
  expect(await queuedChanges()).toEqual([
    { id: 'a', completedOn: expect.any(String), completedByEmployeeID: 'ann' },
  ]);
  expect((await tables.WorkOrders.getEntity('wo'))?.completedOn).toBeTruthy();
});

// The first completion consumes the planned 2 of 5 taken. Bob's name and a time in another offset
// are then put in, so that the second run would show if it replaced either.
test('a finished task that is moved on keeps its time and who did it, and consumes nothing more', async () => {
  await haveTasks({ taskID: 'a' });
  await plan([2], 5);
  await complete({ selectedStatus: column('done') });
  const done = { completedOn: '2024-03-05T08:00:00-07:00', completedByEmployeeID: 'bob' };
  await tables.Tasks.changeEntity('a', done);
  // The list is read again in here, so the task now counts as complete when picked, which the
  // second completion requires.
  await complete({ selectedStatus: column('billed'), updateTasksWithDiffCompleteStatus: true });
  expect(await tables.Tasks.getEntity('a')).toMatchObject({ ...done, boardColumnID: 'billed' });
  expect(await tables.AssociatedProducts.getEntity('out')).toMatchObject({ consumed: 2 });
});

// Task 'a' arrives twice, through its work order and as a picked task, and must come out once.
test('gathering takes each open task once, with the first complete column of its board', async () => {
  await haveTasks(
    { taskID: 'a' },
    { taskID: 'b', completedOn: serverTime() },
    { taskID: 'alone', workOrderID: null },
    { taskID: 'on no board', workOrderID: null, boardID: null },
  );
  const gathered = await getUncompletedTasks(
    [{ workOrderID: 'wo' }],
    await tables.Tasks.getTaskViewsByIDs(['a', 'alone', 'on no board']),
  );
  // The array's length is compared too, so the completed 'b' and the task on no board must both be
  // absent.
  expect(gathered).toMatchObject([
    { taskID: 'a', taskBoardColumnID: 'done' },
    { taskID: 'alone', taskBoardColumnID: 'done' },
  ]);
});

test('of a form that was begun twice, a deleted draft leaves no gap', async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  await haveTasks({ taskID: 'a', requiredFormTemplateIDs: ['check'] });
  const forms = [await openForm({ taskID: 'a' }), await openForm({ taskID: 'a' })];
  for (const { submission } of forms) await createPost(submission, false);
  const { requiredForms } = await readCompletionDraft({ selectedTaskList: await allTasks() }, 'me');
  expect(requiredForms).toHaveLength(2);
  const missing: boolean[] = [];
  // The first deletion leaves the other draft, so the form isn't missing yet. After the second
  // nothing is left and it is. A submitted form then fills the gap, which gives false, true,
  // false.
  for (const { submission } of forms) {
    await deleteDraft(submission);
    missing.push(await isFormMissing(requiredForms[0]!));
  }
  await createPost((await openForm({ taskID: 'a' })).submission, true);
  missing.push(await isFormMissing(requiredForms[0]!));
  expect(missing).toEqual([false, true, false]);
});

/**
 * Strict mode runs effects twice in development, so a completion that starts by itself must cope
 * with a second start. The returned mock records how the screen was closed.
 */
async function open() {
  const onModalClosed = jest.fn();
  const selectedTaskList = await allTasks();
  render(
    <StrictMode>
      <Provider store={store}>
        <MultipleTasksCompletionScreen
          selectedTaskList={selectedTaskList}
          selectedStatus={column('done')}
          onModalClosed={onModalClosed}
        />
      </Provider>
    </StrictMode>,
  );
  return onModalClosed;
}

test('where nothing is demanded, 100 tasks are completed without a tap, once, and their lists are told once', async () => {
  await haveTasks(...Array.from({ length: 100 }, (_, index) => ({ taskID: `task ${index}` })));
  const told = jest.fn();
  // Subscribed before the screen opens, because the completion starts without a tap. One call for
  // 100 tasks shows that listeners hear of the save as a whole and not of each row.
  const subscription = tables.Tasks.type.changes.subscribe(told);
  const closed = await open();
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  subscription.unsubscribe();
  expect(await queuedChanges()).toHaveLength(100);
  expect(told).toHaveBeenCalledTimes(1);
});

test('nothing more is asked for what a colleague has done meanwhile', async () => {
  await storeTemplate([[ask('Note', 'input')]]);
  await haveTasks({ taskID: 'a', assetID: 'pump' }, { taskID: 'b', requiredFormTemplateIDs: ['check'] });
  await demand({ taskDuration: true });
  const closed = await open();
  // Only the second task gets a duration. The first stays empty, so the next press must still be
  // refused, even though the form of 'b' has been handed in by then.
  fireEvent.changeText((await screen.findAllByTestId('Actual Duration'))[1]!, '5');
  await createPost((await openForm({ taskID: 'b' })).submission, true);
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Missing Info'));
  answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
  expect(screen.queryByTestId('requiredinspection')).not.toBeOnTheScreen();

  // With 'a' completed by Bob, its empty duration no longer stands in the way and the same press
  // goes through.
  await doneByBob('a');
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Done Meanwhile'));
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
});

test('hours that were typed for a machine which others have corrected meanwhile are asked for again', async () => {
  await tables.Asset.saveEntitiesLocally([{ assetID: 'press', name: 'Press', hours: '500' }]);
  await haveTasks({ taskID: 'a', assetID: 'pump' });
  await demand({ assetHours: true });
  const closed = await open();
  fireEvent.changeText(await screen.findByTestId('Hours'), '510');
  // The task moves from the pump, at 100 hours, to the press, at 500, while 510 is already typed.
  // Saving that unasked would put a reading meant for one machine on another.
  await tables.Tasks.saveEntityLocally({ ...(await tables.Tasks.getEntity('a')), assetID: 'press' });
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Another Asset Meanwhile'));
  answerAlert(currentAlert()!, null);
  expect(await screen.findByDisplayValue('500')).toBeOnTheScreen();
  fireEvent.changeText(screen.getByTestId('Hours'), '510');
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  // The pump must keep its 100, and the press gets the 510 that was typed again after its own 500
  // was shown.
  const hours = ['pump', 'press'].map(async (id) => (await tables.Asset.getEntity(id))?.hours);
  expect(await Promise.all(hours)).toEqual(['100', '510']);
});

// The plan is 3 + 2 = 5 with 1 taken. After 'Continue' the two planned rows must have become one
// of 1, and that 1 is consumed without more being taken.
test('who has used less than planned goes on with that, and the task plans it', async () => {
  await haveTasks({ taskID: 'a' });
  await plan([3, 2], 1);
  await tables.ProductUsage.changeEntity('use 1', { taskID: 'a' });
  await requireCheckout('true');
  const closed = await open();
  fireEvent.press(await screen.findByTestId('Submit'));
  await waitFor(() => expect(currentAlert()?.message).toContain('Oil: 1 of 5\n'));
  pressOnAlert('Continue');
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  expect(await tables.Tasks.getTaskProductList(['a'])).toMatchObject([{ totalVolumeUsed: 1 }]);
  expect(await tables.AssociatedProducts.getEntity('out')).toMatchObject({ taken: 1, consumed: 1 });
});

test.each([
  ['raises a meter', '3080', '3000', '3080'],
  ['leaves a reading that is higher by now', '3080', '3130', '3130'],
  ['corrects one that was too high', '300', '3130', '300'],
])('a completion %s', async (_, typed, now, after) => {
  await haveTasks({ taskID: 'a', assetID: 'pump' });
  await tables.Asset.saveEntityLocally({ assetID: 'pump', hours: '3000' });
  await demand({ assetHours: true });
  const request = { selectedTaskList: await allTasks() };
  const draft = await readCompletionDraft(request, 'me');
  draft.assets = draft.assets.map((asset) => ({ ...asset, readings: { hours: typed } }));
  // The stored reading changes after the draft was read at 3000, so the save has to weigh three
  // values: opened, typed and current.
  await tables.Asset.saveEntityLocally({ assetID: 'pump', hours: now });
  await completeSelectedTasks(draft, request, 'ann');
  expect(await tables.Asset.getEntity('pump')).toMatchObject({ hours: after });
  const sent = (await databaseService.getPostables()).patches.find(({ entityID }) => entityID === 'pump');
  // A written reading carries the value it replaced, for instance 3130 when 300 is the correction.
  // Where the stored one wins, the pump has no patch at all.
  expect(sent && JSON.parse(String(sent.changes)).meters).toEqual(after === now ? undefined : { hours: now });
});

test('what a colleague has taken while a check-out stood open is shown, and not taken again', async () => {
  await haveTasks({ taskID: 'a' });
  await plan([2], 0);
  await requireCheckout('true');
  const closed = await open();
  expect(await screen.findByText('2 of 2')).toBeOnTheScreen();
  // The colleague's row is a copy under a new ID with 1 taken, so 1 of the planned 2 is already
  // out when Submit is pressed.
  await tables.AssociatedProducts.saveEntityLocally({
    ...(await tables.AssociatedProducts.getEntity('out')),
    associatedProductID: 'theirs',
    taken: 1,
  });
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Checked Out Meanwhile'));
  answerAlert(currentAlert()!, null);
  expect(await screen.findByText('1 of 2')).toBeOnTheScreen();
  fireEvent.changeText(screen.getAllByTestId('Quantity')[1]!, '2');
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  // All rows for the planned part are summed. Taking the 2 first offered on top of the colleague's
  // 1 would give 3.
  const rows = await tables.AssociatedProducts.getAssociatedProductsForTaskProducts(['use 0']);
  expect(rows.reduce((sum, { taken }) => sum + (taken ?? 0), 0)).toBe(2);
});

test('a text that is no number is missing; a failed save stores nothing and keeps what was typed', async () => {
  await haveTasks(
    { taskID: 'a', assetID: 'pump', actualTaskDurationMinutes: 20 },
    { taskID: 'b', assetID: 'pump' },
  );
  await demand({ taskDuration: true, assetHours: true });
  const closed = await open();
  const refused = async (title: string) => {
    fireEvent.press(screen.getByTestId('Complete'));
    await waitFor(() => expect(currentAlert()?.title).toBe(title));
    answerAlert(currentAlert()!, currentAlert()!.buttons[0]!);
  };
  fireEvent.changeText(await screen.findByTestId('Hours'), '-');
  // 1.755 hours are 105.3 minutes, and 105 is expected in the end. The first task keeps the 20 it
  // came with.
  fireEvent.changeText(screen.getAllByTestId('Actual Duration')[1]!, '1.755');
  await refused('Missing Info');

  fireEvent.changeText(screen.getByTestId('Hours'), '0105.0');
  // This step comes after the meter and the tasks were saved, so an empty queue afterwards proves
  // that they were rolled back. The spy sits on the prototype to reach whichever instance the
  // transaction uses, and it fails just once so that the retry can succeed.
  jest
    .spyOn(WorkOrdersTable.prototype, 'completeWorkOrderIfNeeded')
    .mockRejectedValueOnce(new Error('disk full'));
  await refused('Task Completion Failed');
  expect(await queuedChanges()).toEqual([]);

  // Nothing is typed again before this press, so success shows that the screen kept its input
  // through the failure.
  fireEvent.press(screen.getByTestId('Complete'));
  await waitFor(() => expect(closed.mock.calls).toEqual([[true]]));
  // Two tasks and the one pump they share make three. The pump's '0105.0' is stored as the plain
  // number 105.
  expect(await queuedChanges()).toHaveLength(3);
  expect(await tables.Asset.getEntity('pump')).toMatchObject({ hours: '105' });
  expect((await allTasks()).map((task) => task.actualTaskDurationMinutes)).toEqual([20, 105]);
});
