/*
 * Checks what happens to the stored rows of an asset, and of the program it follows, when they are
 * linked, detached, moved, deleted, duplicated or edited. The tests start from the small chart
 * that `beforeEach` builds, and read the result back as plain rows with `stored` or in the shape
 * of the list with `views`. Changes of a program reach the asset as debts, so a test awaits `paid`
 * before it looks for them there. Downloads are mocked, and the tests themselves play the arrival
 * of news.
 */
import { readComponent, saveComponent } from '@/app/pmcharts/editors/componentDraft';
import { picturePatience, quickAddComponents } from '@/app/pmcharts/editors/quickAdd';
import { linksFor, NEW_TASK } from '@/app/pmcharts/editors/task/taskDraft';
import { assetTaskStore, programTaskStore } from '@/app/pmcharts/editors/task/taskStores';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { readChart } from '@/KorvaneLib/Database/tables/assets/chart';
import Korvane from '@/KorvaneLib/server/Korvane';
import { startDownload } from '@/KorvaneLib/server/downloads';
import { fetchNewsForPrograms } from '@/KorvaneLib/server/downloadChartData';
import { APPLIED_LISTS, ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';
import { databaseService } from '@/platform/database';
import { oweChanges } from '@/platform/syncAgent/ledger';
import { haveChartData } from '@/testing/haveChartData';
import { withDatabase } from '@/testing/withDatabase';

import { frequencyText } from '@/app/kit/dates/frequency';
import { chartRows, componentsOf, placeOf, readChartViews } from './chartRows';
import { duplicateSection } from './duplicate';
import {
  createProgramSection,
  deleteAssetSectionData,
  deleteProgramComponentsData,
  deleteSelectedComponents,
  newTemplateAssociation,
  unlinkSection,
  updateAssetSectionForSelectedComponents,
} from './operations';

// Replaces the whole module, so that a test decides what a download gives and can count the calls.
jest.mock('@/KorvaneLib/server/downloads');

// Stands above `beforeEach` because Jest runs such hooks in the order they are registered, and the
// tables have to be ready before rows are saved.
withDatabase();

/**
 * Settles once the debts of the program have been worked off, and rejects when that can't be done,
 * for example with `ChartDataMissingError`.
 */
const paid = () => tables.ProgramDebts.paid('plan');
const follow = () => newTemplateAssociation('one', 'plan');
const stored = () => readChart(tables, 'one');
const views = () => readChartViews({ assetID: 'one' });
/**
 * Counts the rows of each group in the order of the keys that `readChart` returns, sections first.
 * So [0, 1, 1, 1] says that the section is gone and the rest is still there.
 */
const sizes = async () => Object.values(await stored()).map((rows: unknown[]) => rows.length);
/**
 * Choices in the shape a task draft holds them. Their ids are those of rows saved in `beforeEach`,
 * so a saved task points at rows that exist.
 */
const required = {
  taskType: { id: 'check', name: 'Check' },
  maintenanceMethod: { id: 'hand', name: 'By hand' },
  board: { id: 'hours', name: 'Hours' },
};

/** An asset that follows a program: a pump in a section, with one task that has a custom value. */
beforeEach(async () => {
  // The user has to be signed in before `follow` runs at the end, since `signedInUserID` throws
  // without one.
  currentSessionSubject.next({ userID: 'tech' } as Session);
  await haveChartData('tech');
  await tables.Asset.saveData([{ assetID: 'one' }]);
  await tables.ApplicationTypes.saveData([{ applicationTypeID: 'type', name: 'Pump' }]);
  await tables.TaskTypes.saveData([{ taskTypeID: 'check', description: 'Check' }]);
  await tables.MaintenanceMethods.saveData([{ maintenanceMethodTypeID: 'hand', description: 'By hand' }]);
  await tables.Boards.saveData([{ boardID: 'hours', name: 'Hours', isWorkedDurationMinutes: 0 }]);
  await tables.Programs.saveData([{ programID: 'plan' }]);
  await tables.ProgramSections.saveData([{ programSectionID: 'cab', programID: 'plan', name: 'Cab' }]);
  await tables.ProgramComponents.saveData([
    { programComponentID: 'pump', programID: 'plan', programSectionID: 'cab', applicationTypeID: 'type' },
  ]);
  // Two oddities are laid out here for a later test: no product 'gone' is saved, and 101 minutes
  // are no whole number of hours.
  await tables.ProgramComponentTasks.saveData([
    {
      programComponentTaskID: 'oil',
      programComponentID: 'pump',
      taskTypeID: 'check',
      maintenanceMethodTypeID: 'hand',
      boardID: 'hours',
      productID: 'gone',
      taskDurationMinutes: 101,
      frequencyDays: 14,
    },
  ]);
  await tables.CustomFields.saveData([{ customFieldID: 'tool', name: 'Tool' }]);
  // The value hangs on the program's task through `itemID`, so following the program has to copy
  // it as well.
  await tables.FieldValues.saveData([
    { fieldValueID: 'v', customFieldID: 'tool', itemID: 'oil', value: 'can' },
  ]);
  // Comes last, when the program is complete, so the asset begins with one section, one component,
  // one task and one custom value.
  await follow();
});
// Puts back the spied method and the shortened waiting time, which would otherwise reach into the
// tests that follow.
afterEach(() => jest.restoreAllMocks());

// The days are shown in a larger unit when they divide evenly: 35 is 5 × 7, 210 is 7 × 30 and 730
// is 2 × 365. 210 is also 30 weeks, which shows that months win over weeks, while 364 fits neither
// 30 nor 365 and stays 52 weeks. No days give no text, and the phone card then leaves the line
// out.
test.each([
  [null, ''],
  [1, '1 Day'],
  [35, '5 Weeks'],
  [210, '7 Months'],
  [364, '52 Weeks'],
  [730, '2 Years'],
])('%s days are %s', (days, text) => expect(frequencyText(days)).toBe(text));

test('an asset never gets a second link, whether it follows or was detached', async () => {
  // Two calls at once try the race between looking for a link and making one. The third call comes
  // after the asset was detached, when its copies are still there and must not be made again.
  await Promise.all([follow(), follow()]);
  await tables.ProgramAssets.unlinkFromProgram('plan', 'one');
  await follow();
  expect(await tables.Programs.getProgramAssetViews('plan')).toHaveLength(1);
  expect(await sizes()).toEqual([1, 1, 1, 1]);
});

test("a section numbered with letters reaches the program's assets", async () => {
  // 'A1' can't become a number in the asset's copy, which ends with null, but the section itself
  // must arrive all the same.
  await createProgramSection('Boom', 'A1', 'plan');
  await paid();
  expect((await views()).sections).toMatchObject([{ name: 'Boom', number: null }, { name: 'Cab' }]);
});

/** As it is while news have come in part, and nothing brings the rest. */
const loseSignal = () => oweChanges(databaseService, APPLIED_LISTS);
/**
 * Gives the debts another `startID`, so that they look left over from an earlier run without
 * anything being restarted.
 */
const endApp = () =>
  databaseService.updateEntitiesByQuery({
    tableName: 'ProgramDebts',
    query: "UPDATE ProgramDebts SET startID = 'earlier'",
  });

test('a change of a program reaches its assets by itself, whoever made it and wherever it was broken off', async () => {
  await tables.Asset.saveData([{ assetID: 'two' }]);
  await newTemplateAssociation('two', 'plan');
  await loseSignal();
  await createProgramSection('Boom', null, 'plan');
  // The section is stored in the program although its assets can't be served yet. The debt
  // outlives the failure, and is paid below once the data is complete and the news have been
  // handled.
  await expect(paid()).rejects.toThrow(ChartDataMissingError);
  await haveChartData('tech');
  await tables.ProgramDebts.handleNews([]);
  await paid();
  expect((await stored()).sections.map(({ name }) => name).sort()).toEqual(['Boom', 'Cab']);

  // Since the app ended, people have gone on: only what is still owed is done, and after a look at the news.
  await loseSignal();
  // From here the program has three sections, while the asset keeps two until the debt of the
  // earlier run is released.
  await createProgramSection('Bucket', null, 'plan');
  await endApp();
  await haveChartData('tech');
  const download = jest.mocked(startDownload).mockResolvedValue({ ok: true, failed: [] });
  await fetchNewsForPrograms();
  // A debt left by an earlier run is reason enough to ask for a download.
  expect(download).toHaveBeenCalledTimes(1);
  await paid();
  // Complete data alone doesn't release that debt: `paid` settles, yet 'Bucket' isn't in the asset
  // before `handleNews` is told of the lists.
  expect((await stored()).sections).toHaveLength(2);
  await tables.ProgramDebts.handleNews(APPLIED_LISTS);
  await paid();
  expect((await stored()).sections).toHaveLength(3);
  await fetchNewsForPrograms();
  // With nothing owed any more the second call fetches nothing, so the count stays at 1.
  expect(download).toHaveBeenCalledTimes(1);
});

test('unlinking a section reaches its components and tasks', async () => {
  await unlinkSection((await views()).sections[0]!.id);
  const [section] = (await views()).sections;
  expect([section!.isLinked, componentsOf(section!)[0]!.isLinked]).toEqual([false, false]);
  // `ChartTask` has no `isLinked`, so the flag of the task is read from its stored row.
  expect((await stored()).tasks[0]!.updateFromProgram).toBe(0);
});

test('what a colleague has deleted since it was ticked does not keep the others from moving', async () => {
  const [pump] = (await stored()).components;
  await tables.Components.saveData([
    { componentID: 'gone', assetID: 'one', deleted: 1 },
    { componentID: 'own', assetID: 'one' },
  ]);
  // The deleted one comes first, so an error on it would end the transaction before 'own' is
  // reached.
  const ticked = ['gone', 'own'].map((componentID) => ({ componentID }));
  await updateAssetSectionForSelectedComponents(ticked, pump!.assetSectionID);
  expect(await tables.Components.getEntity('own')).toMatchObject({ assetSectionID: pump!.assetSectionID });
});

test('a deleted section leaves its components; a deleted component takes its tasks, or nothing goes', async () => {
  await deleteAssetSectionData((await views()).sections[0]!.id);
  const { components } = await views();
  // The unknown component stands last, so the pump and its task have already been marked as
  // deleted when the error comes. The unchanged counts in the next check show that those marks
  // were taken back.
  await expect(deleteSelectedComponents([...components, { componentID: 'unknown' }])).rejects.toThrow();
  expect(await sizes()).toEqual([0, 1, 1, 1]);
  await deleteSelectedComponents(components);
  expect(await tables.ComponentTasks.getByComponent(components[0]!.id)).toEqual([]);
});

test('a duplicated section has its own components, tasks and custom values', async () => {
  const [done] = (await stored()).tasks;
  // Gives the original a reading that the copy must not inherit.
  await tables.ComponentTasks.changeEntity(done!.componentTaskID!, { lastCompletedHours: 1000 });
  await duplicateSection((await views()).sections[0]!);
  expect(await sizes()).toEqual([2, 2, 2, 2]);
  const hours = (await stored()).tasks.map(({ lastCompletedHours }) => lastCompletedHours);
  // The default sort compares values as text, and '1000' comes before 'null'.
  expect(hours.sort()).toEqual([1000, null]);
  const chart = await views();
  const { id } = chart.sections[1]!;
  // Just the second section is open. The first gives a single line, the second its own line, the
  // component, the task and the two lines for adding.
  const rows = chartRows(chart, [id], true);
  expect(rows.map(({ kind }) => kind)).toEqual([
    'section',
    'section',
    'component',
    'task',
    'addTask',
    'quickAdd',
  ]);
  // The pump of the closed section has no line of its own, so `placeOf` finds the section that
  // holds it at 0. The copied pump is drawn, and is found itself at 2.
  expect(chart.sections.map((section) => placeOf(rows, componentsOf(section)[0]!.id))).toEqual([0, 2]);
});

test('an asset that leaves with its data keeps no copy that follows: no second one, none of a deleted part', async () => {
  // The copy follows the program as its original does, so the asset now has two of everything, and
  // both have to go when it leaves with its data.
  await duplicateSection((await views()).sections[0]!);
  await tables.ProgramAssets.deleteFromProgram('plan', 'one');
  expect(await sizes()).toEqual([0, 0, 0, 0]);
  await follow();
  // The pump is now deleted in the program while the asset had already copied it. That copy must
  // go as well, though its original no longer counts.
  await deleteProgramComponentsData([{ programComponentID: 'pump' }]);
  await tables.ProgramAssets.deleteFromProgram('plan', 'one');
  expect(await sizes()).toEqual([0, 0, 0, 0]);
});

test('a component that is edited in a detached section leaves its program, with its tasks', async () => {
  const { sections, components } = await stored();
  // Changes the section alone, not through `unlinkSection`, so the pump inside still carries its
  // own flag.
  await tables.AssetSections.changeEntity(sections[0]!.assetSectionID!, { updateFromProgram: 0 });
  const opened = (await readComponent(components[0]!.componentID!))!;
  // Saving without a change must not detach anything. The flag drops with the first real edit, the
  // location below.
  expect(await saveComponent(opened, {}, [])).toMatchObject({ updateFromProgram: 1 });
  // Stored after the draft was opened. The later save has to write what was edited, not the whole
  // draft, or this value would be lost.
  await tables.Components.changeEntity(opened.componentID!, { make: 'Meanwhile' });
  expect(await saveComponent(opened, { location: 'Left' }, [])).toMatchObject({
    make: 'Meanwhile',
    updateFromProgram: 0,
  });
  expect((await stored()).tasks[0]!.updateFromProgram).toBe(0);
});

test('a stored task keeps what was not touched: odd minutes, and a product that is gone', async () => {
  const store = programTaskStore('oil', 'pump');
  const opened = (await store.read())!;
  // 14 days open as 2 × 7. The duration stays 101 although its unit reads hours, and the product
  // is null because its row can't be found.
  expect(opened).toMatchObject({
    duration: 101,
    durationUnit: 'hours',
    product: null,
    frequency: '2',
    multiplier: 7,
  });
  // Changing the multiplier to 30 makes 2 × 30 = 60 days. The null product was not touched, so the
  // stored id 'gone' has to survive.
  await store.save(opened, { ...opened, multiplier: 30, durationUnit: 'minutes' }, []);
  await paid();
  expect((await stored()).tasks).toMatchObject([
    { frequencyDays: 60, taskDurationMinutes: 101, productID: 'gone' },
  ]);
});

test('a task that lacks its type or method opens, and is completed', async () => {
  await tables.ComponentTasks.saveData([{ componentTaskID: 'bare', componentID: 'own', frequencyDays: 7 }]);
  const store = assetTaskStore('bare', {});
  const opened = (await store.read())!;
  // 7 days are shown as 1 × 7, and the missing choices as null, which the save below fills from
  // `required`.
  expect(opened).toMatchObject({ taskType: null, maintenanceMethod: null, frequency: '1', multiplier: 7 });
  await store.save(opened, { ...opened, ...required }, []);
  expect(await tables.ComponentTasks.getEntity('bare')).toMatchObject({
    taskTypeID: 'check',
    maintenanceMethodTypeID: 'hand',
    frequencyDays: 7,
  });
});

test('a new task of a program is stored once, and reaches the assets once', async () => {
  await programTaskStore(null, 'pump').save(NEW_TASK, { ...NEW_TASK, ...required }, []);
  await paid();
  // Applies the program once more by hand after the debt is paid. The asset must still have two
  // tasks, 'oil' and the new one, not a third.
  await tables.Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect(await tables.ProgramComponentTasks.getByComponent('pump')).toHaveLength(2);
  expect((await stored()).tasks).toHaveLength(2);
});

test('a new task of an asset gets the defaults, and its routes', async () => {
  await tables.Routes.saveData([{ routeID: 'round', routeName: 'Round' }]);
  const routeLinks = await linksFor([{ id: 'round', name: 'Round' }], []);
  // The volume 'x' is no number and ends as 0, while the fields left alone get the defaults
  // checked below.
  await assetTaskStore(null, { componentID: 'own', applicationTypeID: 'type' }).save(
    NEW_TASK,
    { ...NEW_TASK, ...required, volume: 'x', routeLinks },
    [],
  );
  const [task] = await tables.ComponentTasks.getByComponent('own');
  expect(task).toMatchObject({
    frequencyDays: 1,
    taskDurationMinutes: 5,
    pointsPerApplication: 1,
    volumePerPoint: 0,
    createdByID: 'tech',
  });

  const store = assetTaskStore(task!.componentTaskID, {});
  const opened = (await store.read())!;
  expect(opened.routeLinks).toMatchObject([{ routeName: 'Round' }]);
  // An empty list takes the stored route away; it doesn't mean that the routes were left
  // untouched.
  await store.save(opened, { ...opened, routeLinks: [] }, []);
  expect((await store.read())!.routeLinks).toEqual([]);
});

test('quick add numbers its components, and gives each the live templates of its type', async () => {
  // Both templates fit the type, but 'old' is deleted, so each pump gets one task and not two.
  await tables.TaskTemplates.saveData([
    { taskTemplateID: 'live', applicationTypeID: 'type', taskTypeID: 'check', frequencyDays: 7 },
    { taskTemplateID: 'old', applicationTypeID: 'type', taskTypeID: 'check', deleted: 1 },
  ]);
  await quickAddComponents([{ type: { applicationTypeID: 'type', name: 'Pump' }, count: 2 }], {
    assetID: 'one',
  });
  const { components } = await views();
  // The view gives the days of a task as text, hence '7' and not 7.
  expect(components).toMatchObject(
    ['Pump 1', 'Pump 2'].map((description) => ({ description, compTasks: [{ frequencyDays: '7' }] })),
  );
  // This company hasn't got the board that others begin with.
  expect(await tables.ComponentTasks.getByComponent(components[0]!.id)).toMatchObject([{ boardID: 'hours' }]);
});

test('quick add waits for no picture that takes long, and tells how many are missing', async () => {
  // Shortens the wait, so that the test doesn't have to sit out the usual time.
  jest.replaceProperty(picturePatience, 'longest', 5);
  // This promise never settles, so nothing but the time limit can end the wait.
  const getFile = jest.spyOn(Korvane, 'getFile').mockReturnValue(new Promise(() => undefined));
  const names = ['Pump', 'Valve'];
  await tables.TaskTemplates.saveData(
    names.map((name) => ({ taskTemplateID: name, applicationTypeID: name, fileID: `picture of ${name}` })),
  );
  const orders = names.map((name) => ({ type: { applicationTypeID: name, name }, count: 1 }));
  // Both pictures are missing, one for each type, and the components are stored nevertheless.
  expect(await quickAddComponents(orders, { assetID: 'one' })).toBe(2);
  expect(getFile).toHaveBeenCalledTimes(2);
  const added = (await stored()).components.map(({ description }) => description);
  expect(added).toEqual(expect.arrayContaining(['Pump 1', 'Valve 1']));
});
