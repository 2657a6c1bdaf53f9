/*
 * Runs the custom field tables against a database that is created before each test and deleted
 * after it, so no row carries over. The tests cover which fields an entity gets, how edited values
 * are stored and queued for the server, which of several values counts, validation, and the
 * choices of a lookup. Fields are written by addField with the name as their ID, so that
 * expectations can be read by name.
 */
import { ConditionalEntityTypeID, EntityTypeID } from '@/app/constants/entityTypes';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import type { CustomFieldView } from './CustomFieldsTable';

const { CustomFieldConditions, CustomFields, CustomLookupValues, FieldValues } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'customFields.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'customFields.db' });
});

type Condition = Partial<Awaited<ReturnType<typeof CustomFieldConditions.getNewRecord>>>;

/**
 * The index in a condition's ID lets one field carry several conditions without a clash. A
 * condition is for assets and at place 9 unless it says otherwise, and values overrides columns of
 * the field itself, such as dataType.
 */
async function addField(name: string, conditions: Condition[], values: object = {}) {
  await CustomFields.saveData([{ customFieldID: name, name, dataType: 'text', ...values }]);
  await CustomFieldConditions.saveData(
    conditions.map((condition, index) => ({
      customFieldConditionID: `${name} ${index}`,
      customFieldID: name,
      entityTypeID: EntityTypeID.assets,
      sortOrder: 9,
      ...condition,
    })),
  );
}

/**
 * Limits a condition to one asset type. With null the condition names no type, and then applies
 * only to an asset that has none.
 */
const ofType = (conditionID: string | null) => ({
  conditionalEntityTypeID: ConditionalEntityTypeID.ASSET_TYPE as never,
  conditionID,
});

test('an entity has the fields of its kind and of its type, once each and in order', async () => {
  // Both conditions bring this field to a truck: required is their maximum, 1, and the place is
  // their minimum, 2. For a boat only the second applies, which gives 0 and 2.
  await addField('both', [{ required: 1, sortOrder: 5, ...ofType('truck') }, { sortOrder: 2 }]);
  await addField('b truck', [ofType('truck')]);
  await addField('A typeless', [ofType(null)]);
  await addField('task', [{ entityTypeID: EntityTypeID.TASKS }]);
  await addField('work order', [{ entityTypeID: EntityTypeID.WORK_ORDER }]);
  // This field and the next two stay out for different reasons: the field is deleted, its only
  // condition is deleted, or its dataType isn't a known one.
  await addField('gone', [{}], { deleted: 1 });
  await addField('dropped', [{ deleted: 1 }]);
  await addField('unknown', [{}], { dataType: 'hologram' });

  const of = async (assetTypeID: string | null) =>
    (await CustomFields.getCustomFieldViewWithValuesByAsset({ assetID: 'a', assetTypeID })).map(
      ({ name, required, sortOrder }) => [name, required, sortOrder],
    );
  expect(await of('truck')).toEqual([
    ['both', 1, 2],
    ['b truck', 0, 9],
  ]);
  expect(await of('boat')).toEqual([['both', 0, 2]]);
  expect(await of(null)).toEqual([
    ['both', 0, 2],
    ['A typeless', 0, 9],
  ]);
  // No work order is given, so the field comes with a value that has no item yet.
  expect(await CustomFields.getCustomFieldViewWithValuesByWorkorder()).toMatchObject([
    { name: 'work order', fieldValue: { customFieldID: 'work order', itemID: null } },
  ]);
});

test('edited values are stored with the entity that they were waiting for, and reach the server', async () => {
  await addField('Torque', [{ entityTypeID: EntityTypeID.TASKS }]);
  await addField('Colour', [{ entityTypeID: EntityTypeID.TASKS }], { dataType: 'list', customLookupID: 'L' });
  // One value has three texts here, under lookup IDs that differ in letter case. The deleted row
  // comes last in the order, so Rust loses to a live text.
  await CustomLookupValues.saveData([
    { customLookupValueID: '1', customLookupID: 'L', value: 'r', displayValue: 'Rust', deleted: 1 },
    { customLookupValueID: '2', customLookupID: 'l', value: 'r', displayValue: 'Red "as found"' },
    { customLookupValueID: '3', customLookupID: 'L', value: 'r', displayValue: 'Red "as found"' },
  ]);
  // Both fields stand at place 9, so the name decides and Colour comes before Torque.
  const [colour, torque] = (await CustomFields.getCustomFieldViewWithValuesByComponentTaskID(null, null)) as [
    CustomFieldView,
    CustomFieldView,
  ];
  expect(torque.fieldValue.itemID).toBeNull();
  Object.assign(colour.fieldValue, { value: 'r', edited: true });
  // The values get their itemID only now, from the second argument. Torque goes along without the
  // edited mark, and the single row found below shows that nothing is stored for it.
  await CustomFields.saveCustomFieldViewsWithValues([colour, torque], 'task', tables.Tasks);

  const [stored] = await FieldValues.getFieldValueViews('task');
  expect(stored).toMatchObject({ customFieldID: 'Colour', value: 'r', displayValue: 'Red "as found"' });
  expect(await FieldValues.getFieldValueViews('task')).toHaveLength(1);
  expect(await FieldValues.getFieldValueByCustomFieldNameAndItem('Colour', 'task')).toMatchObject({
    value: 'r',
  });

  // What the office has withdrawn since keeps its name where it was chosen.
  const withdrawn = { customLookupID: 'L', value: 'r', displayValue: 'Red', deleted: 1 };
  // Now all three texts are deleted. The query ranks by deleted but doesn't filter on it, so it
  // still finds one.
  await CustomLookupValues.saveData(['1', '2', '3'].map((id) => ({ ...withdrawn, customLookupValueID: id })));
  expect(await FieldValues.getFieldValueViews('task')).toMatchObject([{ displayValue: 'Red' }]);

  // The spread keeps the fieldValueID, so this changes the existing row. The creation stays queued
  // with the value r, and the clearing goes out as a patch of its own.
  await FieldValues.saveFieldValues([{ ...stored, value: null, edited: true }]);
  const { posts, patches } = await databaseService.getPostables();
  expect(posts.map((post) => JSON.parse(String(post.postBody)))).toMatchObject([
    { type: 'create-fieldvalue', fieldValues: [{ itemID: 'task', value: 'r' }] },
  ]);
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch)).toMatchObject([
    { type: 'update-fieldvalue', changes: { value: null } },
  ]);

  // The ID differs from the field's in letter case and must still match. The check with toBe asks
  // for the same object, so that an edit made through the view reaches the timer's own list.
  const unsaved = { customFieldID: 'LUNCH', value: '12:30 PM' };
  await addField('Lunch', [{ entityTypeID: EntityTypeID.TIMER }]);
  const timer = { timerID: 't', fieldValues: [unsaved] };
  expect((await CustomFields.getCustomFieldViewWithValuesByTimer(timer, []))[0]?.fieldValue).toBe(unsaved);
});

test('a field that the office has filled meanwhile gets the typed value, not a second one', async () => {
  await addField('Torque', [{ entityTypeID: EntityTypeID.TASKS }]);
  const read = () => CustomFields.getCustomFieldViewWithValuesByTask({ taskID: 'task' });
  // Made from a read that found no stored value, so typed knows nothing of the row that the office
  // adds below.
  const typed = (await read()).map((view) => ({
    ...view,
    fieldValue: { ...view.fieldValue, value: 'typed', edited: true },
  }));
  const office = { customFieldID: 'Torque', itemID: 'task', value: 'of the office' };
  await FieldValues.saveData([{ fieldValueID: 'theirs', updatedOn: '2024-05-01T08:00:00+00:00', ...office }]);
  // The row must keep the ID theirs and take the typed text, so the save has to go by item and
  // field and not by what the earlier read had found.
  await CustomFields.saveCustomFieldViewsWithValues(typed, 'task', tables.Tasks);
  expect(await FieldValues.getFieldValueViews('task')).toMatchObject([
    { fieldValueID: 'theirs', value: 'typed' },
  ]);

  // Both were offline: the later one counts.
  await FieldValues.saveData([
    { ...office, fieldValueID: 'a', updatedOn: '2024-05-01T10:00:00+03:00', value: 'early' },
    { ...office, fieldValueID: 'b', updatedOn: '2024-05-01T09:00:00+00:00', value: 'late' },
  ]);
  // With the offsets applied, a was updated at 07:00 UTC and b at 09:00 UTC. Compared as plain
  // text, a would seem the later one, which is why the query converts the times first.
  expect((await read())[0]?.fieldValue).toMatchObject({ value: 'late' });
  expect(await FieldValues.getFieldValueByCustomFieldNameAndItem('Torque', 'task')).toMatchObject({
    value: 'late',
  });
});

test('the first field that keeps its entity from being saved is named', () => {
  // Builds just the properties that these cases vary; the others are absent despite the cast.
  const view = (name: string, dataType: string, required: number, value: unknown) =>
    ({ name, dataType, required, fieldValue: { value } }) as CustomFieldView;
  // Gives the name of the field found and the text of the alert. The alert is answered at once, so
  // that it can't be taken for that of the next call, and the check after it shows that no second
  // one was waiting.
  const messageFor = (...checked: Parameters<typeof CustomFields.validateCustomFieldViewsWithValues>) => {
    const found = CustomFields.validateCustomFieldViewsWithValues(...checked);
    const alert = currentAlert();
    if (alert) answerAlert(alert, null);
    expect(currentAlert()).toBeNull();
    return [found?.name, alert?.message];
  };
  const mail = view('Contact "A"', 'email', 0, 'jo@mail');
  // The 0 in hours counts as filled. The malformed mail stands before a, yet a is named first, so
  // missing values take precedence over invalid ones.
  const fields = [view('hours', 'number', 1, 0), mail, view('a', 'text', 1, ''), view('b', 'text', 1, null)];
  expect(messageFor(fields)).toEqual(['a', 'Required Fields are missing']);
  // With false as the third argument missing values are passed over, and the email comes to light.
  expect(messageFor(fields, true, false)).toEqual([mail.name, 'Contact "A" needs to be a valid email.']);
  // With false as the second argument the field is still returned, but no alert appears.
  expect(messageFor(fields, false)).toEqual(['a', undefined]);
  // An optional email may be empty: its format matters only once there is a value.
  expect(messageFor([view('c', 'email', 0, '')])).toEqual([undefined, undefined]);
  expect(messageFor(null)).toEqual([undefined, undefined]);
});

test('a lookup offers its own values, the picked ones first, and tells which are taken', async () => {
  const value = (displayOrder: number) => ({
    customLookupValueID: `v${displayOrder}`,
    customLookupID: 'colours',
    displayValue: `Colour ${displayOrder}`,
    displayOrder,
    deleted: displayOrder === 149 ? 1 : 0,
  });
  // The 150 values exceed the 100 that one request returns, and the single value of sizes must
  // never turn up among the colours.
  await CustomLookupValues.saveData([
    ...Array.from({ length: 150 }, (_, index) => value(index)),
    { customLookupValueID: 'other', customLookupID: 'sizes', displayValue: 'Large ' },
  ]);
  // Asks for the lookup in capitals although it is stored in small letters, so each request also
  // checks that letter case is ignored.
  const pick = async (request: object) =>
    (
      await CustomLookupValues.getSelectionListItems({ filters: { customLookupID: 'COLOURS' }, ...request })
    ).map((row) => row.customLookupValueID);
  const offered = await pick({ selectedIDs: ['v140'] });
  expect(offered).toHaveLength(100);
  // By its displayOrder v140 would fall outside the first 100. Being picked, it moves to the
  // front, and the others follow from v0.
  expect(offered.slice(0, 3)).toEqual(['v140', 'v0', 'v1']);
  expect(await pick({ searchString: 'colour 148' })).toEqual(['v148']);
  expect(await pick({ searchString: 'colour 149' })).toEqual([]);

  // The deleted value still holds place 149, so the next free one is 150.
  expect(await CustomLookupValues.getNextSortOrder('colours')).toBe(150);
  // MAX over no rows is null, which IFNULL turns into 0 for a lookup without values.
  expect(await CustomLookupValues.getNextSortOrder('none')).toBe(0);
  expect(await CustomLookupValues.displayValueExists('colours', 'COLOUR 149')).toBe(true);
  // The stored text ends in a blank and the one asked for begins with one; they agree once both
  // are trimmed and letter case is ignored.
  expect(await CustomLookupValues.displayValueExists('sizes', ' large')).toBe(true);
  expect(await CustomLookupValues.displayValueExists('colours', 'Large')).toBe(false);
});
