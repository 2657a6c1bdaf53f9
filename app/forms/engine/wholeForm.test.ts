/*
 * Stores a template for each test, opens a form from it and reads what comes of the answers. They
 * go in through updateItem or updateItems and are read back in three places: the live answers, the
 * verdict of validateForm, and what createPost sent. Where one answer has to change other
 * questions, settled is usually awaited before the next look. The templates are lists of sections,
 * each a list of questions, so a question's page follows from the inner list it stands in.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import {
  always,
  ask,
  corrected,
  fieldOfMachine,
  machine,
  openForm,
  reopened,
  sentAnswers,
  storeTemplate,
  when,
} from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { createPost } from './createPost';
import type { LiveForm } from './LiveForm';
import { validateForm } from './validateForm';

const { Asset } = tables;
/**
 * Mileage is text, as answers are. The 100 lies within the range 90 to 1000 used below, so it
 * yields 'Due'.
 */
const pump = { assetID: 'pump', unitID: 'P-1', description: 'Pump', mileage: '100' };
/**
 * Given to the template and again to validateForm, which takes the settings as an argument and
 * adds formCopy to a refusal only when they ask for pages.
 */
const inPages = { paginateSections: true };
const required = { required: always };

withDatabase();
beforeEach(() => Asset.saveData([pump]));

test('an answer shows, demands and raises what it says on pages that nobody has opened, and takes it back', async () => {
  // One question with four demands: an answer, a described task, a file and a notification, but
  // only while leak says Yes.
  const where = ask('where', 'textarea', {
    ...required,
    visible: when('leak', 'specific', { value: 'Yes' }),
    workOrder: { ...always, explicitDescription: true },
    notification: always,
    file: always,
  });
  // The second section is never shown in this test, so nothing here may depend on its having been
  // drawn.
  await storeTemplate([[ask('leak', 'dropdown')], [where]], inPages);
  const form = await openForm();
  form.updateItem({ componentID: 'leak' }, { value: 'Yes' });
  await form.settled();
  // Matched loosely, because a refusal of a form in pages also carries formCopy.
  expect(validateForm(form, inPages)).toMatchObject({ valid: false, failing: ['where'] });
  const attachments = [{ fileID: 'photo' }];
  // Value, task description and attachment arrive together, since formItemValid refuses the
  // question while one of them is lacking.
  form.updateItem(where, { value: 'Seal', taskDesc: 'Change it', attachments, hasAttachment: true });
  expect(validateForm(form, inPages)).toEqual({ valid: true });
  const raised = { isVisible: true, shouldSendWorkOrder: true, shouldSendNotification: true };
  await createPost(form.submission, true);
  expect((await sentAnswers()).where).toMatchObject({ ...raised, fileIDs: ['photo'] });

  // Hiding the question switches its flags off and sends no files, while the text 'Seal' still
  // goes out.
  form.updateItem({ componentID: 'leak' }, { value: 'No' });
  await form.settled();
  await createPost(form.submission, true);
  expect((await sentAnswers()).where).toMatchObject({
    value: 'Seal',
    isVisible: false,
    isRequired: false,
    shouldSendWorkOrder: false,
    shouldSendNotification: false,
    fileIDs: [],
  });
  // The photo is left out of what is sent, not out of the live form.
  expect(form.answers.where?.attachments).toEqual(attachments);
});

test('a machine fills the pages behind it, whose answers fill others in turn, and asks for no field that it lacks', async () => {
  const answerRanges = [{ minimumValue: 90, maximumValue: 1000, result: 'Due' }];
  // A select button holds a list, which is why 'Due' is expected as ['Due'] below.
  const service = ask('service', 'select_button', {
    autoResponses: { questionID: 'Mileage', answerRanges, defaultValue: 'Not due' },
  });
  // Its answer would change the mileage back.
  const circle = ask('circle', 'input', {
    autoResponses: { questionID: 'service', answerRanges, defaultValue: 'Seen' },
  });
  // This closes a ring: Mileage feeds service, service feeds circle, circle feeds Mileage. 'Due'
  // is in no range, so circle would get 'Seen', and that in turn would set Mileage to '0'. The
  // expected '100' shows that the ring is not followed round.
  const mileage = fieldOfMachine('Mileage', {
    autoResponses: { questionID: 'circle', answerRanges, defaultValue: '0' },
  });
  await storeTemplate([[machine], [mileage, service, circle, fieldOfMachine('Colour', required)]], inPages);
  const form = await openForm();
  form.updateItem(machine, { value: 'pump', entity: pump, type: Asset });
  await form.settled();
  expect(form.answers).toMatchObject({ Mileage: { value: '100' }, service: { value: ['Due'] } });
  // Colour is required, but the pump has no such field, so it must not hold up the submit.
  expect(validateForm(form, inPages)).toEqual({ valid: true });
});

test('a question in two sections is checked where it is shown', async () => {
  const note = ask('note', 'input');
  // Both sections use the same componentID. The hidden one passes formItemValid and the shown one
  // fails, so the ID is refused, and listed once.
  await storeTemplate([[{ ...note, visible: { condition: 'Never' } }], [{ ...note, ...required }]]);
  const form = await openForm();
  expect(form.answers.note).toMatchObject({ isVisible: true, isRequired: true });
  expect(validateForm(form, null)).toEqual({ valid: false, failing: ['note'] });
});

test('a corrected answer goes out without the text of the former one', async () => {
  const answerRanges = [{ minimumValue: 90, maximumValue: 1000, result: 'Due' }];
  const service = ask('service', 'select_button', {
    autoResponses: { questionID: 'hours', answerRanges, defaultValue: 'Not due' },
  });
  await storeTemplate([[ask('hours', 'input'), service]]);
  const form = await openForm();
  form.updateItem({ componentID: 'hours' }, { value: '95' });
  expect(form.answers.service).toMatchObject({ value: ['Due'], display: 'Due' });
  // Chosen by hand over the 'Due' that 95 hours had filled in; the display text belonging to 'Due'
  // must go with it.
  form.updateItem(service, { value: ['Not due'] });
  await createPost(form.submission, true);
  expect((await sentAnswers()).service).toMatchObject({ value: 'Not due', display: null });
});

test('a box that its template leaves empty in words is empty', async () => {
  const why = ask('why', 'input', { visible: when('box', undefined, { value: true }) });
  // The default is the word 'false', which is truthy as text. Unless it becomes a real false, the
  // box would count as ticked.
  await storeTemplate([[ask('box', 'checkbox', { value: 'false' }), why]]);
  const form = await openForm();
  expect(form.answers).toMatchObject({ box: { value: false }, why: { isVisible: false } });
});

test('an asset that left the device after the submit needs no new review, unless another is chosen', async () => {
  const reviewed = { ...machine, dropdown: { source: 'Assets', assetProfileReview: true } };
  await storeTemplate([[reviewed, ask('note', 'input')]]);
  const form = await openForm();
  form.updateItem(reviewed, { value: 'gone' });
  // No asset 'gone' is stored, so there is no reviewed profile whose assetID could match the
  // answer.
  expect(validateForm(form, null)).toEqual({ valid: false, failing: ['machine'] });
  const later = await corrected(form);
  // Answering another question must not bring the review back for the machine.
  later.updateItem({ componentID: 'note' }, { value: 'Corrected' });
  expect(validateForm(later, null)).toEqual({ valid: true });
  // This asset is stored, but it is a new choice and nobody has reviewed its profile.
  later.updateItem(reviewed, { value: 'pump' });
  expect(validateForm(later, null)).toEqual({ valid: false, failing: ['machine'] });
});

test("another customer takes out the machine that isn't theirs, with what came from it, also in a draft", async () => {
  const customer = ask('customer', 'dropdown', { valueType: 'Clients', dropdown: { source: 'Clients' } });
  const theirs = { ...machine, dropdown: { source: 'Assets', filter: { clientID: 'customer' } } };
  // The pump is saved as 'ACME' and chosen for as 'acme' below, so the match must not depend on
  // case.
  await Asset.saveData([
    { ...pump, clientID: 'ACME' },
    { ...pump, assetID: 'lift', clientID: 'other', mileage: '7' },
  ]);
  await storeTemplate([[customer, theirs, fieldOfMachine('Mileage')]]);
  const form = await openForm();
  const choose = async (live: LiveForm, clientID: string) => {
    live.updateItem(customer, { value: clientID });
    await live.settled();
    return [live.answers.machine?.value, live.answers.Mileage?.value];
  };
  await choose(form, 'acme');
  // Reads the asset afresh at each call, so the entity handed over carries the clientID stored at
  // that moment.
  const pick = async (id: string) => ({ value: id, entity: (await Asset.getEntity(id))!, type: Asset });
  form.updateItem(theirs, await pick('pump'));
  const draft = await reopened(form);
  // Taken back, it says nothing against the machine.
  for (const clientID of ['', 'acme']) expect(await choose(draft, clientID)).toEqual(['pump', '100']);
  // The machine becomes empty text, and the mileage copied from it null, in the live form and in
  // the reopened draft alike.
  for (const live of [form, draft]) expect(await choose(live, 'other')).toEqual(['', null]);

  // Both at once, as another form answers them.
  await choose(form, 'acme');
  form.updateItem(theirs, await pick('pump'));
  await form.settled();
  // Given together, customer and machine agree: lift belongs to 'other'. The change of customer
  // must not wipe the machine that came with it.
  form.updateItems([
    { componentID: 'customer', value: 'other' },
    { componentID: 'machine', ...(await pick('lift')) },
  ]);
  await form.settled();
  expect([form.answers.machine?.value, form.answers.Mileage?.value]).toEqual(['lift', '7']);
  // The office gives the machine to another customer while the draft lies there.
  await Asset.saveData([{ ...pump, assetID: 'lift', clientID: 'acme' }]);
  // The customer in the draft is still 'other' but lift now belongs to 'acme', so reopening alone
  // has to take it out.
  const later = await reopened(form);
  await later.settled();
  expect([later.answers.machine?.value, later.answers.Mileage?.value]).toEqual(['', null]);
});
