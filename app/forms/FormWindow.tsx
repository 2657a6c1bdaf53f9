import type { RecentForm } from '@/app/widgets/cells/RecentCell';
import type { FormLinks } from './engine/createSubmission';
import type { FormContext } from './engine/initializeFormData';
import { FormChangeTypes, type FormClosed } from './FormChangeTypes';
import { FormDetailsNavigator } from './FormDetailsNavigator';
import { FormSubmissionNavigator } from './FormSubmissionNavigator';

/** A row of a list of forms: a submitted one, a draft, or a template, which has no `formSubmissionID`. */
export interface InspectionEntry extends RecentForm {
  formTemplateID: string | null;
}

interface FormWindowProps extends FormLinks, FormContext {
  entry: InspectionEntry;
  onClose: FormClosed;
}

/** The window for a row of a list of forms: a submitted form is shown, anything else is filled in. */
export function FormWindow({ entry, onClose, ...context }: FormWindowProps) {
  const { formSubmissionID, isSubmitted, name } = entry;
  const formTemplateID = entry.formTemplateID ?? '';
  return formSubmissionID && isSubmitted ? (
    <FormSubmissionNavigator
      formTemplateID={formTemplateID}
      formSubmissionID={formSubmissionID}
      onFormSubmissionModalClose={(_, saved) => onClose(saved && FormChangeTypes.SUBMITTED, saved)}
    />
  ) : (
    <FormDetailsNavigator
      {...context}
      formId={formTemplateID}
      formSubmissionID={formSubmissionID}
      title={name}
      isInspection
      onFormDetailsModalClose={onClose}
    />
  );
}
