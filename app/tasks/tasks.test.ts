import { StackActions } from '@react-navigation/native';
import dayjs from 'dayjs';

import { toMinutes } from '@/app/kit/dates/durations';
import type { FileChange } from '@/app/widgets/attachments/FileView';
import { tables } from '@/KorvaneLib/Database/registry';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { haveTasks, queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { leaveCompletedTask, type Level } from './details/leaveCompletedTask';
import { readTaskDetails } from './details/readTaskDetails';
import { addNewAttachments, fileChanged, onAssetImageChanged } from './details/taskFiles';
import { estimatedMinutes, estimateText, openTask, saveTask, type TaskForm } from './editor/taskForm';
import { pickAsset, pickRegion, shownRegion } from './editor/taskPicks';

withDatabase();

// Part of a minute is dropped and not rounded: 1.333 hours are 79.98 minutes and give 79. In
// floating point 2.05 times 60 falls just short of 123, hence 122. Negative numbers and a lone
// point give null.
test.each([
  ['1.333', 'hours', 79],
  ['2.05', 'hours', 122],
  ['1.005', 'hours', 60],
  ['-2', 'hours', null],
  ['-30', 'minutes', null],
  ['12.7', 'minutes', 12],
  ['.', 'hours', null],
] as const)('%s %s are %s minutes', (text, unit, minutes) => expect(toMinutes(text, unit)).toBe(minutes));

test('an edit writes what was changed, and neither a rounded estimate nor the loss of an absent asset', async () => {
  // No asset row is stored for this id, so the form has the id with an empty name.
  await haveTasks({ taskID: 'a', estimatedTaskDurationMinutes: 20, assetID: 'not here' });
  const opened = await openTask({ taskID: 'a' }, 'ann');
  expect(estimateText(opened)).toBe('0.33');
  // The text shown for hours would be wrong as minutes, and a point in minutes is refused. That is
  // why the form keeps the number 20 and not its text.
  expect(estimatedMinutes({ estimate: '0.33', unit: 'minutes' })).toBeNull();
  // A tap on the unit shows the same time.
  const inMinutes = { ...opened, unit: 'minutes' } as const;
  expect(estimateText(inMinutes)).toBe('20');
  // The unit differs from the opened form, but both convert to 20 minutes, so the estimate is no
  // edit.
  await saveTask(opened, { ...inMinutes, description: ' Oil ' });
  // The queue holds the description alone, with its spaces untrimmed. Had the estimate gone
  // through its text, 0.33 hours would have come back as 19 minutes.
  expect(await queuedChanges()).toEqual([{ id: 'a', description: ' Oil ' }]);
});

test('a task keeps the section that it had through its component, and a component its machine', async () => {
  await tables.AssetSections.saveEntityLocally({ assetSectionID: 'motor', assetID: 'pump', name: 'Motor' });
  await tables.Components.saveEntityLocally({
    componentID: 'seal',
    assetID: 'pump',
    assetSectionID: 'motor',
    description: 'Seal',
  });
  // The task names no section itself; the one in the form comes from the component.
  await haveTasks({ taskID: 'a', assetID: 'pump', componentID: 'seal' });
  const opened = await openTask({ taskID: 'a' }, 'ann');
  expect(opened.section?.name).toBe('Motor');
  await saveTask(opened, { ...opened, component: null });
  // With the component gone nothing else would tell the section, so it is now written to the task
  // itself.
  expect(await queuedChanges()).toEqual([{ id: 'a', assetSectionID: 'motor', componentID: null }]);

  const again = await openTask({ taskID: 'a' }, 'ann');
  // The task moves to another asset after the form was opened, which leaves the form with the old
  // one.
  await tables.Tasks.saveEntityLocally({ ...(await tables.Tasks.getEntity('a')), assetID: 'fan' });
  await saveTask(again, { ...again, component: { id: 'seal', name: 'Seal' } });
  // The seal belongs to the pump, so picking it brings the form's asset back along with it, though
  // the person didn't touch the asset.
  expect(await tables.Tasks.getEntity('a')).toMatchObject({ assetID: 'pump', componentID: 'seal' });
});

test("a new task begins with its work order's machine, unless that is gone", async () => {
  await haveTasks();
  await tables.Region.saveEntityLocally({ regionID: 'north', name: 'North' });
  await tables.Asset.saveEntitiesLocally([
    { assetID: 'truck', unitID: 'T-1', description: 'Truck', regionID: 'north', deleted: false },
    { assetID: 'sold', unitID: 'T-2', deleted: true },
  ]);
  const workOrder = await tables.WorkOrders.getEntity('wo');
  await tables.WorkOrders.saveEntityLocally({ ...workOrder, assetID: 'truck' });
  const opened = await openTask({ workOrderID: 'wo' }, 'ann');
  // The name is made of the unit and the description, and the region comes along for the task to
  // follow.
  expect(opened.asset).toEqual({
    id: 'truck',
    name: 'T-1 - Truck',
    region: { id: 'north', name: 'North' },
  });
  // Nothing was edited, but a new task has no base to compare with and is stored all the same.
  await saveTask(opened, opened);
  // The region stays null on the task, because it is the asset's and not one of its own.
  expect(await tables.Tasks.getEntity(opened.row.taskID!)).toMatchObject({
    assetID: 'truck',
    regionID: null,
  });
  // The same work order now points at a deleted asset, for which readAsset gives null.
  await tables.WorkOrders.saveEntityLocally({ ...workOrder, assetID: 'sold' });
  expect((await openTask({ workOrderID: 'wo' }, 'ann')).asset).toBeNull();
});

test('a new task falls due with its work order, or today where that is overdue', async () => {
  await haveTasks();
  // Sets the work order's due date and opens a new task without saving it, so each call starts
  // afresh.
  const dueOf = async (nextDue: string | null) => {
    await tables.WorkOrders.changeEntity('wo', { nextDue });
    return (await openTask({ workOrderID: 'wo' }, 'ann')).row.dueOn;
  };
  const today = dayjs().format('YYYY-MM-DD');
  expect(await dueOf('2999-01-02T12:00:00+00:00')).toBe('2999-01-02T12:00:00+00:00');
  // An overdue date and a missing one both leave the date that a new record gets, which is today.
  expect([await dueOf('2020-01-02'), await dueOf(null)]).toEqual([today, today]);
});

test('a region follows the asset until the person unlinks it', async () => {
  let form: TaskForm = await openTask({ workOrderID: 'wo' }, 'ann');
  // Applies changes at once, as the editor's state would. The functions under test read the form
  // they are given, so each call has to pass the current one.
  const change = (changes: Partial<TaskForm>) => (form = { ...form, ...changes });
  const answer = async (text: string) => {
    pressOnAlert(text);
    // Lets pending promise callbacks run before the form is looked at.
    await Promise.resolve();
  };
  const named = (id: string) => ({ id, name: id });

  // The task has no region of its own yet, so this pick asks nothing.
  pickAsset(form, { ...named('pump'), region: named('north') }, change);
  change({ component: named('seal') });
  pickRegion(form, named('south'), change);
  // The alert is still open, and until it is answered the asset's region stays in force.
  expect(shownRegion(form)?.id).toBe('north');
  await answer('Unlink');
  expect(form.explicitRegion?.id).toBe('south');

  // The new asset's region differs from the task's own, which brings up the prompt. The component
  // is cleared at once, whatever the answer.
  pickAsset(form, { ...named('fan'), region: named('east') }, change);
  await answer('Link');
  expect(form).toMatchObject({ explicitRegion: null, component: null });
  expect(shownRegion(form)?.id).toBe('east');
});

test('an edited photo takes the last place, also while another change of the task is saved', async () => {
  await haveTasks({ taskID: 'a' });
  // The capitals in the content type show that images are recognised in either case.
  const photo = (fileID: string) => ({ fileID, url: fileID, contentType: 'IMAGE/jpeg' });
  await addNewAttachments('a', [photo('1'), photo('2')]);
  // Both changes touch the same row at the same time. Each has to build on the stored row, or one
  // would undo the other.
  await Promise.all([
    fileChanged('a', { fileID: '1', edited: true, file: photo('3') }),
    tables.Tasks.changeEntity('a', { actualTaskDurationMinutes: 5 }),
  ]);
  expect(await tables.Tasks.getEntity('a')).toMatchObject({
    fileIDs: ['2', '3'],
    actualTaskDurationMinutes: 5,
  });
});

test("a machine's picture is deleted from its task, but not the one that a colleague has taken since", async () => {
  await haveTasks();
  await tables.Asset.changeEntity('pump', { assetImageID: 'new' });
  const imageAfter = async (change: FileChange) => {
    await onAssetImageChanged('pump', change);
    return (await tables.Asset.getEntity('pump'))?.assetImageID;
  };
  // The person deletes a picture that is no longer the stored one, so the stored one stays.
  expect(await imageAfter({ fileID: 'old', deleted: true })).toBe('new');
  expect(await imageAfter({ fileID: 'new', deleted: true })).toBeNull();
  // This builds on the step before: the picture is null by now, which matches the null that the
  // change started from.
  expect(await imageAfter({ fileID: null, new: true, file: { fileID: 'own', url: 'own' } })).toBe('own');
});

const tasks = ['Task List', 'Task Details'];
// Stacks are listed from the innermost outwards, each with its open screen last. The expected step
// names the stack and how many screens it pops. In the third case the inner stack uses up one of
// the two steps and the outer one takes the other; only the outer pop is dispatched, since it
// closes the inner stack as well.
test.each<[string, string[][], boolean, [level: number, count: number] | null]>([
  ['the list of work orders', [tasks, ['Maintenance', 'Work Orders', 'Tasks Navigator']], true, [1, 1]],
  ["the asset's lists", [['WorkOrder Task List', ...tasks]], true, [0, 2]],
  [
    'two back, while tasks are open',
    [tasks, ['Maintenance', 'Work Orders', 'Tasks Navigator']],
    false,
    [1, 1],
  ],
  ['as far back as there are screens', [['Task Details'], ['tools', 'Tasks Navigator']], true, [1, 1]],
  ['nowhere, when the task is alone', [['Task Details']], false, null],
])('a completion leads to %s', (_, stacks, isWorkOrderComplete, step) => {
  const steps: unknown[] = [];
  // Beyond the last listed stack there is no level, which ends the walk through the parents.
  const level = (depth: number): Level | undefined => {
    const names = stacks[depth];
    return (
      names && {
        getState: () => ({
          type: 'stack',
          index: names.length - 1,
          routes: names.map((name) => ({ key: name, name })),
        }),
        getParent: () => level(depth + 1),
        dispatch: (action) => steps.push([depth, action]),
      }
    );
  };
  leaveCompletedTask(level(0)!, isWorkOrderComplete);
  // The whole record is compared, so a second dispatch would fail the test as well as a wrong one.
  expect(steps).toEqual(step ? [[step[0], StackActions.pop(step[1])]] : []);
});

test('a task shows what was made of a form that it asks for, though the office has withdrawn that since', async () => {
  await haveTasks({ taskID: 'a', requiredFormTemplateIDs: ['withdrawn'] });
  await tables.FormTemplate.saveEntityLocally({ formTemplateID: 'withdrawn', name: 'Old check', deleted: 1 });
  await tables.FormSubmission.saveEntityLocally({
    formSubmissionID: 'done',
    formTemplateID: 'withdrawn',
    taskID: 'a',
    isSubmitted: true,
  });
  const [view] = await tables.Tasks.getTaskViewsByIDs(['a']);
  const { inspections } = await readTaskDetails(view!);
  // There is exactly one entry, the submission. The template itself isn't offered again as one
  // that nobody has begun.
  expect(inspections).toMatchObject([{ formSubmission: { formSubmissionID: 'done', isSubmitted: 1 } }]);
});
