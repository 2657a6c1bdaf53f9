import { TrackEvent } from '@/app/constants/events';
import { FormComponentType } from '@/app/constants/formQuestions';
import { Refusal } from '@/app/constants/refusal';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { forgetInput } from '@/KorvaneLib/Database/keptInput';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { trackEvent } from '@/platform/analytics';
import type { Answer, LiveSubmission } from './answers';
import { withAttachments } from './attachments';
import { settleFormerAnswers } from './formerAnswers';
import { saveReviewedProfile, withoutProfile, withSentProfile } from './reviewedProfile';
import { withSignature } from './signature';
import { readSettings } from './template';

/** A form as it was saved, with the person who did, for the lists of whoever opened it. */
export type SavedSubmission = Omit<FormSubmissionView, 'FormTemplate'> & { formSubmissionID: string };

/** A hidden question keeps its answer, but not what would go further than the form: its files and a reviewed asset. */
const asSubmitted = (answer: Answer, isWaiting: boolean): Promise<Answer> =>
  withSentProfile(
    {
      ...answer,
      ...(answer.hidesAttachments && { attachments: [], hasAttachment: true }),
      ...(!answer.isVisible && withoutProfile(answer)),
    },
    isWaiting,
  );

export function storedValueOf({ componentType, value }: Answer): string | null {
  if (typeof value === 'boolean') return String(value);
  if (!Array.isArray(value)) return value === null ? null : String(value);
  return componentType === FormComponentType.SELECT_BUTTON && value.length > 0
    ? value.join(',')
    : JSON.stringify(value);
}

/** The rows of the answers, and the records of their new files. Only the pictures of signatures are written here. */
async function createFormitems(
  answers: readonly Answer[],
): Promise<{ rows: FormItemRow[]; files: NewFile[] }> {
  const prepared = await Promise.all(
    answers.map((answer) => {
      if (answer.componentType === FormComponentType.SIGNATURE) return withSignature(answer);
      return answer.hasAttachment ? withAttachments(answer) : { answer, files: [] };
    }),
  );
  return {
    rows: prepared.map(({ answer }) => ({ ...answer, value: storedValueOf(answer) })),
    files: prepared.flatMap(({ files }) => files),
  };
}

async function withSavingUser(row: Omit<LiveSubmission, 'formItems'>): Promise<SavedSubmission> {
  const user = await tables.User.getEntity(currentSession()?.userID ?? null);
  return {
    ...row,
    userID: user?.userID ?? null,
    firstName: user?.firstName ?? null,
    lastName: user?.lastName ?? null,
  };
}

/**
 * Saves a draft or submits: the new files, the answers, and one message with the whole form, which takes the place of
 * an earlier one that still waits. All of it is stored or nothing, and the open form stays as it is, so that a failed
 * save can be tried again.
 */
export async function createPost(submission: LiveSubmission, isSubmitted: boolean): Promise<SavedSubmission> {
  const { formItems, ...form } = submission;
  const answers = Object.values(formItems);
  // An earlier save that hasn't left the device: this one takes its place.
  const isWaiting = Boolean(await tables.POST.getEntity(form.formSubmissionID));
  const { rows, files } = await createFormitems(
    isSubmitted ? await Promise.all(answers.map((answer) => asSubmitted(answer, isWaiting))) : answers,
  );
  const now = new Date().toISOString();
  const row = {
    ...form,
    isSubmitted,
    // Saving never deletes, whatever the row said when the form was opened.
    deleted: false,
    updatedOn: now,
    updatedByUserID: currentSession()?.userID ?? null,
    expirationDate: null,
  };
  const saved = await withSavingUser(row);

  const dates = await inTransaction(async (within) => {
    const stored = await within.FormSubmission.getEntity(row.formSubmissionID);
    const template = isSet(stored?.isSubmitted) && (await within.FormTemplate.getEntity(row.formTemplateID));
    if (template && readSettings(template).disableEdit)
      throw Refusal.of('scenes.forms.finalmeanwhile', 'global.error');
    const firstSubmittedOn = stored?.firstSubmittedOn || form.firstSubmittedOn || now;
    const submitted = isSubmitted ? { firstSubmittedOn, lastSubmittedOn: now } : {};
    await within.File.saveNewFiles(files);
    await within.FormItem.saveEntitiesLocally(rows.map((item) => ({ ...item })));
    await within.FormItem.keepFormItems(row.formSubmissionID);
    if (isSubmitted) await settleFormerAnswers(rows, stored, isWaiting, within);
    if (isSubmitted) for (const item of rows) await saveReviewedProfile(item, within);
    await forgetInput(row.formSubmissionID, within.FormSubmission.db);
    // Last: its message is made of the stored answers.
    await within.FormSubmission.saveEntity({ ...row, ...submitted }, undefined, true);
    return submitted;
  });

  const { formSubmissionID, formTemplateID, assignmentID, jobID, taskID } = row;
  trackEvent(isSubmitted ? TrackEvent.SUBMIT_FORM : TrackEvent.FORM_DRAFT_SAVED, {
    formSubmissionID,
    formTemplateID,
    assignmentID,
    jobID,
    taskID,
    isSubmitted,
    deleted: row.deleted,
  });
  return { ...saved, ...dates };
}

/** Marks a stored draft as deleted. Its answers leave the device; the server keeps what it has. */
export async function deleteDraft(submission: LiveSubmission): Promise<SavedSubmission> {
  const { formItems: _, ...form } = submission;
  const { formSubmissionID } = form;
  const changes = { deleted: true, updatedOn: new Date().toISOString() };
  const deleted = await withSavingUser({ ...form, ...changes });
  await inTransaction(async ({ FormItem, FormSubmission }) => {
    await forgetInput(formSubmissionID, FormSubmission.db);
    await FormSubmission.changeEntity(formSubmissionID, changes);
    await FormItem.deleteFormItemsByFormSubmission(formSubmissionID);
  });
  trackEvent(TrackEvent.DELETE_FORM, { formSubmissionID });
  return deleted;
}
