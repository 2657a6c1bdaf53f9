/** The kinds of questions in a form: the `type` of a template's component, the `componentType` of an answer. */
export const FormComponentType = {
  DROPDOWN: 'dropdown',
  /** One line; the component's `inputType` says what of. */
  INPUT: 'input',
  /** These two are input types. */
  DATE: 'date',
  TIME: 'time',
  RADIO_BUTTON: 'radio_button',
  INFORMATION: 'information',
  CHECKBOX: 'checkbox',
  TEXTAREA: 'textarea',
  SELECT_BUTTON: 'select_button',
  SIGNATURE: 'signature',
  PHOTO: 'photo',
} as const;

/** What a question does with the answer that it fetches from another form. */
export const FormComponentQuestionSourceInfoTargetAction = {
  /** Takes it as its own answer. */
  UPDATE: 'update',
  /** Shows it beside the question. */
  DISPLAY: 'display',
  /** Only needs it to be there. */
  VALIDATE: 'validate',
} as const;

/** An unchecked box is an answer; only empty text is none. */
export function isAnswered(value: unknown, type: string | null | undefined): boolean {
  switch (type) {
    case FormComponentType.SELECT_BUTTON:
      return (typeof value === 'string' || Array.isArray(value)) && value.length > 0;
    case FormComponentType.INFORMATION:
    case FormComponentType.PHOTO:
      return true;
    default:
      return value !== '';
  }
}
