import { showAutoDismissAlert } from '@/app/constants/alerts';
import { FormComponentType } from '@/app/constants/formQuestions';
import { validateFormItemValue } from '@/app/constants/validateFormItemValue';
import { validateAssetFields } from '@/app/create/assetProfile/validateAssetFields';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { codesOf, textOf, type Answer, type AnswerValue, type LiveSubmission } from './answers';
import type { LiveForm, QuestionState } from './LiveForm';
import { reviewedProfileOf } from './reviewedProfile';
import {
  AddlSrcPropertyInfo,
  componentsOf,
  DropDownSource,
  InputFormComponentType,
  isPaginated,
  matchesPattern,
  type FormComponent,
  type FormSettings,
} from './template';

export const valuesMatch = (values: readonly unknown[]): boolean =>
  values.every((value) => value === values[0]);

export function formItemFilledOut({
  componentType,
  value,
}: Pick<Answer, 'componentType' | 'value'>): boolean {
  switch (componentType) {
    case FormComponentType.PHOTO:
    case FormComponentType.INFORMATION:
      return true;
    case FormComponentType.CHECKBOX:
      return Boolean(value) && value !== 'false';
    default:
      return Array.isArray(value) ? value.length > 0 : (value ?? '') !== '';
  }
}

/** The dropdown of assets from one of whose fields a question takes its answer. */
export const assetSourceOf = (component: FormComponent): string | undefined =>
  component.association?.valueType === DropDownSource.ASSETS && component[AddlSrcPropertyInfo]
    ? component.association.componentID
    : undefined;

/** Whether what was typed or scanned is not what its question asks for. */
export function isInputInvalid(component: FormComponent, value: AnswerValue | undefined): boolean {
  if (component.type !== FormComponentType.INPUT) return false;
  const text = textOf(value);
  switch (component.inputType) {
    case InputFormComponentType.SCANNABLE_TAG:
      return text !== '' && !matchesPattern(component, text);
    case InputFormComponentType.CONTINUOUS_SCAN: {
      const codes = codesOf(value);
      return (
        codes.length < Number(component.minimumScans) ||
        (Boolean(component.valuesMustMatch) && !valuesMatch(codes))
      );
    }
    default:
      return text !== '' && !validateFormItemValue(text, component.inputType);
  }
}

/** Whether a form can be submitted with a question as it is. */
export function formItemValid(state: QuestionState): boolean {
  const { answer, visible, required, lacksFile, lacksTask, needsReview } = state;
  if (!visible) return true;
  if (required || lacksFile || lacksTask) return false;
  if (!needsReview) return true;
  // On a page that nobody has opened there is no profile yet: failing leads the person there.
  const profile = reviewedProfileOf(answer);
  return isSameID(profile?.assetID, textOf(answer.value)) && validateAssetFields(profile!);
}

export type Validation =
  | { valid: true }
  | {
      valid: false;
      failing: readonly string[];
      /** Of a form in pages, which keeps that a submit was refused. */
      formCopy?: LiveSubmission;
    };

/**
 * Whether a form can be submitted: all that is shown of it, on whichever page. Null when that couldn't be found out,
 * which the person has been told.
 */
export function validateForm(form: LiveForm, settings: FormSettings | null | undefined): Validation | null {
  const { submission, allSections } = form;
  try {
    const refused = componentsOf(allSections).filter((component) => {
      const state = form.stateOf(component);
      return state && !formItemValid(state);
    });
    const failing = [...new Set(refused.map(({ componentID }) => componentID))];
    if (failing.length === 0) return { valid: true };
    return {
      valid: false,
      failing,
      ...(isPaginated(settings) && { formCopy: { ...submission, failed: true } }),
    };
  } catch (failure) {
    showAutoDismissAlert(translator('utils.alerts.title.unknownvalidationerror'), String(failure));
    return null;
  }
}
