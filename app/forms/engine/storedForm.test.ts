/*
 * Follows forms through their whole life on a database: a template is stored, a form is opened and
 * answered, `createPost` writes it, and the tests read back both the message and the tables. The
 * second argument of `createPost` tells a submit (true) from a draft (false). Much depends on what
 * happens between two steps, such as a changed template, another user, an edited asset or a
 * message that has left, so the order of the calls is the point of each test. The pump is stored
 * anew before each test.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { AssetProfile } from '@/app/create/assetProfile/AssetProfile';
import { getAssetProfileData, withFieldValue } from '@/app/create/assetProfile/assetProfileData';
import { setCurrentUser, type UserDetails } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { sql } from '@/platform/database/sql';
import {
  always,
  ask,
  choices,
  corrected,
  fieldOfMachine,
  machine,
  openForm,
  openToCorrect,
  reopened,
  sentAnswers,
  storeTemplate,
  when,
} from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { createPost } from './createPost';
import type { LiveForm } from './LiveForm';
import { withReviewedProfile } from './reviewedProfile';
import { componentsOf } from './template';
import { validateForm } from './validateForm';

const { Asset } = tables;
const pump = { assetID: 'pump', unitID: 'P-1', description: 'Pump', mileage: '100' };

withDatabase();
beforeEach(() => Asset.saveData([pump]));
afterEach(() => jest.restoreAllMocks());

/** A custom field that every asset has. */
async function nameField(customFieldID: string, name = customFieldID): Promise<void> {
  // The id doubles as the name unless one is given, so a second call with the same id and another
  // name renames the field. The condition row ties the field to assets.
  await tables.CustomFields.saveData([{ customFieldID, name, dataType: 'text' }]);
  await tables.CustomFieldConditions.saveData([
    { customFieldConditionID: customFieldID, customFieldID, entityTypeID: EntityTypeID.assets },
  ]);
}
/**
 * The field's id is also the id of the value's row, so setting a field twice replaces its value
 * instead of adding a second one.
 */
const setField = (customFieldID: string, value: string) =>
  tables.FieldValues.saveData([{ fieldValueID: customFieldID, customFieldID, itemID: 'pump', value }]);

/**
 * Nothing is sent here: emptying the table of waiting messages is how these tests say that the
 * messages have left the device.
 */
const uploadAll = () => tables.POST.db.native.deleteEntitiesByQuery('POST', sql`DELETE FROM POST`);

describe('an asset that is looked over in a form', () => {
  const reviewed = { ...machine, dropdown: { source: 'Assets', assetProfileReview: true } };
  // Starts from the profile as it is stored at this moment and lays the changes over it. `changed`
  // lists what was touched, for example `['description', 'Colour']`; the rest of the profile goes
  // along as a mere copy, which may be out of date by the time the form is submitted.
  async function review(form: LiveForm, changes: Partial<AssetProfile>, colour?: string): Promise<void> {
    const profile = { ...(await getAssetProfileData('pump')), ...changes };
    const customFields = profile.customFields?.map((field) =>
      field.customFieldID === 'Colour' && colour
        ? withFieldValue(field, { ...field.fieldValue, value: colour, edited: true })
        : field,
    );
    const changed = [...Object.keys(changes), ...(colour ? ['Colour'] : [])];
    const answer = form.answers.machine!;
    form.updateItem(reviewed, withReviewedProfile(answer, 'pump', { ...profile, customFields }, changed));
  }
  // The message holds the profile as JSON text with the list of changes beside it; both are merged
  // here into one object. The result is undefined if no profile was sent.
  const sentProfile = async () => {
    const [sent] = ((await sentAnswers()).machine!.formItemRelatedEntityValues ?? []) as {
      entityAsJson: string;
      changes: string[];
    }[];
    return sent && { ...(JSON.parse(sent.entityAsJson) as AssetProfile), changes: sent.changes };
  };

  beforeEach(() => storeTemplate([[reviewed, ask('note', 'input')]]));

  test('takes what was changed there, and keeps what the office has changed since', async () => {
    await nameField('Colour');
    await nameField('Torque');
    await setField('Torque', '5');
    const first = await openForm({ asset: pump });
    await review(first, { description: 'Old pump' }, 'Red');
    const draft = await reopened(first);
    // The copy in the draft still says mileage 100 and Torque 5. These two rows change after it
    // was made, so a submit that wrote the whole copy back would undo 999 and 9. Just the
    // description and the colour may win over the tables.
    await Asset.saveData([{ ...pump, mileage: '999' }]);
    await setField('Torque', '9');
    await createPost(draft.submission, true);
    expect(await Asset.getEntity('pump')).toMatchObject({ description: 'Old pump', mileage: '999' });
    const { customFields, ...sent } = (await sentProfile())!;
    const changes = ['description', 'Colour'];
    expect(sent).toMatchObject({ description: 'Old pump', mileage: '999', changes });
    expect(
      Object.fromEntries(
        customFields!.map(({ name, fieldValue }) => [name, [fieldValue.value, fieldValue.edited]]),
      ),
    ).toEqual({ Colour: ['Red', true], Torque: ['9', undefined] });
    const stored = await tables.FieldValues.getFieldValueViews('pump');
    expect(stored.map(({ value }) => value).sort()).toEqual(['9', 'Red']);

    // The message hasn't left the device: the next, which takes its place, must bring the change.
    const { formSubmissionID } = draft.submission;
    const again = await corrected(await openToCorrect(formSubmissionID));
    expect(await sentProfile()).toMatchObject({ description: 'Old pump', changes });

    // From here on the change belongs to the server. The next correction touches the note alone,
    // so it must neither put 'Old pump' over 'Sold' nor send the profile a second time.
    await uploadAll();
    await Asset.saveData([{ ...pump, description: 'Sold' }]);
    const form = await openToCorrect(again.submission.formSubmissionID);
    form.updateItem({ componentID: 'note' }, { value: 'Corrected' });
    await createPost(form.submission, true);
    expect((await Asset.getEntity('pump'))?.description).toBe('Sold');
    // The property has to be absent: one that holds null would fail here. The stored answer still
    // has the profile, as the last lines of the test show.
    expect((await sentAnswers()).machine).not.toHaveProperty('formItemRelatedEntityValues');
    const later = await openToCorrect(formSubmissionID);
    expect(later.answers.machine!.formItemRelatedEntityValues).toContain('Old pump');
  });

  test('is left to the office once the submit has reached the server, whatever has become of its question', async () => {
    const form = await openForm({ asset: pump });
    await review(form, { description: 'Old pump' });
    // The message leaves while the correction is open.
    const again = await corrected(form);
    await uploadAll();
    await createPost(again.submission, true);
    expect((await sentAnswers()).machine).not.toHaveProperty('formItemRelatedEntityValues');

    const second = await openForm({ asset: pump });
    await review(second, { description: 'Old pump' });
    const { formSubmissionID } = await createPost(second.submission, true);
    await uploadAll();
    // The machine's question is gone from the template, yet its answer must still be sent:
    // `toHaveProperty` throws on undefined, even after `not`.
    await storeTemplate([[ask('note', 'input')]]);
    await createPost((await openToCorrect(formSubmissionID)).submission, true);
    expect((await sentAnswers()).machine).not.toHaveProperty('formItemRelatedEntityValues');
  });

  test('stays as it is when its question is hidden', async () => {
    const shown = { condition: 'When', questionID: 'note', selectedCondition: 'any', options: ['Wrong'] };
    await storeTemplate([[{ ...reviewed, visible: shown }, ask('note', 'input')]]);
    const form = await openForm();
    // The note comes first, because 'Wrong' is what shows the machine's question. The pump is then
    // picked by hand, as this form was opened without an asset.
    form.updateItem({ componentID: 'note' }, { value: 'Wrong' });
    form.updateItem(reviewed, { value: 'pump' });
    await review(form, { description: 'Old pump' });
    // 'Fine' is not among the options of the rule, so the question is hidden again with a changed
    // profile in its answer. The picked asset is still sent, but the profile becomes null and the
    // asset's row stays untouched.
    form.updateItem({ componentID: 'note' }, { value: 'Fine' });
    await form.settled();
    await createPost(form.submission, true);
    expect((await Asset.getEntity('pump'))?.description).toBe('Pump');
    expect((await sentAnswers()).machine).toMatchObject({ value: 'pump', formItemRelatedEntityValues: null });
  });
});

test('an asset that was looked over is left alone once a lookup has taken it out of the form', async () => {
  const link = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
  const tag = ask('tag', 'input');
  const reviewed = {
    ...machine,
    dropdown: { source: 'Assets', assetProfileReview: true },
    questionSourceInfo: { ...link, targetLinkComponentID: 'tag', targetAction: 'update' },
  };
  await storeTemplate([[tag, reviewed]]);
  const form = await openForm({ asset: pump });
  const profile = { ...(await getAssetProfileData('pump')), description: 'Old pump' };
  form.updateItem(reviewed, withReviewedProfile(form.answers.machine!, 'pump', profile, ['description']));
  // The other form has an empty answer for the machine. Taking it over clears the picked pump, and
  // the profile that was changed under it has to go too, or the submit would still write 'Old
  // pump' to an asset that the form no longer names.
  const componentResults = [{ componentID: 'machine', sourceAnswer: '' }];
  jest
    .spyOn(Korvane, 'getFormLinkedData')
    .mockResolvedValue({ responseCode: 1, message: null, componentResults });
  const found = await form.getLinkedComponentData(tag, 'T1');
  // The changes that were found go in together with the tag's own value, as the third argument.
  form.updateItem(tag, { value: 'T1' }, found?.formItemChanges);
  await form.settled();
  await createPost(form.submission, true);
  expect((await Asset.getEntity('pump'))?.description).toBe('Pump');
  const unanswered = { value: '', display: null, formItemRelatedEntityValues: null };
  expect((await sentAnswers()).machine).toMatchObject(unanswered);
});

describe('a submitted form that is corrected', () => {
  // Changes the note, waits until the form has settled, submits and returns what was sent.
  // Templates used with it need a question `note`, and any rule that looks for 'Leaks' there stops
  // holding.
  const correct = async (form: LiveForm) => {
    form.updateItem({ componentID: 'note' }, { value: 'Corrected' });
    await form.settled();
    await createPost(form.submission, true);
    return sentAnswers();
  };
  const note = ask('note', 'input');

  test.each([
    ['another name', () => nameField('Colour', 'Paint')],
    [
      'left the device with its asset',
      () => Asset.db.native.deleteEntitiesByQuery('Asset', sql`DELETE FROM Asset`),
    ],
  ])('keeps the value of a field that has %s', async (_, change) => {
    await nameField('Colour');
    await setField('Colour', 'Red');
    await storeTemplate([[note, machine, fieldOfMachine('Colour')]]);
    const form = await openForm({ asset: pump });
    // Opening the form with the pump has already filled in 'Red'. The change comes after that, so
    // the value can no longer be looked up by the field's old name, or on the asset at all, and
    // has to survive from the answer itself.
    expect(form.answers.Colour).toMatchObject({ value: 'Red', isVisible: true });
    await change();
    const later = await corrected(form);
    expect(later.stateOf(componentsOf(later.sections)[2]!)?.visible).toBe(true);
    expect((await correct(later)).Colour).toMatchObject({ value: 'Red', isVisible: true });
  });

  test('keeps what only others see of it, and is hidden of what was taken back', async () => {
    // Two kinds of rule meet here: `verdict` is visible to one employee, while `where` depends on
    // what the note says. The task of `verdict` depends on the note as well.
    const forLeads = { condition: 'For', selectedEmployees: [{ employeeID: 'lead' }] };
    const noted = when('note', 'specific', { value: 'Leaks' });
    await storeTemplate([
      [
        note,
        ask('verdict', 'input', { visible: forLeads, workOrder: noted, file: always }),
        ask('where', 'input', { visible: noted, workOrder: always }),
      ],
    ]);
    const workAs = (employeeID: string) => store.dispatch(setCurrentUser({ employeeID } as UserDetails));
    workAs('lead');
    const form = await openForm();
    form.updateItem(note, { value: 'Leaks' });
    form.updateItem(
      { componentID: 'verdict' },
      { value: 'Repair', attachments: [{ fileID: 'photo' }], hasAttachment: true },
    );
    // The technician can't see `verdict`, so nothing about it may change, not even its task,
    // although the note no longer says 'Leaks'. `where` depends on the note alone, so it is hidden
    // and its task is withdrawn.
    workAs('tech');
    expect(await correct(await corrected(form))).toMatchObject({
      verdict: { value: 'Repair', isVisible: true, shouldSendWorkOrder: true, fileIDs: ['photo'] },
      where: { isVisible: false, shouldSendWorkOrder: false },
    });
  });

  test.each([
    ['is asked of somebody else', { condition: 'For', selectedEmployees: [{ employeeID: 'lead' }] }],
    ['the office asks for no more', { condition: 'Never' }],
  ])('keeps a photo that %s, and the task that was raised', async (_, rule) => {
    const workAs = (employeeID: string) => store.dispatch(setCurrentUser({ employeeID } as UserDetails));
    workAs('lead');
    const leak = ask('leak', 'input', { file: always, workOrder: always });
    await storeTemplate([[note, leak]]);
    const form = await openForm();
    form.updateItem(leak, { value: 'Seal', attachments: [{ fileID: 'photo' }], hasAttachment: true });
    workAs('tech');
    // The new rule replaces both the one for photos and the one for the task, and in either case
    // it fails for the technician. Editing the text from 'Seal' to 'Seal ring' must not cost the
    // answer what it had when the lead filled it in.
    await storeTemplate([[note, { ...leak, file: rule, workOrder: rule }]]);
    const later = await corrected(form);
    later.updateItem(leak, { value: 'Seal ring' });
    const kept = { value: 'Seal ring', fileIDs: ['photo'], shouldSendWorkOrder: true };
    expect((await correct(later)).leak).toMatchObject(kept);
  });

  test('keeps all that a choice had asked for, though the office has renamed that choice since', async () => {
    // Builds the same four questions around a choice of the given name. After the renaming the
    // rules look for 'Yes, it leaks' while the stored answer still says 'Yes', so judging them
    // afresh would hide `where` and drop the photo and the task of `size`.
    const template = (choice: string) => {
      const leaks = when('leak', 'specific', { value: choice });
      // `where` looks at `severity` for its notification alone. A new severity may therefore not
      // cause its visibility to be judged anew.
      const severe = when('severity', 'specific', { value: 'High' });
      return storeTemplate([
        [
          ask('leak', 'radio_button', { options: choices(choice, 'No') }),
          ask('severity', 'input'),
          ask('size', 'input', { file: leaks, workOrder: leaks }),
          ask('where', 'input', { visible: leaks, file: always, notification: severe }),
        ],
      ]);
    };
    await template('Yes');
    const form = await openForm();
    form.updateItem({ componentID: 'leak' }, { value: 'Yes' });
    for (const componentID of ['size', 'where'])
      form.updateItem(
        { componentID },
        { value: 'Seal', attachments: [{ fileID: 'photo' }], hasAttachment: true },
      );
    await createPost(form.submission, true);
    await template('Yes, it leaks');
    const later = await openToCorrect(form.submission.formSubmissionID);
    const shown = componentsOf(later.sections).map((one) => later.stateOf(one));
    // One pair for each question in template order: leak, severity, size, where. The last two show
    // their attachments although the rule for `size` no longer matches the stored answer.
    expect(shown.map((state) => [state?.visible, state?.showsAttachments])).toEqual([
      [true, false],
      [true, false],
      [true, true],
      [true, true],
    ]);
    for (const componentID of ['severity', 'size']) later.updateItem({ componentID }, { value: 'Low' });
    await createPost(later.submission, true);
    expect(await sentAnswers()).toMatchObject({
      size: { value: 'Low', fileIDs: ['photo'], shouldSendWorkOrder: true },
      where: { isVisible: true, fileIDs: ['photo'] },
    });
  });

  test('sends no photo of a question that was shown only for a moment', async () => {
    const where = ask('where', 'input', {
      visible: when('note', 'any', { options: ['Leaks'] }),
      file: always,
    });
    await storeTemplate([[note, where]]);
    // The first submit holds no photo, so there is nothing older to keep: the photo is added
    // during the correction and its question is hidden again before the post. There is no wait for
    // the form to settle in between.
    const form = await corrected(await openForm());
    form.updateItem(note, { value: 'Leaks' });
    form.updateItem(where, { attachments: [{ fileID: 'photo' }], hasAttachment: true });
    form.updateItem(note, { value: '' });
    await createPost(form.submission, true);
    expect((await sentAnswers()).where).toMatchObject({ isVisible: false, fileIDs: [] });
  });

  test('lacks nothing that was open when it was submitted, unless a changed answer asks for it', async () => {
    // The form is submitted while the note is its sole question. All other demands arrive with the
    // next template, after the fact.
    await storeTemplate([[note]]);
    const { formSubmissionID } = await createPost((await openForm()).submission, true);
    const worn = when('note', 'any', { options: ['Worn'] });
    const task = { workOrder: { ...always, explicitDescription: true } };
    await storeTemplate([
      [
        note,
        ask('new', 'input', { required: always, file: { ...always, isRequired: true }, ...task }),
        ask('codes', 'input', { inputType: 'continuousScan', minimumScans: 2 }),
        ask('how', 'input', { visible: worn, required: always }),
        ask('photo', 'input', { file: { ...worn, isRequired: true } }),
      ],
    ]);
    // Gives the ids of the questions that fail, in template order, and an empty list when there is
    // no complaint.
    const refused = (form: LiveForm) => {
      const checked = validateForm(form, null);
      return checked?.valid === false ? checked.failing : [];
    };
    // Whoever corrects it a second time is asked for no more.
    for (const value of ['Fine', 'Good']) {
      const form = await openToCorrect(formSubmissionID);
      form.updateItem(note, { value });
      expect(refused(form)).toEqual([]);
      await createPost(form.submission, true);
    }
    const form = await openToCorrect(formSubmissionID);
    // 'Worn' meets the rules of `how` and `photo`, so this change asks for them. `new` is required
    // without regard to the note and stays excused.
    form.updateItem(note, { value: 'Worn' });
    expect(refused(form)).toEqual(['how', 'photo']);
    // Answering `codes` gives up its excuse: one scan is fewer than the minimum of 2.
    form.updateItem({ componentID: 'codes' }, { value: 'a' });
    expect(refused(form)).toEqual(['codes', 'how', 'photo']);
  });

  test('leaves unanswered what its template has asked only since', async () => {
    await storeTemplate([[note]]);
    const form = await openForm();
    // The box is preset to true, which is what a new form would begin with. In a correction that
    // would claim an answer nobody gave, so both questions must come out empty.
    const news = [ask('day', 'input', { inputType: 'date' }), ask('box', 'checkbox', { value: true })];
    await storeTemplate([[note, ...news]]);
    expect(await correct(await corrected(form))).toMatchObject({ day: { value: '' }, box: { value: '' } });
  });
});

test('a draft raises only what its template still asks for', async () => {
  const raising = { workOrder: always, notification: always };
  const roles = (employeeRoleID: string) => ({ selectedEmployeeRoles: [{ employeeRoleID }] });
  const reviewed = { ...machine, dropdown: { source: 'Assets', assetProfileReview: true } };
  // `told` names who is notified. The template that is in force at the submit decides this, so
  // 'lead' in the draft becomes 'office' in the message.
  const told = ask('told', 'input', { ...raising, ...roles('lead') });
  await storeTemplate([[ask('gone', 'input', raising), ask('plain', 'input', raising), told, reviewed]]);
  const form = await openForm({ asset: pump });
  for (const componentID of ['gone', 'plain', 'told']) form.updateItem({ componentID }, { value: 'Leaks' });
  const profile = { ...(await getAssetProfileData('pump')), description: 'Old pump' };
  form.updateItem(reviewed, withReviewedProfile(form.answers.machine!, 'pump', profile, ['description']));
  const { formSubmissionID } = await createPost(form.submission, false);

  // Unlike a submitted form, a draft has raised nothing yet, so it follows the new template.
  // `gone` and the machine have lost their questions and `plain` its rules. Their answers are
  // kept, but they raise no task or notification, and the changed profile of the pump is dropped.
  await storeTemplate([[ask('plain', 'input'), { ...told, ...roles('office') }]]);
  await createPost((await openForm({ formSubmissionID })).submission, true);
  const quiet = { value: 'Leaks', shouldSendWorkOrder: false, shouldSendNotification: false };
  expect(await sentAnswers()).toMatchObject({
    gone: { ...quiet, isVisible: false },
    plain: { ...quiet, isVisible: true },
    told: { shouldSendWorkOrder: true, employeeRoles: ['office'] },
    machine: { value: 'pump', isVisible: false, formItemRelatedEntityValues: null },
  });
});
