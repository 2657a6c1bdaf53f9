/*
 * Follows forms through opening, answering, saving, reopening and submitting, against the test
 * database and a mocked server. Most tests store a template, open a form on it and change answers
 * through `updateItem`. They then reopen the form as a draft or hand its submission to
 * `createPost`, and compare the answers, the stored rows and the queue for the server. What
 * depends on another answer is read after `settled`. The mocks are restored after each test, so
 * each sets up the server replies it needs.
 */
import { waitFor } from '@testing-library/react-native';

import { Refusal } from '@/app/constants/refusal';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { tables } from '@/KorvaneLib/Database/registry';
import { FormSubmissionTable } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import type { ServerFile } from '@/KorvaneLib/server/KorvaneAPI';
import {
  always,
  ask,
  choices,
  fieldOfMachine,
  machine,
  openForm,
  openToCorrect,
  queued,
  reopened,
  sentAnswers,
  storeTemplate,
  valuesOf,
  when,
} from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { createPost, deleteDraft } from './createPost';
import { asStoredNow, openSubmission, type OpenedForm } from './openForm';
import { componentsOf, optionsOf } from './template';

const { Asset, FormItem, FormSubmission } = tables;
/**
 * The two assets differ in each field, so a value read from the wrong one shows.
 */
const pump = { assetID: 'pump', unitID: 'P-1', description: 'Pump', serialNumber: 'S1', mileage: '100' };
const fan = { assetID: 'fan', unitID: 'F-1', description: 'Fan', serialNumber: 'S2', mileage: '200' };
withDatabase();
beforeEach(() => Asset.saveData([pump, fan]));
afterEach(() => jest.restoreAllMocks());

test('an answer sets the flags of the questions that depend on it, and tells no others', async () => {
  const leaks = when('leak', 'specific', { value: 'Yes' });
  const roles = [{ employeeRoleID: 'lead' }];
  const where = ask('where', 'textarea', {
    visible: leaks,
    required: always,
    workOrder: leaks,
    notification: leaks,
  });
  await storeTemplate([
    [ask('leak', 'dropdown'), { ...where, selectedEmployeeRoles: roles }, ask('rest', 'input')],
  ]);
  const form = await openForm();
  expect(form.answers.where).toMatchObject({ isVisible: false, shouldSendWorkOrder: false });

  const told: string[] = [];
  // Watches each question, so that a needless call for `rest` would show up in `told`.
  for (const one of componentsOf(form.sections)) form.watch(one, () => told.push(one.componentID));
  form.updateItem({ componentID: 'leak' }, { value: 'Yes' });
  await form.settled();
  // `where` is told once although several of its flags change together, and `rest`, which depends
  // on nothing, isn't told at all.
  expect(told).toEqual(['leak', 'where']);
  expect(form.answers.where).toMatchObject({
    isVisible: true,
    isRequired: true,
    shouldSendWorkOrder: true,
    shouldSendNotification: true,
    employeeRoles: ['lead'],
  });
});

test('a draft keeps what was corrected, until another asset is picked or none', async () => {
  await storeTemplate([[machine, fieldOfMachine('Mileage'), fieldOfMachine('Colour')]]);
  const first = await openForm({ asset: pump });
  // The asset has no 'Colour', so that question has no value and stays hidden.
  expect(valuesOf(first)).toEqual({ machine: 'pump', Mileage: '100', Colour: null });
  expect([first.answers.Mileage?.isVisible, first.answers.Colour?.isVisible]).toEqual([true, false]);
  first.updateItem({ componentID: 'Mileage' }, { value: '123' });

  // Reopened with the same asset, which must not put its 100 back over the corrected 123.
  const form = await reopened(first, { asset: pump });
  expect(form.answers.Mileage).toMatchObject({ value: '123', isVisible: true });
  form.updateItem(machine, { value: 'fan', entity: fan, type: Asset });
  await form.settled();
  // The correction belonged to the pump. With another asset picked, the mileage comes from the
  // fan.
  expect(form.answers.Mileage?.value).toBe('200');
  form.updateItem(machine, { value: '' });
  await form.settled();
  expect(form.answers.Mileage).toMatchObject({ value: null, isVisible: false });
});

test('of its class, its place and its client an asset gives the id', async () => {
  const captions = ['Asset Class', 'Location', 'Client', 'Region'];
  await storeTemplate([[machine, ...captions.map((caption) => fieldOfMachine(caption))]]);
  // The region has an id on the asset as well, yet its question stays null: just the class, the
  // place and the client are answered with an id.
  const ids = { assetClassID: 'heavy', locationID: 'yard', clientID: 'acme', regionID: 'north' };
  await Asset.saveData([{ ...pump, ...ids }]);
  const form = await openForm({ asset: pump });
  expect(valuesOf(form)).toMatchObject({
    'Asset Class': 'heavy',
    Location: 'yard',
    Client: 'acme',
    Region: null,
  });
});

test('a draft finds the assets of its later pages', async () => {
  await storeTemplate([[ask('note', 'input')], [machine, fieldOfMachine('Serial Number')]], {
    paginateSections: true,
  });
  const first = await openForm();
  // The machine is asked for on the second page, so that page has to be shown before it is
  // answered.
  first.show(first.allSections.slice(1));
  first.updateItem(machine, { value: 'pump', entity: pump, type: Asset });
  const form = await reopened(first);
  form.show(form.allSections.slice(1));
  // Nothing is awaited between showing the page and this line. The asset therefore has to be
  // looked up while the draft opens, not when its page comes up.
  expect(form.answers['Serial Number']).toMatchObject({ value: 'S1', isVisible: true });
});

test('answers come back as they were saved, with the files of others', async () => {
  // The comma and the brackets are part of the option texts. Stored and read again, 'Yes, later'
  // must not fall apart into two choices.
  const buttons = ask('buttons', 'select_button', { options: choices('Yes, later', 'N/A [see note]') });
  // Numbers as option values, against the declared type, hence the cast. The answer comes back as
  // the text '2', as checked below.
  const score = ask('score', 'select_button', { options: [{ value: 1 }, { value: 2 }] as never });
  await storeTemplate([
    [buttons, score, ask('box', 'checkbox'), ask('sign', 'signature'), ask('photo', 'input')],
  ]);
  const first = await openForm();
  first.updateItem(score, { value: [optionsOf(score)[1]!.value] });
  // Chosen in the reverse order of the options, and the order has to survive the draft too.
  first.updateItem(buttons, { value: ['N/A [see note]', 'Yes, later'] });
  first.updateItem({ componentID: 'box' }, { value: true });
  first.updateItem({ componentID: 'sign' }, { value: 'c2lnbg==', signatureFileUri: '' });
  // Sets a file by its id alone, as one that was not attached here.
  first.updateForm([{ componentID: 'photo', fileIDs: ['theirs'] }]);

  const form = await reopened(first);
  expect(valuesOf(form)).toEqual(valuesOf(first));
  expect(form.answers.score?.value).toEqual(['2']);
  const attachments = [...form.answers.photo!.attachments!, { fileID: 'mine' }];
  form.updateItem({ componentID: 'photo' }, { attachments, hasAttachment: true });
  await createPost(form.submission, true);

  // The two files are the picture of the signature and 'mine'. 'theirs' is named in the answer but
  // not uploaded again.
  expect((await queued()).map(({ entityType }) => entityType)).toEqual(['File', 'File', 'FormSubmission']);
  expect(Object.values(await sentAnswers())).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ componentID: 'photo', fileIDs: ['theirs', 'mine'] }),
      expect.objectContaining({ componentID: 'sign', value: 'signed', fileIDs: form.answers.sign!.fileIDs }),
      expect.objectContaining({ componentID: 'box', value: 'true' }),
    ]),
  );
});

test('a failed submit leaves nothing behind, and the next sends everything once', async () => {
  await storeTemplate([[ask('sign', 'signature'), ask('photo', 'input')]]);
  const form = await openForm();
  form.updateItem({ componentID: 'sign' }, { value: 'c2lnbg==' });
  form.updateItem({ componentID: 'photo' }, { attachments: [{ fileID: 'mine' }], hasAttachment: true });
  // Lets the submit fail once, when the body for the server is made. The retry further down runs
  // the real method.
  jest.spyOn(FormSubmissionTable.prototype, 'getPostBody').mockRejectedValueOnce(new Error('Disk full'));
  await expect(createPost(form.submission, true)).rejects.toThrow('Disk full');
  // Files queued before the failure must not stay in the queue, or the next submit would send them
  // twice.
  expect(await queued()).toEqual([]);

  const { formSubmissionID } = await createPost(form.submission, true);
  expect((await queued()).map(({ entityType }) => entityType)).toEqual(['File', 'File', 'FormSubmission']);
  // One row for each of the two questions, so the failed attempt has left no second set of
  // answers.
  expect(await FormItem.getFormItems(formSubmissionID)).toHaveLength(2);
});

test('a copy from before a submit is neither saved as a draft nor deleted, but submitted where forms may be edited', async () => {
  await storeTemplate([[ask('note', 'input')]]);
  const form = await reopened(await openForm());
  const { formSubmissionID } = form.submission;
  const firstSubmittedOn = '2020-01-02T03:04:05.000Z';
  // Changes the stored row behind the open form, whose own copy still says that it is a draft.
  await FormSubmission.changeEntity(formSubmissionID, { isSubmitted: true, firstSubmittedOn });
  form.updateItem({ componentID: 'note' }, { value: 'late' });

  // Both calls have to go by the stored row. Going by the copy, they would turn a submitted form
  // back into a draft or delete it.
  await expect(createPost(form.submission, false)).rejects.toThrow(Refusal);
  await expect(deleteDraft(form.submission)).rejects.toThrow(Refusal);
  expect((await FormSubmission.getEntity(formSubmissionID))?.isSubmitted).toBeTruthy();
  // The refusal comes before anything is written: 'late' is not among the stored answers.
  expect(await FormItem.getFormItems(formSubmissionID)).toMatchObject([{ value: '' }]);

  // The time of the first submit comes from the stored row, since the copy in hand doesn't know
  // it.
  expect(await createPost(form.submission, true)).toMatchObject({ firstSubmittedOn });
  expect(await FormItem.getFormItems(formSubmissionID)).toMatchObject([{ value: 'late' }]);

  // The same submit that has just gone through is refused once the template forbids editing.
  const formSettings = JSON.stringify({ disableEdit: true });
  await tables.FormTemplate.saveEntityLocally({ formTemplateID: 'check', formSettings });
  await expect(createPost(form.submission, true)).rejects.toThrow(Refusal);
});

test('only deleting deletes a draft, and takes its answers along', async () => {
  await storeTemplate([[ask('note', 'input')]]);
  const form = await openForm();
  // The flag in the submission passed in is ignored: saving a draft never deletes it, and
  // `deleteDraft` is the way to do so.
  const { formSubmissionID } = await createPost({ ...form.submission, deleted: true }, false);
  expect((await FormSubmission.getEntity(formSubmissionID))?.deleted).toBeFalsy();
  await deleteDraft(form.submission);
  expect((await FormSubmission.getEntity(formSubmissionID))?.deleted).toBeTruthy();
  expect(await FormItem.getFormItems(formSubmissionID)).toEqual([]);
});

test("another device's form opens only with its answers, the newest to be had, and sends them all again", async () => {
  await storeTemplate([[ask('note', 'input')]]);
  const ids = { formSubmissionID: 'theirs', formTemplateID: 'check' };
  // Stores the form without its answers, as it may arrive from another device.
  await FormSubmission.saveData([ids]);
  const formItems = ['note', 'dropped'].map((name) => ({
    ...ids,
    formItemID: name,
    componentID: name.toUpperCase(),
    value: name,
  }));
  const server = jest.spyOn(Korvane, 'getOnlineData').mockResolvedValue(null);
  // With no answers stored and none from the server, the form must not open empty. A submit could
  // then replace the real answers with blanks.
  expect(await openSubmission(ids)).toBe('noAnswers');
  server.mockResolvedValueOnce({ formItems: formItems.map((answer) => ({ ...answer, value: 'old' })) });
  await openForm(ids);
  // The server gives nothing this time, so 'old' comes from what the opening before has stored.
  expect(valuesOf(await openForm(ids))).toEqual({ note: 'old' });

  server.mockResolvedValueOnce({ formItems });
  const form = await openForm(ids);
  // The server's newer answer wins over the stored 'old'. The answer without a question isn't
  // shown, but it is kept and sent along below.
  expect(valuesOf(form)).toEqual({ note: 'note' });
  await createPost(form.submission, true);
  expect(Object.values(await sentAnswers())).toMatchObject([
    { value: 'dropped', expirationDate: null },
    { value: 'note', expirationDate: null },
  ]);
});

test('a submitted form is corrected as it is stored by then, and stays as it is read while nothing has changed', async () => {
  await storeTemplate([[ask('note', 'input')]]);
  const form = await openForm();
  form.updateItem({ componentID: 'note' }, { value: 'Low' });
  const { formSubmissionID } = await createPost(form.submission, true);
  const wanted = { formTemplateID: 'check', formSubmissionID };
  const read = (await openSubmission(wanted)) as OpenedForm;
  // `toBe` asks for the very same object: while the stored answers are unchanged, the form that
  // was read is used on and not built anew.
  expect(await asStoredNow(read, wanted)).toBe(read);

  const [answer] = await FormItem.getFormItems(formSubmissionID);
  // Changes the stored answer after the form was opened for reading, as a correction from
  // elsewhere would.
  await FormItem.saveEntityLocally({ ...answer, value: 'Refilled' });
  expect(valuesOf((await asStoredNow(read, wanted)).form)).toEqual({ note: 'Refilled' });
});

test('linked questions take what fits them, and are reset when nothing comes back', async () => {
  const linked = (name: string, type: string, targetAction: string, own = {}) => {
    const source = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
    return ask(name, type, {
      questionSourceInfo: { ...source, targetLinkComponentID: 'tag', targetAction },
      ...own,
    });
  };
  const tag = ask('tag', 'input');
  await storeTemplate([
    [
      tag,
      linked('buttons', 'select_button', 'update', { multiSelect: true, options: choices('A', 'B') }),
      linked('radio', 'radio_button', 'update', { options: choices('A'), value: 'A' }),
      linked('asset', 'dropdown', 'update', { valueType: 'Assets' }),
      linked('lost', 'input', 'update', { value: 'default' }),
      linked('known', 'information', 'validate'),
    ],
  ]);
  // There is no entry for `lost` and `known`. The first is reset for that, and the second, which
  // only validates, raises `missingValidationResult`.
  const componentResults = [
    { componentID: 'buttons', sourceAnswer: 'B, A' },
    { componentID: 'radio', sourceAnswer: 'C' },
    { componentID: 'asset', sourceAnswer: 'P-1', sourceAnswerID: 'pump' },
  ];
  jest
    .spyOn(Korvane, 'getFormLinkedData')
    .mockResolvedValue({ responseCode: 1, message: null, componentResults });
  const form = await openForm();
  // Typed before the lookup, so the reset to the template's 'default' may replace it.
  form.updateItem({ componentID: 'lost' }, { value: 'old' });

  // Looking up changes no answer yet. The changes are handed over with the new value of `tag`, so
  // that both take effect in one update.
  const data = await form.getLinkedComponentData(tag, 'T1');
  expect(data?.linkedComponentResult.missingValidationResult).toBe(true);
  form.updateItem(tag, { value: 'T1' }, data?.formItemChanges);
  await form.settled();
  expect(form.answers).toMatchObject({
    buttons: { value: ['B', 'A'] },
    radio: { value: 'A', formQuestionLinkedResult: { error: true } },
    asset: { value: 'pump', display: 'P-1', entity: pump },
    lost: { value: 'default', formQuestionLinkedResult: { error: true } },
  });
});

test('a lookup leaves alone what was answered since, and all of it when it fails', async () => {
  const link = { formTemplateID: 'other', sourceLinkComponentID: 'a', sourceComponentID: 'b' };
  const questionSourceInfo = { ...link, targetLinkComponentID: 'tag', targetAction: 'update' };
  const [tag, seal, note] = [
    ask('tag', 'input'),
    ask('seal', 'input', { questionSourceInfo, file: always }),
    ask('note', 'input', { questionSourceInfo }),
  ] as const;
  await storeTemplate([[tag, seal, note]]);
  const form = await openForm();
  // Answered before either lookup, so a successful one may replace the value. The file is the
  // person's own and has to stay in any case.
  form.updateItem(seal, { value: 'Mine', attachments: [{ fileID: 'mine' }], hasAttachment: true });

  const server = jest.spyOn(Korvane, 'getFormLinkedData');
  server.mockResolvedValueOnce({ responseCode: -2, message: 'Offline', componentResults: [] });
  const failed = await form.getLinkedComponentData(tag, 'T1');
  form.updateItem(tag, { value: 'T1' }, failed?.formItemChanges);
  // A failed lookup gives empty changes, so not even the mark for "nothing found" is set.
  expect(form.answers.seal).toMatchObject({ value: 'Mine', attachments: [{ fileID: 'mine' }] });

  jest.spyOn(Korvane, 'getFile').mockResolvedValue(null);
  server.mockImplementationOnce(async () => {
    // Typed while the request is under way, that is after the lookup began and before its changes
    // are applied.
    form.updateItem(note, { value: 'Typed meanwhile' });
    const componentResults = [
      { componentID: 'seal', sourceAnswer: 'Theirs', attachedFiles: ['theirs'] },
      { componentID: 'note', sourceAnswer: 'Late' },
    ];
    return { responseCode: 1, message: null, componentResults };
  });
  const late = await form.getLinkedComponentData(tag, 'T2');
  form.updateItem(tag, { value: 'T2' }, late?.formItemChanges);
  expect(form.answers).toMatchObject({
    seal: { value: 'Theirs', attachments: [{ fileID: 'mine' }, { fileID: 'theirs' }] },
    note: { value: 'Typed meanwhile' },
  });
});

test('a draft takes from its context what is unanswered, and what is locked', async () => {
  await storeTemplate([[ask('note', 'input')], [machine, fieldOfMachine('Mileage')]], {
    paginateSections: true,
  });
  const first = await openForm({ asset: pump });
  expect(valuesOf(first)).toMatchObject({ machine: 'pump', Mileage: '100' });
  first.updateItem(machine, { value: 'fan', entity: fan, type: Asset });
  // The context names the pump again, but the machine is already answered, so the fan stays and
  // its mileage with it.
  const form = await reopened(first, { asset: pump });
  expect(valuesOf(form)).toMatchObject({ machine: 'fan', Mileage: '200' });
  // A locked value can't be changed by the person, so it goes over the answer in the draft, and
  // the mileage follows.
  const items = [{ source: 'Assets', value: 'pump', disableDropdown: true }];
  expect(valuesOf(await reopened(form, { formInitData: { items } }))).toMatchObject({
    machine: 'pump',
    Mileage: '100',
  });
  // An emptied answer counts as unanswered, and the context may fill it again.
  form.updateItem(machine, { value: '' });
  expect(valuesOf(await reopened(form, { asset: pump }))).toMatchObject({ machine: 'pump', Mileage: '100' });
});

test('a signature and its photo go together, and are told apart again', async () => {
  const sign = ask('sign', 'signature', { file: { ...always, isRequired: true } });
  await storeTemplate([[sign]]);
  const first = await openForm();
  first.updateItem(sign, { attachments: [{ fileID: 'photo' }], hasAttachment: true });
  const unsigned = await reopened(first);
  // The only file of the answer is the photo. On reopening it must not be taken for the picture of
  // a signature that was never given.
  expect(unsigned.answers.sign).toMatchObject({ value: '', attachments: [{ fileID: 'photo' }] });
  unsigned.updateItem(sign, { value: 'b25l', signatureFileUri: '' });
  const form = await reopened(unsigned);
  expect(form.answers.sign).toMatchObject({ value: 'b25l', attachments: [{ fileID: 'photo' }] });
  // The picture of the signature stands first among the files, ahead of the photo.
  const [picture] = form.answers.sign!.fileIDs;
  form.updateItem(sign, { value: 'dHdv', signatureFileUri: '' });
  await createPost(form.submission, true);
  const { fileIDs } = (await sentAnswers()).sign!;
  // Signing again gives a picture with a new id, which takes the first place. The old picture is
  // no longer named, and the photo stays.
  expect(fileIDs).toEqual([expect.not.stringMatching(`${picture}|photo`), 'photo']);
  // Three files for an answer that names two: the photo and one picture for each of the two
  // signatures.
  expect((await queued()).map(({ entityType }) => entityType)).toEqual([
    'File',
    'File',
    'File',
    'FormSubmission',
  ]);
});

test('a signature whose picture is far away holds up no answer', async () => {
  await storeTemplate([[ask('sign', 'signature')]]);
  const ids = { formSubmissionID: 'theirs', formTemplateID: 'check' };
  await FormSubmission.saveData([{ ...ids, isSubmitted: true }]);
  // The answer as it is stored: 'signed' in place of the drawing, and the list of files as JSON
  // text.
  const answer = {
    componentID: 'sign',
    componentType: 'signature',
    value: 'signed',
    fileIDs: '["far"]',
    isVisible: true,
  };
  await FormItem.saveData([{ ...ids, ...answer, formItemID: 'sign' }]);
  let arrive: (file: ServerFile | null) => void = () => undefined;
  // The promise is made here, not when `getFile` is called, so `arrive` is its `resolve` from this
  // line on and the test decides when the file comes.
  jest.spyOn(Korvane, 'getFile').mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  const picture = { actualPath: '', base64ImageStr: 'b25l', filePath: '/far.png', contentType: 'image/png' };
  jest.spyOn(KorvaneNative, 'saveFileWithURL').mockResolvedValue(JSON.stringify(picture));
  // Has to return while the file is still awaited. If opening waited for the picture, the test
  // would hang here.
  const form = await openToCorrect('theirs');
  expect(form.answers.sign?.value).toBe('signed');
  // The file is asked for in the background, so the call may come after the form has opened.
  await waitFor(() => expect(Korvane.getFile).toHaveBeenCalled());
  arrive({ fileID: 'far', url: 'https://files.test/far.png' } as ServerFile);
  await waitFor(() => expect(form.answers.sign?.value).toBe('b25l'));
  // The late picture fills in what was already answered. It must not count as a change by the
  // person.
  expect(form.isChanged).toBe(false);
});
