/*
 * Builds a live submission in memory for a form that is being started. The ID of the new record
 * comes first, because the answers are created under it; they are then made in parallel and keyed
 * by componentID. Record, template, links and signed-in user are merged into one object for the
 * caller.
 */
import { TrackEvent } from '@/app/constants/events';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { trackEvent } from '@/platform/analytics';
import { createFormItem, type LiveSubmission } from './answers';
import { distinctComponentsOf, type FormSection } from './template';

/** What a new form belongs to. */
export interface FormLinks {
  taskID?: string | null;
  jobID?: string | null;
  assignmentID?: string | null;
  associatedItemID?: string | null;
  certificationInstanceID?: string | null;
  formSubmissionSetting?: readonly { settingID: string; value: unknown }[] | null;
}

interface NewForm extends FormLinks {
  formId: string;
  title: string | null | undefined;
  version: number | null;
  formSections: readonly FormSection[];
}

export const isDraft = (formSubmissionID: string | null | undefined): formSubmissionID is string =>
  Boolean(formSubmissionID);

/** A new form with an answer for each question. Nothing is stored until it is saved. */
export async function createSubmission(form: NewForm): Promise<LiveSubmission> {
  const { formId: formTemplateID, formSections, formSubmissionSetting } = form;
  const record = await tables.FormSubmission.getNewRecord();
  const formSubmissionID = tables.FormSubmission.getEntityID(record);
  // The server only counts these, and the client of its interface reports a failure by itself.
  Korvane.formDraftCreated(formTemplateID, formSubmissionID).catch(() => undefined);

  // One failing answer rejects the whole call: no submission is returned and the event below isn't
  // tracked, though the server has already been told of the draft.
  const answers = await Promise.all(
    distinctComponentsOf(formSections).map((component) =>
      createFormItem(component, formSubmissionID, formTemplateID),
    ),
  );
  if (formSections.length > 0)
    trackEvent(TrackEvent.FORM_DRAFT_CREATED, { formTemplateID, formSubmissionID });
  const session = currentSession();
  // The record is spread first, so the fields named below win over its own. For the links || turns
  // an empty string into null, while ?? leaves an empty title as it is.
  return {
    ...record,
    formSubmissionID,
    formTemplateID,
    formTemplateVersion: form.version,
    name: form.title ?? null,
    createdBy: session?.userName ?? null,
    createdByUserID: session?.userID ?? null,
    updatedByUserID: session?.userID ?? null,
    taskID: form.taskID || null,
    jobID: form.jobID || null,
    assignmentID: form.assignmentID || null,
    associatedItemID: form.associatedItemID || null,
    certificationInstanceID: form.certificationInstanceID || null,
    formSubmissionSettings: formSubmissionSetting ? [...formSubmissionSetting] : null,
    formItems: Object.fromEntries(answers.map((answer) => [answer.componentID, answer])),
  };
}
