/*
 * Keeps one form submission at a time. Creating or updating swaps in a whole form, while an update
 * of items merges single answers into the form that is there.
 */
import type { Row } from './Row';

export const CREATE_FORM_SUBMISSION = 'create_korvane_form_submission';
export const UPDATE_FORM_SUBMISSION_ITEMS = 'update_korvane_form_submission_items';
export const UPDATE_FORM_SUBMISSION = 'update_korvane_form_submission';

/** The form submission that is being filled in or viewed, with its answers by `componentID`. */
export type OpenForm = Row & { formItems?: Record<string, Row> };

export type FormAction =
  | { type: typeof CREATE_FORM_SUBMISSION; payload: { initialForm: OpenForm } }
  | { type: typeof UPDATE_FORM_SUBMISSION_ITEMS; payload: { formItems: readonly Row[] } }
  | { type: typeof UPDATE_FORM_SUBMISSION; payload: { form: OpenForm } };

/** @spare */
export function createFormSubmission(initialForm: OpenForm): FormAction {
  return { type: CREATE_FORM_SUBMISSION, payload: { initialForm } };
}

/** @spare */
export function updateFormSubmissionItems(formItems: readonly Row[]): FormAction {
  return { type: UPDATE_FORM_SUBMISSION_ITEMS, payload: { formItems } };
}

export function updateFormSubmission(form: OpenForm): FormAction {
  return { type: UPDATE_FORM_SUBMISSION, payload: { form } };
}

export function form(state: OpenForm = {}, action: FormAction): OpenForm {
  switch (action.type) {
    case CREATE_FORM_SUBMISSION:
      return action.payload.initialForm;
    case UPDATE_FORM_SUBMISSION_ITEMS: {
      // Copied, so that the former state stays untouched; a form without answers starts from `{}`.
      // With answers for a and b, sending b and c keeps a, replaces b and adds c. Of two items for
      // one component the later holds.
      const formItems = { ...state.formItems };
      for (const item of action.payload.formItems) formItems[item.componentID] = item;
      return { ...state, formItems };
    }
    case UPDATE_FORM_SUBMISSION:
      // The copy is a new object even when the same form is sent again, so a comparison by
      // reference sees a change. Answers that the new form lacks are gone.
      return { ...action.payload.form };
    default:
      return state;
  }
}
