import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionRow } from './FormSubmissionTable';

/** What the list of recent forms hands out for the picked one. */
export interface PickedForm {
  formSubmission: Pick<FormSubmissionRow, 'formSubmissionID'>;
}

type Link = Partial<Pick<FormSubmissionRow, 'assignmentID' | 'jobID'>>;

/** Only the link is written: the form may have been changed since the list was read. */
async function link({ formSubmission }: PickedForm, to: Link): Promise<void> {
  await tables.FormSubmission.changeEntity(formSubmission.formSubmissionID!, to);
  Object.assign(formSubmission, to);
}

export const updateFormSubmissionForAssignment = (form: PickedForm, assignmentID: string): Promise<void> =>
  link(form, { assignmentID });

export const updateFormSubmissionForJob = (form: PickedForm, jobID: string): Promise<void> =>
  link(form, { jobID });
