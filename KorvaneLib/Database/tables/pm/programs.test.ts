/*
 * Runs the program tables against a real database that is made anew for each test, and looks at
 * two results: the chart that an asset ends up with, and what was queued for the server. In most
 * tests a program is linked to an asset, then something changes on either side, and the program is
 * applied again or news of a download are heard. `saveData` plays the part of the server here,
 * while `changeEntity` stands for an edit by the user. `chartOf`, `queued`, `hearNews` and `send`
 * are shared by the tests, and `queued` keeps a position between its calls.
 */
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { readChart } from '@/KorvaneLib/Database/tables/assets/chart';
import { followDownload } from '@/KorvaneLib/Database/downloadsUnderWay';
import { databaseService } from '@/platform/database';
import { raw, sql } from '@/platform/database/sql';
import { keyValueStore } from '@/platform/keyValueStore';
import { oweChanges, storeMark } from '@/platform/syncAgent/ledger';
import { haveChartData } from '@/testing/haveChartData';
import { APPLIED_LISTS, ChartDataMissingError } from './chartData';
import { chartPatience } from './inWholeCharts';
import { versionOf } from './programParts';

const { Asset, AssetSections, Components, ComponentTasks, FieldValues } = tables;
const { ProgramAssets, ProgramComponents, ProgramComponentTasks, Programs, ProgramSections } = tables;

/** A program with a pump in a section and a belt in no live one, a task each, and two assets that don't follow yet. */
beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'programs.db' });
  currentSessionSubject.next({ userID: 'tech' } as Session);
  // `isChartDataWanted` looks up its setting under the id of the session's user, so this has to
  // name the same one. Without it `inWholeCharts` would refuse with a `ChartDataMissingError`.
  await haveChartData('tech');

  await Asset.saveData([
    { assetID: 'one', unitID: '1' },
    { assetID: 'two', unitID: '2' },
  ]);
  await Programs.saveData([{ programID: 'plan', name: "Driver's plan" }]);
  // The number is text in a program's section and becomes the number 7 in the asset's. P-old is
  // deleted, so no asset gets a section from it.
  await ProgramSections.saveData([
    { programSectionID: 'P-cab', programID: 'plan', name: 'Cab', number: '7' },
    { programSectionID: 'P-old', programID: 'plan', name: 'Old', deleted: 1 },
  ]);
  await ProgramComponents.saveData([
    { programComponentID: 'P-pump', programID: 'plan', programSectionID: 'P-cab', applicationTypeID: 'type' },
    {
      programComponentID: 'P-belt',
      programID: 'plan',
      // Put there while a colleague deleted the section.
      programSectionID: 'P-old',
      applicationTypeID: 'type',
      description: 'Belt 5"',
    },
  ]);
  // No product `gone` is stored, which the last test relies on: the task must be listed all the
  // same. P-oil starts with 30 days, and later tests change that.
  await ProgramComponentTasks.saveData([
    { programComponentTaskID: 'P-oil', programComponentID: 'P-pump', taskTypeID: 'check', frequencyDays: 30 },
    {
      programComponentTaskID: 'P-look',
      programComponentID: 'P-belt',
      taskTypeID: 'check',
      productID: 'gone',
    },
  ]);
  await tables.ApplicationTypes.saveData([{ applicationTypeID: 'type', name: 'Part' }]);
  await tables.TaskTypes.saveData([{ taskTypeID: 'check', description: 'Check' }]);
  await tables.CustomFields.saveData([{ customFieldID: 'tool', name: 'Tool' }]);
  await FieldValues.saveData([{ fieldValueID: 'v', customFieldID: 'tool', itemID: 'P-oil', value: 'can' }]);
});
afterEach(async () => {
  // The connection is closed before the file is deleted, and the next test starts from an empty
  // database.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'programs.db' });
});

/** The live rows of an asset's chart, by the part of the program that they were made from. */
async function chartOf(assetID: string) {
  const { sections, components, tasks } = await readChart(tables, assetID);
  // Two rows made from the same part would fall on one key, and the later would hide the earlier.
  // Rows that come from no program stand under the key `null`.
  const byPart = <Row>(list: readonly Row[], key: keyof Row) =>
    Object.fromEntries(list.map((row) => [row[key], row])) as Record<string, Row>;
  // Counted from the lists and not from the maps, so that a copy made twice shows up here even
  // though the maps hide it.
  return {
    size: [sections.length, components.length, tasks.length],
    sections: byPart(sections, 'programSectionID'),
    components: byPart(components, 'programComponentID'),
    tasks: byPart(tasks, 'programComponentTaskID'),
  };
}

/** What was queued since the last call: creations by table, changes with their fields. */
let seen = { posts: 0, patches: 0 };
beforeEach(() => (seen = { posts: 0, patches: 0 }));
async function queued() {
  // The queues come whole, so what earlier calls have counted is cut off. Creations stand before
  // changes, whichever came first. Once `send` has emptied the queues, the counts in `seen` no
  // longer fit, unless they are still zero.
  const { posts, patches } = await databaseService.getPostables();
  const news = [
    ...posts.slice(seen.posts).map(({ entityType }) => entityType),
    ...patches
      .slice(seen.patches)
      .map(({ entityType, changes }) => [entityType, JSON.parse(String(changes)).patch.changes]),
  ];
  seen = { posts: posts.length, patches: patches.length };
  return news;
}

// Follows one program from the first link to a change. It fixes what is created for an asset and
// in which order, which defaults the copies get, that applying an unchanged program queues
// nothing, and that a changed one sends just the fields that differ.
test('a linked asset gets the program whole, and later what changed', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await Programs.linkAsset('plan', 'two', 'tech');
  const made = [
    'ProgramAssets',
    'AssetSections',
    'Components',
    'Components',
    'ComponentTasks',
    'ComponentTasks',
  ];
  // Seven creations for each asset: the link, one section, two components, two tasks and the value
  // of P-oil. The deleted P-old adds none.
  expect(await queued()).toEqual([...made, 'FieldValues', ...made, 'FieldValues']);
  const [link] = (await databaseService.getPostables()).posts;
  const body = JSON.parse(String(link!.postBody)).programAssets[0];
  expect(body).toMatchObject({ assetID: 'one', updateFromProgram: true, createdByID: 'tech' });
  // A field that was never set is left out of the body instead of being sent as null.
  expect(body).not.toHaveProperty('startHours');

  const { sections, components, tasks } = await chartOf('one');
  expect(sections).toEqual({ 'P-cab': expect.objectContaining({ name: 'Cab', number: 7 }) });
  expect(components['P-pump']).toMatchObject({ assetSectionID: sections['P-cab']!.assetSectionID });
  // The belt names P-old, which is deleted, so its copy stands outside the sections.
  expect(components['P-belt']).toMatchObject({ assetSectionID: null, description: 'Belt 5"' });
  // The program's task sets neither points nor volume, so 1 and 0 are defaults of the copy. The
  // application type comes from the component, as the task has none.
  expect(tasks['P-oil']).toMatchObject({
    componentID: components['P-pump']!.componentID,
    applicationTypeID: 'type',
    pointsPerApplication: 1,
    volumePerPoint: 0,
    createdByID: 'tech',
  });

  // Another user applies the same program, which alone is no reason to change a copy.
  await Programs.applyProgramToLinkedAssets('plan', 'lead');
  expect(await queued()).toEqual([]);

  await ProgramComponentTasks.saveData([
    { programComponentTaskID: 'P-oil', programComponentID: 'P-pump', taskTypeID: 'check', frequencyDays: 7 },
    { programComponentTaskID: 'P-look', programComponentID: 'P-belt', taskTypeID: 'check', deleted: 1 },
  ]);
  await FieldValues.saveData([{ fieldValueID: 'v', customFieldID: 'tool', itemID: 'P-oil', value: 'gun' }]);
  await Programs.applyProgramToLinkedAssets('plan', 'lead');
  // The days go from 30 to 7 and the value from `can` to `gun`. The task deleted in the program is
  // deleted on the asset and detached as well. That makes three changes for each of the two
  // assets.
  const changed = [
    ['ComponentTasks', { frequencyDays: 7 }],
    ['FieldValues', { value: 'gun' }],
    ['ComponentTasks', { deleted: true, updateFromProgram: false }],
  ];
  expect(await queued()).toMatchObject([...changed, ...changed]);
});

// Deletes a section of the program while its copy on the asset still holds two things that must
// survive: a pump that was detached and a radio that never came from the program. Both have to
// leave the deleted section, or they would hang in one that the chart no longer shows.
test('what was detached or is the own of the asset stays, and stays in sight', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  const { sections, components } = await chartOf('one');
  const { assetSectionID } = sections['P-cab']!;
  const { componentID } = components['P-pump']!;
  await Components.changeEntity(componentID!, { updateFromProgram: 0, description: 'Our pump' });
  await Components.saveData([{ componentID: 'own', assetID: 'one', assetSectionID, description: 'Radio' }]);

  await ProgramSections.changeEntity('P-cab', { deleted: 1 });
  await ProgramComponents.changeEntity('P-pump', { description: 'Pump', deleted: 1 });
  await ProgramComponents.changeEntity('P-belt', { description: 'V-belt' });
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  const after = await chartOf('one');
  // No section is left. The three components are pump, belt and radio; the two tasks are those of
  // pump and belt. The pump keeps its task although the program has deleted P-pump.
  expect(after.size).toEqual([0, 3, 2]);
  // The radio has no `programComponentID`, hence the key `null`. The belt still follows and takes
  // its new description.
  expect(after.components).toMatchObject({
    'P-pump': { componentID, description: 'Our pump', assetSectionID: null },
    'P-belt': { description: 'V-belt' },
    null: { description: 'Radio', assetSectionID: null },
  });
});

// Detaching a section also shields the copies in it: the pump takes no new description, and P-new
// isn't made. The belt's copy stands outside that section, so it goes on following the program.
test('a component that moves into a section which an asset has detached still follows there', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  const { sections } = await chartOf('one');
  await AssetSections.changeEntity(sections['P-cab']!.assetSectionID!, { updateFromProgram: 0 });
  await ProgramComponents.changeEntity('P-belt', { programSectionID: 'P-cab', description: 'V-belt' });
  await ProgramComponents.changeEntity('P-pump', { description: 'Of no concern' });
  await ProgramComponents.saveData([
    { programComponentID: 'P-new', programID: 'plan', programSectionID: 'P-cab', applicationTypeID: 'type' },
  ]);
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  const { size, components } = await chartOf('one');
  expect(size).toEqual([1, 2, 2]);
  // The belt takes the description but isn't put into the detached section, although the program
  // now has it in P-cab.
  expect(components).toMatchObject({
    'P-belt': { description: 'V-belt', assetSectionID: null },
    'P-pump': { description: null },
  });
});

// An interval that the program leaves empty must not wipe out the one that the asset's people have
// set. The hours go from 250 to 500 with the program, while the asset's own 5000 stays, since the
// program sets no mileage.
test('a task falls due after the hours and the distance that the program sets, else after its own', async () => {
  const change = (task: object) => ProgramComponentTasks.changeEntity('P-oil', task);
  const intervals = async () => {
    const { frequencyHours, frequencyMileage } = (await chartOf('one')).tasks['P-oil']!;
    return [frequencyHours, frequencyMileage];
  };
  await change({ frequencyHours: 250 });
  await Programs.linkAsset('plan', 'one', 'tech');
  expect(await intervals()).toEqual([250, null]);
  await ComponentTasks.changeEntity((await chartOf('one')).tasks['P-oil']!.componentTaskID!, {
    frequencyMileage: 5000,
  });
  await change({ frequencyHours: 500 });
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect(await intervals()).toEqual([500, 5000]);
});

// Copies a section with its component, its task and the task's value, as a user would, and then
// applies the program. The application must not take the duplicates for something to move, merge
// or complete.
test('components of a duplicated section stay apart', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  const [section] = await AssetSections.getAssetSectionComponentViewsByAsset('one');
  // The copies carry their children and the old task's id along. These are split off before
  // saving, as they are no columns of the rows; the old id is still needed to find the field
  // values to clone.
  const { sectionComponents, ...copy } = await AssetSections.duplicateAssetSection(section!);
  const { compTasks, ...pump } = sectionComponents![0]!;
  const { oldComponentTaskID, ...task } = compTasks![0]!;
  await AssetSections.saveEntity(copy);
  await Components.saveEntity(pump);
  await ComponentTasks.saveEntity(task);
  await FieldValues.cloneFieldValues(oldComponentTaskID!, task.componentTaskID!);
  // Called just to move `seen` past the rows of the duplicate, so that the next call shows what
  // the application itself has queued.
  await queued();
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect(await queued()).toEqual([]);
});

// Rewrites ids in capitals on the asset and in the program and expects no difference: no change
// queued, the same version, and tasks still found through their component. A plain comparison of
// strings would take the copies for strangers.
test('it makes no difference in which letters the server spells an id', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await queued();
  const { sections, components, tasks } = await readChart(tables, 'one');
  // The pump is the one component with a section, so searching for an `assetSectionID` finds it.
  const [{ assetSectionID }, pump] = [sections[0]!, components.find((one) => one.assetSectionID)!];
  await Components.saveData([{ ...pump, assetSectionID: assetSectionID!.toUpperCase() }]);
  await ComponentTasks.saveData(
    tasks.map((task) => ({ ...task, componentID: task.componentID!.toUpperCase(), taskTypeID: 'CHECK' })),
  );
  // Gone through the news, the program hasn't changed either.
  const parts = await Programs.getProgramSectionAndComponentList('plan');
  // The belt comes first here because its section is deleted, which puts it among the components
  // outside the sections.
  const [belt] = parts.programComponents;
  await ProgramComponents.saveData([{ ...belt, applicationTypeID: 'TYPE' }]);
  expect(versionOf(await Programs.getProgramSectionAndComponentList('plan'))).toBe(versionOf(parts));
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect(await queued()).toEqual([]);

  await ProgramComponents.changeEntity('P-pump', { deleted: 1 });
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  // The task's `componentID` is in capitals by now, and yet the deletion of the pump has to reach
  // it.
  expect(await ComponentTasks.getByComponent(pump.componentID!)).toEqual([]);
});

// Four calls start together, and two of them create the same link. There must be one link and one
// set of copies, which needs the calls to run one after the other, each seeing what the one before
// has made.
test('nothing is made twice, however many ask at once', async () => {
  await Promise.all([
    Programs.linkAsset('plan', 'one', 'tech'),
    Programs.linkAsset('plan', 'one', 'tech'),
    Programs.applyProgramToLinkedAssets('plan', 'tech'),
    Programs.applyProgramToLinkedAssets('plan', 'tech'),
  ]);
  expect((await chartOf('one')).size).toEqual([1, 2, 2]);
  expect(await ProgramAssets.getProgramAssetCountByProgram('plan')).toEqual([{ count: 1 }]);

  // An edit made while a run is under way is served by the next one.
  const running = Programs.applyProgramToLinkedAssets('plan', 'tech');
  await ProgramSections.changeEntity('P-cab', { name: 'Cabin' });
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect((await chartOf('one')).sections['P-cab']).toMatchObject({ name: 'Cabin' });
  // Waited for at the end, so that it doesn't go on while the database is being closed.
  await running;
});

// Goes through the ways out of a program and back. Unlinking keeps the copies but detaches them,
// relinking attaches them again, and deleting takes away those that still follow.
test('an asset leaves a program with its data, without them, and comes back', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await Programs.linkAsset('plan', 'one', 'tech');
  await ProgramAssets.unlinkFromProgram('plan', 'one');
  const flags = async () => {
    const { sections, components, tasks } = await chartOf('one');
    const copies = [sections, components, tasks].flatMap((rows) => Object.values<object>(rows));
    return copies.map((copy) => (copy as { updateFromProgram: number }).updateFromProgram);
  };
  // Five copies: one section, two components and two tasks.
  expect(await flags()).toEqual([0, 0, 0, 0, 0]);
  expect(await Programs.getProgramAssetViews('plan')).toEqual([]);
  // The program is offered again. Its two components include the belt, although the section of
  // that is deleted, and P-old itself isn't counted.
  expect(await Programs.getProgramViewsByAsset('one')).toMatchObject([
    { programID: 'plan', sectionCount: 1, programComponentCount: 2, programComponentTaskCount: 2 },
  ]);

  await ProgramAssets.relinkToProgram('plan', 'one');
  expect(await flags()).toEqual([1, 1, 1, 1, 1]);
  expect(await Programs.getProgramAssetViews('plan')).toMatchObject([{ assetID: 'one', unitID: '1' }]);
  expect(await Programs.getProgramViewsByAsset('one')).toEqual([]);

  const { componentID } = (await chartOf('one')).components['P-pump']!;
  await Components.changeEntity(componentID!, { updateFromProgram: 0 });
  await ProgramAssets.deleteFromProgram('plan', 'one');
  const left = await chartOf('one');
  // Just the pump that was detached beforehand stays, with its task. The section goes, so the pump
  // stands outside the sections.
  expect(left.size).toEqual([0, 1, 1]);
  expect(left.components['P-pump']).toMatchObject({ assetSectionID: null });
  // The asset no longer follows, so applying the program must not bring back what was deleted.
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect((await chartOf('one')).size).toEqual([0, 1, 1]);
});

// Runs the same steps twice, with the asset's rows wiped in between as if on a second phone, and
// expects the same ids in the same order. If they were drawn at random, the server would get two
// sets of copies from two phones that were offline.
test('two phones that do the same without a signal make the same rows, also after a copy was deleted', async () => {
  const make = async () => {
    await Programs.linkAsset('plan', 'one', 'tech');
    const before = await readChart(tables, 'one');
    const { componentID } = (await chartOf('one')).components['P-pump']!;
    await Components.changeEntity(componentID!, { deleted: 1 });
    // The deleted copy still holds its id, so the pump made here needs another one, which must be
    // just as repeatable.
    await Programs.applyProgramToLinkedAssets('plan', 'tech');
    const after = await readChart(tables, 'one');
    expect(after.components).toHaveLength(2);
    return [before, after].flatMap(({ sections, components, tasks, fieldValues }) => [
      ...sections.map((row) => row.assetSectionID),
      ...components.map((row) => row.componentID),
      ...tasks.map((row) => row.componentTaskID),
      ...fieldValues.map((row) => row.fieldValueID),
    ]);
  };
  const ids = await make();
  // Each chart has six rows: a section, two components, two tasks and a value. The section, the
  // belt and the belt's task occur in both, while pump, task and value are new. So 12 ids hold 9
  // different ones.
  expect(new Set(ids).size).toBe(ids.length - 3);
  // Deleted with plain SQL, so that the rows are really gone. Rows merely marked as deleted would
  // still hold their ids, and the second round would come out differently.
  for (const table of [ProgramAssets, AssetSections, Components, ComponentTasks])
    await databaseService.deleteEntitiesByQuery({ tableName: '', query: `DELETE FROM ${table.tableName}` });
  expect(await make()).toEqual(ids);
});

// The added task comes from no part of the program, so nothing in the program asks for its
// deletion. It has to go because its component goes, whether the program drops the component or
// the asset leaves the program.
test('a component that goes takes along the task that somebody has added to it', async () => {
  for (const leave of [
    () => ProgramComponents.changeEntity('P-pump', { deleted: 1 }),
    () => ProgramAssets.deleteFromProgram('plan', 'one'),
  ]) {
    await Programs.followProgram('plan', 'one', 'tech');
    // In the first round this has to be the pump's copy, since that is what goes. In the second
    // the pump is deleted in the program already, and the asset leaves with whatever it still has.
    const { componentID } = Object.values((await chartOf('one')).components)[0]!;
    await ComponentTasks.saveData([{ componentTaskID: 'own', componentID }]);
    await leave();
    await Programs.applyProgramToLinkedAssets('plan', 'tech');
    expect(await ComponentTasks.getEntity('own')).toMatchObject({ deleted: 1 });
  }
});

// A colleague's deletion of the component arrives after a task was added to it here, so the
// colleague couldn't know of that task. Hearing the news has to delete the tasks given here, or
// they would stay live under a deleted component.
test('a task that a program gives to a component while a colleague deletes that goes with the news', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  const { componentID } = (await chartOf('one')).components['P-pump']!;
  await ProgramComponentTasks.saveData([{ programComponentTaskID: 'P-new', programComponentID: 'P-pump' }]);
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  const given = (await ComponentTasks.getByComponent(componentID!)).map(
    ({ componentTaskID }) => componentTaskID,
  );
  // The task of P-oil from the link, and the one of P-new from the application after it.
  expect(given).toHaveLength(2);
  await Components.saveData([{ componentID, assetID: 'one', deleted: 1 }]);
  await ComponentTasks.saveData([{ componentTaskID: 'theirs', componentID, createdByID: 'colleague' }]);
  await queued();
  await tables.ProgramDebts.handleNews(APPLIED_LISTS);
  const left = await ComponentTasks.getByComponent(componentID!);
  // The task that the colleague created stays, though it hangs on the same deleted component.
  expect(left.map(({ componentTaskID }) => componentTaskID)).toEqual(['theirs']);
  // One queued change for each of the two tasks given here.
  expect(await queued()).toHaveLength(2);
});

// An asset's section takes a number where the program's has text. `12` becomes 12; `A1` and `2.1`
// are no whole numbers and give null instead of a part such as 2.
test.each([
  ['A1', null],
  ['2.1', null],
  ['12', 12],
])("of a program's section with the number %s a machine gets %s", async (number, expected) => {
  await ProgramSections.changeEntity('P-cab', { number });
  await Programs.linkAsset('plan', 'one', 'tech');
  expect((await chartOf('one')).sections['P-cab']).toMatchObject({ number: expected });
});

/**
 * First lets the debts take in what has arrived, then waits until they are paid. The order
 * matters: debts noted after the payment would still be open when the test looks.
 */
async function hearNews(): Promise<void> {
  await tables.ProgramDebts.handleNews(APPLIED_LISTS);
  await tables.ProgramDebts.paid('plan');
}

/**
 * Empties both queues as an upload would. While copies are unsent, `payDebts` doesn't compare an
 * asset that has had this version, so tests of that comparison need this first.
 */
async function send(): Promise<void> {
  for (const queue of [tables.POST, tables.PATCH])
    await queue.db.updateEntities('POST', sql`DELETE FROM ${raw(queue.tableName)}`);
}

// Has the program change by way of a download, without anybody applying it here. First the changes
// must reach an asset that follows already, then the whole program must reach one that a colleague
// has linked, without touching the first again.
test('a program that changes while a colleague lets a machine follow it reaches that machine with the news', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  const part = { programID: 'plan', applicationTypeID: 'type' };
  await ProgramComponents.saveData([
    { ...part, programComponentID: 'P-new' },
    { ...part, programComponentID: 'P-belt', deleted: 1 },
  ]);
  await ProgramSections.saveData([{ programSectionID: 'P-cab', programID: 'plan', name: 'Cabin' }]);
  await hearNews();
  const { components, sections } = await chartOf('one');
  // P-new was added and P-belt deleted in the same news.
  expect(Object.keys(components).sort()).toEqual(['P-new', 'P-pump']);
  expect(sections['P-cab']).toMatchObject({ name: 'Cabin' });

  await ProgramComponentTasks.changeEntity('P-oil', { frequencyDays: 7 });
  await tables.ProgramDebts.paid('plan');
  await ProgramAssets.saveData([
    { programAssetID: 'by a colleague', programID: 'plan', assetID: 'two', updateFromProgram: 1 },
  ]);
  const { componentTaskID } = (await chartOf('one')).tasks['P-oil']!;
  await ComponentTasks.changeEntity(componentTaskID!, { frequencyDays: 3 });
  await hearNews();
  // One section, the components P-pump and P-new, and one task: P-look belonged to the deleted
  // belt, and P-new has none.
  expect((await chartOf('two')).size).toEqual([1, 2, 1]);
  // Nobody comes back to what has got it.
  expect((await chartOf('one')).tasks['P-oil']).toMatchObject({ frequencyDays: 3 });
});

// Two people make copies with the same ids from different versions of a program, and the server
// keeps those that came first. This device has to put its later version back, but without
// overriding what somebody has changed by hand.
test('of the same copies that two people have made of two versions of a program, the later version stays', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await send();
  await hearNews();
  const { componentID: first } = (await chartOf('one')).components['P-belt']!;
  // With the copy deleted, the payment below has to make a new one, now of the version with a
  // quantity of 34.
  await Components.changeEntity(first!, { deleted: 1 });
  await ProgramComponents.changeEntity('P-belt', { applicationQuantity: 34 });
  await tables.ProgramDebts.paid('plan');
  const [belt, pump] = ['P-belt', 'P-pump'];
  const { components } = await chartOf('one');
  const { componentID } = components[belt]!;
  expect(components[belt]).toMatchObject({ applicationQuantity: 34 });

  // Before they are sent, nobody knows which ones stay.
  await hearNews();
  await send();
  const made = { createdOn: '2026-03-06T07:07:27Z', updatedOn: '2026-03-06T07:07:27Z' };
  // The belt's two stamps are equal, so it is as it was made, with the other version's 43. The
  // pump's later stamp shows a change after its creation.
  await Components.saveData([
    { ...components[belt], ...made, applicationQuantity: 43 },
    // What somebody has changed since is his.
    { ...components[pump], ...made, applicationQuantity: 5, updatedOn: '2026-03-06T09:00:00Z' },
  ]);
  await hearNews();
  const after = (await chartOf('one')).components;
  // The belt returns to the program's 34, and the pump keeps its 5.
  expect([after[belt], after[pump]].map((row) => row!.applicationQuantity)).toEqual([34, 5]);

  await Components.changeEntity(componentID!, { deleted: 1 });
  await send();
  await hearNews();
  // The asset has had this version, so a copy that its people delete afterwards isn't made again.
  expect((await chartOf('one')).components).not.toHaveProperty(belt);
});

// The server holds another person's copy with 13, while the program here says 49. The copy's later
// stamp would elsewhere speak for a change by hand, but here the link names a colleague as its
// creator, and the program's quantity has to win.
test('of two who change a program and give it to the same machine, the machine follows the later one', async () => {
  await ProgramComponents.changeEntity('P-belt', { applicationQuantity: 49 });
  await Programs.linkAsset('plan', 'one', 'tech');
  await send();
  // The office has the copies of the other one, who was first, and has brought his change to them.
  const belt = (await chartOf('one')).components['P-belt']!;
  const made = { createdOn: '2026-03-06T07:07:27Z', updatedOn: '2026-03-06T09:00:00Z' };
  await Components.saveData([{ ...belt, ...made, applicationQuantity: 13 }]);
  // The server has kept the colleague's link too, so the stored link is made to name him.
  await ProgramAssets.db.updateEntities(
    'ProgramAssets',
    sql`UPDATE ProgramAssets SET createdByID = 'colleague'`,
  );
  await hearNews();
  expect((await chartOf('one')).components['P-belt']).toMatchObject({ applicationQuantity: 49 });
});

// The version with `Cabin` has been given to the asset. P-new arrives afterwards and makes another
// version, so having been served once must not keep the asset from getting it.
test('what a colleague has changed in a program reaches a new machine also after a change made here', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await ProgramSections.changeEntity('P-cab', { name: 'Cabin' });
  await tables.ProgramDebts.paid('plan');
  await ProgramComponents.saveData([{ programComponentID: 'P-new', programID: 'plan' }]);
  await hearNews();
  expect((await chartOf('one')).components).toHaveProperty('P-new');
});

// The stored list of owed programs is still honoured: its programs are taken over as debts and the
// list is removed, so that they aren't taken over a second time. The id stands there in capitals
// and has to match `plan` all the same.
test('what an earlier version of the app has left unfinished reaches the machines with the news, once', async () => {
  // The link is stored without any copies, as if the app had ended before it could make them.
  await ProgramAssets.saveData([
    { programAssetID: '1', programID: 'plan', assetID: 'one', updateFromProgram: 1 },
  ]);
  await StorageManager.setUserItem(AsyncStorageKeys.PROGRAMS_TO_APPLY, '["PLAN"]');
  await tables.ProgramDebts.handleNews(APPLIED_LISTS);
  await tables.ProgramDebts.paid('plan');
  expect((await chartOf('one')).size).toEqual([1, 2, 2]);
  expect(await StorageManager.getUserItem(AsyncStorageKeys.PROGRAMS_TO_APPLY)).toBeNull();
});

// After unlinking, the copies belong to the asset, and its people delete the components but not
// the section. Following again has to make the components anew and end with one section, not with
// a second beside the one that was kept.
test('an asset whose people have deleted what they had kept of a program gets it anew', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await ProgramAssets.unlinkFromProgram('plan', 'one');
  for (const { componentID } of (await readChart(tables, 'one')).components)
    await Components.changeEntity(componentID!, { deleted: 1 });
  await Programs.followProgram('plan', 'one', 'tech');
  expect((await chartOf('one')).size).toEqual([1, 2, 2]);
});

// Two rows hold a value for the same field of the same task. The asset gets one value, the one
// with the later `updatedOn`, although the older row has the id that sorts first.
test('of two values that people have given a field of a task apart, the later one reaches the assets', async () => {
  await FieldValues.saveData([
    {
      fieldValueID: 'a',
      customFieldID: 'tool',
      itemID: 'P-oil',
      value: 'old',
      updatedOn: '2024-01-01T08:00:00',
    },
    {
      fieldValueID: 'v',
      customFieldID: 'tool',
      itemID: 'P-oil',
      value: 'new',
      updatedOn: '2024-02-01T08:00:00',
    },
  ]);
  await Programs.linkAsset('plan', 'one', 'tech');
  const values = async () => (await readChart(tables, 'one')).fieldValues.map(({ value }) => value);
  expect(await values()).toEqual(['new']);
  await queued();
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  // The choice is stable: a second application doesn't go back to `old` or add a second value.
  expect(await queued()).toEqual([]);
});

// The failure strikes in the middle of the first asset, whose section and components have been
// written by then. Its transaction has to undo them, the second asset must get the program
// regardless, and the caller must still hear of the failure.
test('one asset that fails keeps what it had and is owed the program; the others get it', async () => {
  await ProgramAssets.saveData([
    { programAssetID: '1', programID: 'plan', assetID: 'one', updateFromProgram: 1 },
    { programAssetID: '2', programID: 'plan', assetID: 'two', updateFromProgram: 1 },
  ]);
  // Throws at the first task that is saved, which is one of asset `one`. Later calls run as usual,
  // so asset `two` isn't affected.
  const save = jest.spyOn(ComponentTasks, 'augmenterFunction').mockImplementationOnce(() => {
    throw new Error('disk full');
  });
  await expect(Programs.applyProgramToLinkedAssets('plan', 'tech')).rejects.toThrow('disk full');
  save.mockRestore();
  // Nothing is half made: without its tasks, the asset shows no section or component either.
  expect((await chartOf('one')).size).toEqual([0, 0, 0]);
  expect((await chartOf('two')).size).toEqual([1, 2, 2]);

  // The app may end before anybody tries again.
  const debts = () =>
    databaseService.getEntitiesByQuery({
      tableName: '',
      query: 'SELECT * FROM ProgramDebts WHERE startID IS NOT NULL',
    });
  // The debt is stored in the database, so it would outlast the end of the app. A retry then pays
  // it, and the list is empty.
  expect(await debts()).toMatchObject([{ programID: 'plan', assetID: 'one' }]);
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  expect((await chartOf('one')).size).toEqual([1, 2, 2]);
  expect(await debts()).toEqual([]);
});

/**
 * Two lists are enough to spoil the whole, since the chart data count as complete only with
 * everything in `APPLIED_LISTS`. One is a part of the program, the other holds copies.
 */
const news = ['programSections', 'components'];
/** What a download does with these lists: at its first page of news, and when they are here. */
const begin = () => oweChanges(databaseService, news);
const complete = async () => {
  for (const list of news) await storeMark(databaseService, list, 'newer');
};

// Takes four operations that make, copy or remove rows through three states of incomplete data. In
// each they must refuse before writing anything, and once the data are complete the same calls
// must work.
test('nothing is touched while a list is missing, or has come but in part', async () => {
  await ProgramAssets.saveData([
    { programAssetID: '2', programID: 'plan', assetID: 'two', updateFromProgram: 1 },
  ]);
  const everything = [
    () => Programs.linkAsset('plan', 'one', 'tech'),
    () => Programs.applyProgramToLinkedAssets('plan', 'tech'),
    () => ProgramAssets.deleteFromProgram('plan', 'one'),
    () => Asset.copyAssetToOtherAssets({ assetID: 'one' }, [{ assetID: 'two' }]),
  ];
  // No download is being followed in this test, so the refusal comes at once instead of after the
  // patience of `inWholeCharts`.
  const refuses = async () => {
    for (const work of everything) await expect(work()).rejects.toThrow(ChartDataMissingError);
    expect(await queued()).toEqual([]);
  };
  // The lists are all here, but the user's downloads leave the chart data out, so changes to them
  // would be missed.
  await keyValueStore.set('SYNC_PM_CHARTS_DATA_SETTING-tech', 'false');
  await refuses();
  await haveChartData('tech');
  await begin();
  await refuses();
  // Without any record of the lists, nothing shows that they were ever downloaded.
  await databaseService.deleteEntitiesByQuery({ tableName: '', query: 'DELETE FROM SyncAgentList' });
  await refuses();
  await haveChartData('tech');
  for (const work of everything) await work();
});

// Half of the data has come and the download still runs. `inWholeCharts` gives up when its time is
// over, but tries again if the download ends before that.
test('a download under way is waited for, but not for ever', async () => {
  await begin();
  let end = () => {};
  followDownload(new Promise<void>((resolve) => (end = resolve)));
  // The patience is read when a call begins, so it has to be set before `linkAsset`. It is set
  // back right after, since the object is shared.
  chartPatience.longest = 20;
  await expect(Programs.linkAsset('plan', 'one', 'tech')).rejects.toThrow(ChartDataMissingError);
  chartPatience.longest = 60_000;
  const linking = Programs.linkAsset('plan', 'one', 'tech');
  // The lists must be complete before the download ends. The other way round, the next attempt
  // would still find them incomplete, with no download left to wait for.
  await complete();
  end();
  await linking;
  expect((await chartOf('one')).size).toEqual([1, 2, 2]);
});

// A download writes a new section name between the transactions of two assets. The first has been
// given `Cabin`; the second must get `Driver's cab`, not the parts remembered from the first.
test('what a download brings in the middle of an application is not undone', async () => {
  await Programs.linkAsset('plan', 'one', 'tech');
  await Programs.linkAsset('plan', 'two', 'tech');
  await ProgramSections.saveData([{ programSectionID: 'P-cab', programID: 'plan', name: 'Cabin' }]);
  const save = jest.spyOn(AssetSections, 'augmenterFunction').mockImplementationOnce((...row) => {
    // This enters the queue of writers behind the first asset, and before the second.
    void databaseService.transaction(async (operations) => {
      await operations.mergeEntities({
        tableName: 'ProgramSections',
        entities: [{ programSectionID: 'P-cab', name: "Driver's cab" }],
      });
      // The new marks change the state that `inWholeCharts` hands on, and with it the key under
      // which `payDebts` remembers the parts. Without that, the second asset would be given the
      // remembered name.
      for (const list of news) await storeMark(operations, list, 'newest');
    });
    save.mockRestore();
    // The row of the first asset is saved as usual. The download isn't awaited above, because it
    // can't start before the transaction that is saving this row has ended.
    return AssetSections.augmenterFunction(...row);
  });
  await Programs.applyProgramToLinkedAssets('plan', 'tech');
  const names = [await chartOf('one'), await chartOf('two')].map(({ sections }) => sections['P-cab']!.name);
  expect(names).toEqual(['Cabin', "Driver's cab"]);
});

// Checks the JSON that the screens parse. The belt is listed outside the sections because P-old is
// deleted, and the sections come without P-old.
test('the views of a program nest live tasks in live components in live sections', async () => {
  const [belt, ...others] = await ProgramComponents.getProgramComponentViewsWithoutSectionsByProgram('plan');
  expect(others).toEqual([]);
  // P-look names a product that isn't stored, so its product is an object of nulls. It names no
  // unit of measure, and `taskUOM` is null as a whole.
  expect(JSON.parse(belt!.compTasks!)).toEqual([
    {
      programComponentTaskID: 'P-look',
      programComponentID: 'P-belt',
      taskType: { taskTypeID: 'check', description: 'Check' },
      taskUOM: null,
      taskProduct: { productID: null, name: null, number: null },
      taskProductType: null,
      volumePerPoint: null,
      frequencyDays: null,
    },
  ]);
  const sections = await ProgramSections.getProgramSectionComponentViewsByProgram('plan');
  expect(sections).toHaveLength(1);
  // Values in `compTasks` are text, so the 30 days come as `'30'`. The component's id stands under
  // two names, `componentID` and `programComponentID`.
  expect(JSON.parse(sections[0]!.sectionComponents!)).toEqual([
    {
      componentID: 'P-pump',
      programComponentID: 'P-pump',
      ATName: 'Part',
      ATDescription: null,
      description: null,
      programID: 'plan',
      applicationQuantity: null,
      programSectionID: 'P-cab',
      compTasks: [expect.objectContaining({ programComponentTaskID: 'P-oil', frequencyDays: '30' })],
    },
  ]);
});
