/*
 * Checks how the chart of an asset is copied, shown, duplicated and given pictures, against a real
 * database instead of mocked queries. Before each test a database is created and filled with one
 * source asset, whose rows include deleted, dangling and unsectioned cases, and afterwards it is
 * closed and deleted, so no test sees the rows of another. The tests call the table methods and
 * then read back views, counts and the queue of posts to the server. The exact ids, counts and
 * nulls in the expectations follow from the seeded rows, so a change to the seed has to be carried
 * through to them.
 */
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { haveChartData } from '@/testing/haveChartData';

const { Asset, AssetSections, Components, ComponentTasks } = tables;

/**
 * Shared by the seed and an expectation: the copy must lose these values while the source task
 * keeps them.
 */
const doneAt = {
  lastCompletedOn: '2026-03-01T10:00:00Z',
  lastCompletedByID: 'ann',
  lastCompletedHours: 9000,
  lastCompletedMileage: 70_000,
};

/** An asset with a section, a component inside it and one in no live section, and their tasks. */
beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'chart.db' });
  currentSessionSubject.next({ userID: 'tech' } as Session);
  await haveChartData('tech');
  await Asset.saveData([
    { assetID: 'source', unitID: '1', assetImageID: 'picture' },
    { assetID: 'plain', unitID: '2' },
    { assetID: 'pictured', unitID: '3', assetImageID: 'own' },
  ]);
  await AssetSections.saveData([
    { assetSectionID: 'cab', assetID: 'source', name: 'Cab', programSectionID: 'p', updateFromProgram: 1 },
    { assetSectionID: 'old', assetID: 'source', name: 'Old', deleted: 1 },
  ]);
  // Both components start with a link to a program, so that the copies can be seen to drop it.
  const component = {
    assetID: 'source',
    applicationTypeID: 'type',
    programComponentID: 'p',
    updateFromProgram: 1,
  };
  await Components.saveData([
    {
      ...component,
      componentID: 'seat',
      assetSectionID: 'cab',
      description: 'Seat "left"',
      applicationQuantity: 2,
    },
    // Put there while a colleague deleted the section.
    { ...component, componentID: 'hose', assetSectionID: 'old', description: 'Hose' },
  ]);
  // Each task covers a case: `clean` names a unit that its view can't find, `grease` has neither
  // unit nor product, `dropped` is deleted and `untyped` has a deleted type. The last is copied
  // but not shown.
  await ComponentTasks.saveData([
    {
      componentTaskID: 'clean',
      componentID: 'seat',
      taskTypeID: 'check',
      unitOfMeasureID: 'gone',
      productID: 'oil',
      ...doneAt,
    },
    {
      componentTaskID: 'grease',
      componentID: 'hose',
      taskTypeID: 'check',
      frequencyDays: 30,
      volumePerPoint: 1.5,
    },
    { componentTaskID: 'dropped', componentID: 'hose', taskTypeID: 'check', deleted: 1 },
    { componentTaskID: 'untyped', componentID: 'seat', taskTypeID: 'deleted' },
  ]);
  await tables.ApplicationTypes.saveData([{ applicationTypeID: 'type', name: 'Part', description: 'Any' }]);
  await tables.TaskTypes.saveData([
    { taskTypeID: 'check', description: 'Check' },
    { taskTypeID: 'deleted', description: 'Old', deleted: 1 },
  ]);
  await tables.ProductTypes.saveData([{ productTypeID: 'fluid', name: 'Fluid' }]);
  await tables.Products.saveData([{ productID: 'oil', name: 'Oil 5"', number: '7', productTypeID: 'fluid' }]);
  await tables.CustomFields.saveData([
    { customFieldID: 'colour', name: 'Colour' },
    { customFieldID: 'retired', name: 'Retired', deleted: 1 },
  ]);
  // Three values are seeded, yet two are expected per copied asset: the one of the retired field
  // stays behind.
  await tables.FieldValues.saveData([
    { fieldValueID: '1', customFieldID: 'colour', itemID: 'seat', value: 'red' },
    { fieldValueID: '2', customFieldID: 'retired', itemID: 'seat', value: 'x' },
    { fieldValueID: '3', customFieldID: 'colour', itemID: 'grease', value: 'blue' },
  ]);
});
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'chart.db' });
});

/**
 * The entity types waiting to be posted, in their order. Seeding with `saveData` adds none, as the
 * test of duplicates relies on.
 */
const posts = async () => (await databaseService.getPostables()).posts.map(({ entityType }) => entityType);

test('other assets get the chart as rows of their own, or nothing of it', async () => {
  await Asset.copyAssetToOtherAssets({ assetID: 'source', assetImageID: 'picture' }, [
    { assetID: 'plain' },
    { assetID: 'pictured' },
  ]);
  // What one target asset should receive: the live section, two components and the tasks `clean`,
  // `grease` and `untyped`.
  const chart = ['AssetSections', ...Array(2).fill('Components'), ...Array(3).fill('ComponentTasks')];
  const values = ['FieldValues', 'FieldValues'];
  // The whole sequence comes once per target, parents before children, since the server learns of
  // the rows in this order.
  expect(await posts()).toEqual([...chart, ...values, ...chart, ...values]);
  // The picture of the source only fills a gap: `plain` had none and takes it, `pictured` keeps
  // its own.
  expect(await Asset.getEntity('plain')).toMatchObject({ assetImageID: 'picture' });
  expect(await Asset.getEntity('pictured')).toMatchObject({ assetImageID: 'own' });

  const [section] = await AssetSections.getAssetSectionComponentViewsByAsset('plain');
  expect(section).toMatchObject({ name: 'Cab', programSectionID: null, updateFromProgram: 0 });
  const [seat] = JSON.parse(section!.sectionComponents!);
  // The flag is compared with '0' and not 0 because values inside the JSON of a section are text.
  expect(seat).toMatchObject({ assetID: 'plain', programComponentID: null, updateFromProgram: '0' });
  // The third task is `untyped`: the count takes it in although the views leave it out.
  expect(await Asset.getAssetSectionComponentTaskCount('plain')).toEqual([
    { sectionCount: 1, componentCount: 2, componentTaskCount: 3 },
  ]);

  // Its next service would be reckoned from the meters of the other machine.
  const [clean] = await ComponentTasks.getByComponent(seat.componentID);
  expect(clean).toMatchObject({ productID: 'oil', lastCompletedOn: null, lastCompletedHours: null });
  // Copying must not touch the source, which keeps its completion data.
  expect(await ComponentTasks.getEntity('clean')).toMatchObject(doneAt);

  // Makes the second copy fail while it works on the tasks, to see whether anything of it remains.
  const save = jest.spyOn(tables.ComponentTasks, 'augmenterFunction').mockImplementation(() => {
    throw new Error('disk full');
  });
  const again = Asset.copyAssetToOtherAssets({ assetID: 'source' }, [{ assetID: 'plain' }]);
  await expect(again).rejects.toThrow('disk full');
  save.mockRestore();
  // Sections and components are saved before tasks, so a copy kept halfway would show four
  // components here. Two means that the failed one was undone as a whole.
  expect(await Asset.getAssetSectionComponentTaskCount('plain')).toMatchObject([{ componentCount: 2 }]);
});

test('the chart shows live tasks of known types, with nothing in place of what is missing', async () => {
  // `hose` points to the deleted section `old`, so it counts as standing outside; `seat` is in a
  // live section and must not come.
  const [hose, ...others] = await Components.getComponentViewsWithoutSections('source');
  expect(others).toEqual([]);
  expect(hose).toMatchObject({ componentID: 'hose', ATName: 'Part', ATDescription: 'Any' });
  // Compared exactly, so `dropped` may not appear. Without a unit or product id the objects are
  // null, and the numbers 1.5 and 30 come as text.
  expect(JSON.parse(String(hose!.compTasks))).toEqual([
    {
      componentTaskID: 'grease',
      taskType: { taskTypeID: 'check', description: 'Check' },
      taskUOM: null,
      taskProduct: null,
      taskProductType: null,
      volumePerPoint: '1.5',
      frequencyDays: '30',
    },
  ]);
  const sections = await AssetSections.getAssetSectionComponentViewsByAsset('source');
  expect(sections).toHaveLength(1);
  // `clean` has a unit id without a live unit behind it, which gives an object of nulls and not
  // null itself. `untyped` is missing because the join wants a live task type. The quotes in the
  // names check that the JSON is escaped.
  expect(JSON.parse(sections[0]!.sectionComponents!)).toMatchObject([
    {
      componentID: 'seat',
      description: 'Seat "left"',
      applicationQuantity: '2',
      compTasks: [
        {
          componentTaskID: 'clean',
          taskUOM: { unitOfMeasureID: null, name: null },
          taskProduct: { productID: 'oil', name: 'Oil 5"', number: '7' },
          taskProductType: { productTypeID: 'fluid', name: 'Fluid', costCodeID: null },
        },
      ],
    },
  ]);
});

test('duplicates are unsaved, stand under each other and remember their sources', async () => {
  const [section] = await AssetSections.getAssetSectionComponentViewsByAsset('source');
  const copy = await AssetSections.duplicateAssetSection(section!);
  const [seat] = copy.sectionComponents!;
  expect(copy.assetSectionID).not.toBe('cab');
  // The quantity is the number 2 again, though the view from which the duplicate was made holds
  // the text '2'.
  expect(seat).toMatchObject({
    oldComponentID: 'seat',
    assetSectionID: copy.assetSectionID,
    applicationQuantity: 2,
  });
  expect(seat!.compTasks).toMatchObject([{ oldComponentTaskID: 'clean', componentID: seat!.componentID }]);

  const [hose] = await Components.duplicateComponents(
    await Components.getComponentViewsWithoutSections('source'),
  );
  expect(hose).toMatchObject({ oldComponentID: 'hose' });
  expect(hose!.compTasks).toMatchObject([{ oldComponentTaskID: 'grease', frequencyDays: 30 }]);
  // Duplicating two components and a section has stored nothing, so nothing waits to be posted.
  expect(await posts()).toEqual([]);
});

test('the first image of a component without files becomes its picture', async () => {
  const file = async (contentType: string) => ({ ...(await tables.File.getNewRecord()), contentType });
  const [text, photo, later] = [await file('text/plain'), await file('image/png'), await file('image/png')];
  // True tells that a picture was set: the text file is passed over and `photo` is taken. The next
  // call gives false, as the component has its picture by then.
  expect(await Components.addAttachments('seat', [text, photo])).toBe(true);
  expect(await Components.addAttachments('seat', [later])).toBe(false);
  await Components.editFile('seat', text, await file('image/png'));
  // The list goes from text, photo, later to new, photo, later by the edit, and to new, later by
  // this deletion. `photo` was also the profile image, so that is cleared too.
  const seat = await Components.deleteFile('seat', photo);
  expect(seat.componentImageID).toBeNull();
  expect(JSON.parse(String(seat.fileIDs))).toEqual([expect.any(String), later.fileID]);
  expect(String(seat.fileIDs)).not.toContain(text.fileID);
});

test('the picture of a component stays among its files when another one takes its place', async () => {
  // Starts from a picture that is not among the files, the case in which replacing it could lose
  // it.
  await Components.changeEntity('seat', { componentImageID: 'taken in the editor', fileIDs: ['attached'] });
  const seat = await Components.setProfileImage('seat', { fileID: 'attached' });
  expect(seat.componentImageID).toBe('attached');
  // The former picture is added at the end, and the new one keeps its place in the list.
  expect(JSON.parse(String(seat.fileIDs))).toEqual(['attached', 'taken in the editor']);
});
