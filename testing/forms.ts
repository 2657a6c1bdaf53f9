import { createPost } from '@/app/forms/engine/createPost';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import { openFormToFill, openSubmission, type FormToFill } from '@/app/forms/engine/openForm';
import type { FormComponent, FormSettings } from '@/app/forms/engine/template';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';

export const always = { condition: 'Always' };

export const when = (questionID: string, selectedCondition: string | undefined, match: object = {}) => ({
  condition: 'When',
  questionID,
  selectedCondition,
  ...match,
});

/** A question that is known by its text. */
export const ask = (componentID: string, type: string, own: Partial<FormComponent> = {}): FormComponent => ({
  componentID,
  question: componentID,
  type,
  ...own,
});

export const choices = (...values: string[]) => values.map((value) => ({ value, display: value }));

/** Stores the template "check", with a section for each list of questions. */
export const storeTemplate = (pages: FormComponent[][], settings: FormSettings = {}) =>
  tables.FormTemplate.saveData([
    {
      formTemplateID: 'check',
      name: 'Check',
      title: 'Check',
      formSections: JSON.stringify(
        pages.map((components, page) => ({ name: `Page ${page + 1}`, components })),
      ),
      formSettings: JSON.stringify(settings),
    },
  ]);

/** Opens the template "check", or a draft of it. */
export async function openForm(wanted: Partial<FormToFill> = {}): Promise<LiveForm> {
  const opened = await openFormToFill({ formId: 'check', ...wanted });
  if (typeof opened === 'string') throw new Error(opened);
  return opened.form;
}

/** Saves a form as a draft and opens that. */
export async function reopened(form: LiveForm, wanted: Partial<FormToFill> = {}): Promise<LiveForm> {
  await form.settled();
  const { formSubmissionID } = await createPost(form.submission, false);
  return openForm({ formSubmissionID, ...wanted });
}

/** Submits a form and opens it as somebody does who corrects it. */
export async function corrected(form: LiveForm): Promise<LiveForm> {
  await form.settled();
  const { formSubmissionID } = await createPost(form.submission, true);
  return openToCorrect(formSubmissionID);
}

export async function openToCorrect(formSubmissionID: string): Promise<LiveForm> {
  const opened = await openSubmission({ formSubmissionID, formTemplateID: 'check' });
  if (typeof opened === 'string') throw new Error(opened);
  await opened.form.beginEditing();
  return opened.form;
}

export const queued = () =>
  tables.POST.db.getData2<{ entityType: string; postBody: string }>(
    'POST',
    sql`SELECT * FROM POST ORDER BY modDate`,
  );

/** The answers in the message that was queued last, by their questions. */
export async function sentAnswers(): Promise<Record<string, AnyRow>> {
  const { formItems } = JSON.parse((await queued()).at(-1)!.postBody) as { formItems: AnyRow[] };
  return Object.fromEntries(formItems.map((item) => [String(item.componentID), item]));
}

export const valuesOf = (form: LiveForm) =>
  Object.fromEntries(Object.values(form.answers).map(({ componentID, value }) => [componentID, value]));

/** A dropdown of assets, and a question that takes a field of the picked one. */
export const machine = ask('machine', 'dropdown', { valueType: 'Assets', dropdown: { source: 'Assets' } });
export const fieldOfMachine = (caption: string, own: Partial<FormComponent> = {}) =>
  ask(caption, 'input', {
    association: { componentID: 'machine', valueType: 'Assets' },
    additionalSourcePropertyInformation: caption,
    ...own,
  });
