/*
 * Plays the app ending while a form is open, and checks what becomes of the typed answers. `keep`
 * stores what `formToKeep` gives and reads the row back, and the tests hand that row to
 * `rescueForms` or leave it for `resumeEditing`. An unsubmitted form has to come out as a draft,
 * while a submitted one stays kept until someone corrects it again. Every test starts from the
 * same stored template and asset.
 */
import { openInput, readKeptInput, readLostInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import { FormSubmissionTable } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import {
  always,
  ask,
  corrected,
  machine,
  openForm,
  openToCorrect,
  queued,
  sentAnswers,
  storeTemplate,
  valuesOf,
} from '@/testing/forms';
import { withDatabase } from '@/testing/withDatabase';
import { createPost } from './createPost';
import { formToKeep, rescueForms, resumeEditing } from './keptForms';
import type { LiveForm } from './LiveForm';
import { openSubmission } from './openForm';

const pump = { assetID: 'pump', unitID: 'P-1' };
const note = ask('note', 'input', { file: always });

withDatabase();
beforeEach(async () => {
  await tables.Asset.saveData([pump]);
  await storeTemplate([[note, ask('sign', 'signature'), machine, ask('other', 'input')]]);
});

/** Leaves what is kept of an open form as the next start of the app finds it. */
const keep = async (form: LiveForm) => {
  const id = form.submission.formSubmissionID;
  await openInput(id).keep(formToKeep(form)!);
  // `readLostInput` doesn't count what was kept just now, so the row is fetched by its id instead.
  expect(await readLostInput()).toEqual([]);
  return [(await readKeptInput(id))!];
};

test('a form that was open when the app ended becomes a draft, with its photos and signatures', async () => {
  const form = await openForm({ asset: pump });
  // The asset the form was opened with is no answer of the person, so `answered` is empty and
  // there is nothing to keep.
  expect(formToKeep(form)).toBeNull();
  form.updateItem(note, { value: 'Leaks', attachments: [{ fileID: 'photo' }], hasAttachment: true });
  form.updateItem({ componentID: 'sign' }, { value: 'b25l', signatureFileUri: '' });
  const kept = await keep(form);
  expect(await queued()).toEqual([]);
  expect(await rescueForms(kept)).toEqual({ drafts: ['Check'], corrections: [] });

  const { formSubmissionID } = form.submission;
  expect(await readKeptInput(formSubmissionID)).toBeNull();
  // The photo and the picture of the signature are queued ahead of the form that refers to them.
  expect((await queued()).map(({ entityType }) => entityType)).toEqual(['File', 'File', 'FormSubmission']);
  const draft = await openForm({ formSubmissionID });
  expect(valuesOf(draft)).toEqual({ note: 'Leaks', sign: 'b25l', machine: 'pump', other: '' });
  expect(draft.answers.note?.attachments).toMatchObject([{ fileID: 'photo' }]);
});

test('a correction is no draft: it is told of once, and typed only over the answers that stood there', async () => {
  const form = await corrected(await openForm());
  const { formSubmissionID } = form.submission;
  form.updateItem(note, { value: 'Corrected' });
  form.updateItem({ componentID: 'other' }, { value: 'Older' });
  const waiting = await keep(form);
  const { drafts, corrections } = await rescueForms(waiting);
  expect([drafts, corrections]).toEqual([[], [expect.stringContaining('Check')]]);
  // The row is read again because `rescueForms` has marked it with `isTold`. With the old copy in
  // `waiting` the correction would be told of twice.
  expect(await rescueForms([(await readKeptInput(formSubmissionID))!])).toEqual({ drafts, corrections: [] });

  const colleague = await openToCorrect(formSubmissionID);
  colleague.updateItem({ componentID: 'other' }, { value: 'Newer' });
  const [kept] = await keep(form);
  await createPost(colleague.submission, true);
  // A submit clears what is kept under the form's id, as the last line of this test shows, so the
  // row is put back after the colleague's submit.
  await openInput(formSubmissionID).keep(JSON.parse(kept!.input) as object);

  const opened = await openSubmission({ formSubmissionID, formTemplateID: 'check' });
  if (typeof opened === 'string') throw new Error(opened);
  // `note` still holds what it held when the correction began, so 'Corrected' goes in. `other` has
  // become 'Newer' since, which is neither the former answer nor 'Older', so it stays and 'Older'
  // is handed back.
  expect(await resumeEditing(opened.form)).toMatchObject([{ componentID: 'other', value: 'Older' }]);
  await opened.form.beginEditing();
  expect(opened.form.isChanged).toBe(true);
  await createPost(opened.form.submission, true);
  expect(await sentAnswers()).toMatchObject({ note: { value: 'Corrected' }, other: { value: 'Newer' } });
  expect(await readKeptInput(formSubmissionID)).toBeNull();
});

test('what cannot be read is forgotten, what cannot be stored waits, and neither stops anything', async () => {
  const typed = async () => {
    const form = await openForm();
    form.updateItem(note, { value: 'Leaks' });
    return keep(form);
  };
  const [first, second] = [await typed(), await typed()];
  // Only one call fails. The broken row never gets as far as `createPost`, so the failure hits
  // `first`, and `second` still becomes a draft.
  jest.spyOn(FormSubmissionTable.prototype, 'getPostBody').mockRejectedValueOnce(new Error('Disk full'));
  const broken = { id: 'broken', input: '{"submission":' };
  expect((await rescueForms([broken, ...first, ...second])).drafts).toEqual(['Check']);
  expect(await readKeptInput(first[0]!.id)).toEqual(first[0]);
});

test('a form that is closed leaves nothing behind, also when it was about to be kept', async () => {
  const editor = openInput('form');
  await editor.keep({});
  // Not awaited, so that closing meets a write that may still be under way.
  const late = editor.keep({});
  // A renewed session looks for lost input, too.
  const lost = readLostInput();
  await editor.close();
  await late;
  expect(await readKeptInput('form')).toBeNull();
  expect(await lost).toEqual([]);
});
