import type { Answer } from '@/app/forms/engine/answers';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import type { FormComponent } from '@/app/forms/engine/template';

/** What every kind of question is drawn from. */
export interface QuestionProps {
  /** Takes the answer: `form.updateItem(component, change)`. */
  form: LiveForm;
  component: FormComponent;
  label: string;
  formItem: Answer;
  /** The question needs attention. */
  required: boolean;
  readOnly: boolean;
  /** It failed the last check. */
  validationError: boolean;
}
