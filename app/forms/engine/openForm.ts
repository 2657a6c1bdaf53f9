import { TrackEvent } from '@/app/constants/events';
import { store } from '@/app/store/store';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import type { FormTemplateRow } from '@/KorvaneLib/Database/tables/forms/FormTemplateTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { trackEvent } from '@/platform/analytics';
import type { LiveSubmission } from './answers';
import { contentOf } from './contentOf';
import { createSubmission, isDraft, type FormLinks } from './createSubmission';
import { hydrateFormItems } from './hydrateFormItems';
import { initializeFormData, type FormContext } from './initializeFormData';
import { LiveForm } from './LiveForm';
import { fetchSignatures } from './signature';
import { withRenewedProfile, withToldProfile } from './reviewedProfile';
import { isPaginated, readSections, readSettings, type FormSection, type FormSettings } from './template';

export interface OpenedForm {
  template: FormTemplateRow;
  settings: FormSettings;
  form: LiveForm;
}

/** Why a form can't be shown: the device lacks its template or its row, or neither it nor the server gives its answers. */
export type Obstacle = 'noAccess' | 'noAnswers';

/**
 * A download may bring a form without its answers: then they are fetched. No download keeps that copy up to date, so
 * it serves only while the server gives none: a save would send its old answers over newer ones.
 */
async function loadFormItems(formID: string): Promise<FormItemRow[]> {
  const { FormItem } = tables;
  const stored = await FormItem.getFormItems(formID);
  if (stored.some(({ expirationDate }) => !expirationDate)) return stored;
  const fetched = await Korvane.getOnlineData(null, 'formItems', { formID });
  await FormItem.saveEntitiesLocally(fetched?.formItems ?? [], true);
  return FormItem.getFormItems(formID);
}

/** Null without any answer: the form would be shown blank, and saved blank over what the server has. */
async function withAnswers(
  submission: FormSubmissionRow,
  sections: readonly FormSection[],
  given?: readonly FormItemRow[] | null,
): Promise<LiveSubmission | null> {
  const formSubmissionID = tables.FormSubmission.getEntityID(submission);
  // Stored too, so that a save sends those whose question has left the template.
  if (given?.length) await tables.FormItem.saveEntitiesLocally(given, true);
  const rows = given?.length ? given : await loadFormItems(formSubmissionID);
  if (rows.length === 0 && sections.length > 0) return null;
  const isSubmitted = isSet(submission.isSubmitted);
  const isSent = isSubmitted && !(await tables.POST.getEntity(formSubmissionID));
  const reviewed = await Promise.all(
    rows.map((row) => (isSubmitted ? withToldProfile(row, isSent) : withRenewedProfile(row))),
  );
  const formItems = await hydrateFormItems(
    reviewed,
    sections,
    formSubmissionID,
    submission.formTemplateID ?? '',
    isSubmitted,
  );
  return { ...submission, formSubmissionID, formItems };
}

export interface FormToFill extends FormLinks, FormContext {
  /** The template. */
  formId: string;
  /** A draft to go on with; without it the form is new. */
  formSubmissionID?: string | null;
  title?: string | null;
}

async function openDraft(
  formSubmissionID: string,
  { formTemplateID, version }: FormTemplateRow,
  sections: readonly FormSection[],
): Promise<LiveSubmission | Obstacle> {
  const stored = await tables.FormSubmission.getEntity(formSubmissionID);
  if (!stored) return 'noAccess';
  const draft = await withAnswers(stored, sections);
  if (!draft) return 'noAnswers';
  trackEvent(TrackEvent.FORM_DRAFT_OPENED, { formTemplateID, formSubmissionID });
  const userID = store.getState().currentUser.userID ?? null;
  return {
    ...draft,
    createdByUserID: draft.createdByUserID || userID,
    updatedByUserID: userID,
    formTemplateVersion: version,
  };
}

/** A new form or a draft, on its first page and with the answers that its context gives. */
export async function openFormToFill(wanted: FormToFill): Promise<OpenedForm | Obstacle> {
  const template = await tables.FormTemplate.getEntity(wanted.formId);
  const formSections = template && readSections(template);
  if (!template || !formSections) return 'noAccess';
  const settings = readSettings(template);
  const submission = isDraft(wanted.formSubmissionID)
    ? await openDraft(wanted.formSubmissionID, template, formSections)
    : await createSubmission({
        ...wanted,
        title: wanted.title || template.name,
        formSections,
        version: template.version,
      });
  if (typeof submission === 'string') return submission;

  const form = new LiveForm(submission, formSections, store.getState().currentUser, {
    isStored: isDraft(wanted.formSubmissionID),
  });
  await form.beginEditing();
  form.show(isPaginated(settings) ? formSections.slice(0, 1) : formSections);
  await initializeFormData(form, wanted);
  fetchSignatures(form);
  return { template, settings, form };
}

export interface FormToView {
  formTemplateID: string;
  formSubmissionID: string;
  /** What the caller has fetched from the server counts before what is stored. */
  onlineFormSubmission?: FormSubmissionRow | null;
  onlineFormItems?: readonly FormItemRow[] | null;
}

/** A submitted form, whole and not editable yet. */
export async function openSubmission(wanted: FormToView): Promise<OpenedForm | Obstacle> {
  const { formTemplateID, formSubmissionID } = wanted;
  const template = await tables.FormTemplate.getEntity(formTemplateID);
  const row = wanted.onlineFormSubmission ?? (await tables.FormSubmission.getEntity(formSubmissionID));
  trackEvent(TrackEvent.FORM_SUBMISSION_OPENED, { formSubmissionID, formTemplateID });
  const sections = template && readSections(template);
  if (!template || !sections || !row) return 'noAccess';
  const submission = await withAnswers(row, sections, wanted.onlineFormItems);
  if (!submission) return 'noAnswers';

  const form = new LiveForm(submission, sections, store.getState().currentUser, {
    isStored: true,
    readOnly: true,
  });
  form.judge();
  form.show(sections);
  fetchSignatures(form);
  return { template, settings: readSettings(template), form };
}

const hasSameAnswers = ({ answers }: LiveForm, { answers: others }: LiveForm): boolean =>
  Object.keys({ ...answers, ...others }).every((id) => {
    const [answer, other] = [answers[id], others[id]];
    return answer && other && contentOf(answer) === contentOf(other);
  });

/** The stored answers that downloads keep up to date: none of a copy that was fetched for a while. */
async function followedAnswers(formSubmissionID: string): Promise<Set<string | undefined>> {
  const rows = await tables.FormItem.getFormItems(formSubmissionID);
  const isFollowed = rows.some(({ expirationDate }) => !expirationDate);
  return new Set(isFollowed ? rows.map(({ formItemID }) => formItemID?.toLowerCase()) : []);
}

/** The submitted form to be edited: the one that is read, unless a download has corrected it meanwhile. */
export async function asStoredNow(read: OpenedForm, wanted: FormToView): Promise<OpenedForm> {
  const { formTemplateID, formSubmissionID } = wanted;
  if ((await followedAnswers(formSubmissionID)).size === 0) return read;
  const stored = await openSubmission({ formTemplateID, formSubmissionID });
  return typeof stored === 'object' && !hasSameAnswers(stored.form, read.form) ? stored : read;
}

/** Shows in an open form what others have answered meanwhile: a save sends all of it, and would undo that. */
export async function takeOthersAnswers(form: LiveForm): Promise<void> {
  const { formSubmissionID } = form.submission;
  const followed = form.isStored && (await followedAnswers(formSubmissionID));
  if (!followed || followed.size === 0) return;
  const row = await tables.FormSubmission.getEntity(formSubmissionID);
  const stored = row && (await withAnswers(row, form.allSections));
  // A question that nobody has answered there yet has an answer that is made anew each time.
  const answers = Object.values(stored?.formItems ?? {}).filter(({ formItemID }) =>
    followed.has(formItemID?.toLowerCase()),
  );
  if (!form.takeOthers(answers)) return;
  // The records behind their picks, and the rules that look at them.
  await form.beginEditing();
  fetchSignatures(form);
}
