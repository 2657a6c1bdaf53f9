/*
 * Lays out a form's sections and picks the view for each question from two maps, one by input type
 * and one by component type. `FormSections` hands the form and the callbacks down to `Question`,
 * which reads its own state through `useQuestionState` and renders nothing while its rules hide
 * it. A visible question reports its frame through `updateReferenceList` and withdraws it when it
 * is hidden or unmounted. The list of failed questions is passed on as an object, because its
 * identity, not its content, tells one check from the next.
 */
import { useEffect, useRef, type ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FormComponentType } from '@/app/constants/formQuestions';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import {
  InputFormComponentType,
  OlderComponentType,
  type FormComponent,
  type FormSection,
} from '@/app/forms/engine/template';
import { memoView } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormAttachmentView } from './FormAttachmentView';
import { FormDateTimePickerView } from './FormDateTimePickerView';
import { FormDropdownView } from './FormDropdownView';
import { FormInputContinuousScanView } from './FormInputContinuousScanView';
import { FormInputScanBeaconVoltageView } from './FormInputScanBeaconVoltageView';
import { FormInputScannableTagView } from './FormInputScannableTagView';
import { FormInputView } from './FormInputView';
import { FormSelectButtonView } from './FormSelectButtonView';
import { FormSignatureView } from './FormSignatureView';
import { FormValidatedBaseView } from './FormValidatedBaseView';
import { FormWorkOrderView } from './FormWorkOrderView';
import {
  CheckboxQuestion,
  FormInformationView,
  FormPhotoView,
  Information,
  UnknownQuestion,
} from './plainQuestions';
import type { QuestionProps } from './QuestionProps';
import { useQuestionState } from './useQuestionState';

export interface FormSectionsProps {
  form: LiveForm;
  /** Those that the form has been told to show. */
  sections: readonly FormSection[];
  /** The questions that failed the last check. Each new list makes them flash again. */
  errorList?: readonly string[];
  readOnly?: boolean;
  /** False keeps a signature that is there already. */
  allowSignatureEdit?: boolean;
  /** Learns where a question stands, until the function that it gives is called. */
  updateReferenceList: (question: { componentId: string; reference: View }) => () => void;
}

/**
 * One type for the views in both maps. The extra prop is optional, so a view that knows only
 * `QuestionProps` fits as well.
 */
type ViewProps = QuestionProps & Pick<FormSectionsProps, 'allowSignatureEdit'>;

/**
 * Consulted only for components of type INPUT. Input types that aren't listed, such as NUMBER,
 * EMAIL or VIN, fall through to the entry for INPUT in `views`.
 */
const inputViews = new Map<FormComponent['inputType'], ComponentType<ViewProps>>([
  [InputFormComponentType.DATE, FormDateTimePickerView],
  [InputFormComponentType.TIME, FormDateTimePickerView],
  [InputFormComponentType.CONTINUOUS_SCAN, FormInputContinuousScanView],
  [InputFormComponentType.SCANNABLE_TAG, FormInputScannableTagView],
  [InputFormComponentType.BEACON, FormInputScanBeaconVoltageView],
]);

/**
 * The older names of a type need entries of their own, or forms that use them would show
 * `UnknownQuestion`.
 */
const views = new Map<FormComponent['type'], ComponentType<ViewProps>>([
  [FormComponentType.INPUT, FormInputView],
  [FormComponentType.TEXTAREA, FormInputView],
  [FormComponentType.DROPDOWN, FormDropdownView],
  [FormComponentType.RADIO_BUTTON, FormDropdownView],
  [OlderComponentType.RADIO_BUTTON, FormDropdownView],
  [FormComponentType.SELECT_BUTTON, FormSelectButtonView],
  [OlderComponentType.SELECT_BUTTON, FormSelectButtonView],
  [FormComponentType.CHECKBOX, CheckboxQuestion],
  [FormComponentType.SIGNATURE, FormSignatureView],
  [FormComponentType.INFORMATION, FormInformationView],
  [FormComponentType.PHOTO, FormPhotoView],
]);

/**
 * An INPUT of type DATE gets the date picker; an INPUT of type NUMBER isn't in the first map and
 * gets `FormInputView`; a type in neither map gets `UnknownQuestion`. The views come from maps
 * built once, so `Kind` stays the same component between renders and the view keeps its state.
 */
function getQuestion(question: ViewProps) {
  const { type, inputType } = question.component;
  const Kind =
    (type === FormComponentType.INPUT && inputViews.get(inputType)) || views.get(type) || UnknownQuestion;
  return <Kind {...question} />;
}

interface OneQuestionProps extends Pick<
  FormSectionsProps,
  'form' | 'allowSignatureEdit' | 'updateReferenceList'
> {
  component: FormComponent;
  readOnly: boolean;
  /** The list in which it stands as failed. */
  failedIn: readonly string[] | undefined;
}

/** A question with its note, its attachments and its task. */
const Question = memoView(function Question(props: OneQuestionProps) {
  // `failedIn` is undefined for a question that passed, so a new list of errors changes this prop
  // only for questions that fail now or failed before.
  const { form, component, readOnly, failedIn, allowSignatureEdit, updateReferenceList } = props;
  const { componentID: componentId, information, workOrder } = component;
  const state = useQuestionState(form, component);
  const frame = useRef<View>(null);
  const isVisible = state?.visible;
  // The frame exists only while the question is visible, so visibility has to be a dependency: the
  // effect runs again once there is a view to report. The function that `updateReferenceList`
  // returns serves as the cleanup. A callback that changed with each render would withdraw and
  // report the frame each time.
  useEffect(() => {
    const reference = frame.current;
    return isVisible && reference ? updateReferenceList({ componentId, reference }) : undefined;
  }, [isVisible, componentId, updateReferenceList]);
  // This return has to stay below the hooks, as React needs the same hooks in the same order on
  // each render.
  if (!state?.visible) return null;

  // The views get the failure as a plain boolean, while the frame below gets the list itself, so
  // that it can flash again for a new one. A missing question text becomes an empty label.
  const question: QuestionProps = {
    form,
    component,
    label: String(component.question ?? ''),
    formItem: state.answer,
    required: state.required,
    readOnly,
    validationError: failedIn !== undefined,
  };
  // `collapsable={false}` keeps Android from flattening this view away, which would leave the
  // reported reference without a native view to measure.
  return (
    <View ref={frame} collapsable={false} style={styles.question}>
      <FormValidatedBaseView
        component={component}
        formItem={state.answer}
        failedIn={failedIn}
        controls={getQuestion({ ...question, allowSignatureEdit })}
      >
        {information ? <Information {...information} /> : null}
        {state.showsAttachments ? <FormAttachmentView {...question} isLacking={state.lacksFile} /> : null}
        {state.showsWorkOrder && workOrder ? (
          <FormWorkOrderView {...question} workOrder={workOrder} isLacking={state.lacksTask} />
        ) : null}
      </FormValidatedBaseView>
    </View>
  );
});

/** The sections of a form with the questions that its rules let show. */
export const FormSections = ({ sections, errorList, readOnly = false, ...shared }: FormSectionsProps) =>
  sections.map(({ name, components }, place) => (
    <View key={place}>
      {name ? (
        <Text {...testProps(name)} role="heading" aria-level={2} style={styles.name}>
          {name}
        </Text>
      ) : null}
      {components.map((component, index) => (
        <Question
          {...shared}
          key={`${component.componentID} ${index}`}
          component={component}
          readOnly={readOnly}
          failedIn={errorList?.includes(component.componentID) ? errorList : undefined}
        />
      ))}
    </View>
  ));

/**
 * `overflow: 'hidden'` clips what is drawn inside a question to the rounded corners of its frame.
 */
const styles = StyleSheet.create({
  name: { ...globalSS.fs3point5, ...globalSS.fw_bold, marginTop: 20, marginBottom: 2 },
  question: {
    marginTop: 8,
    borderRadius: 8,
    backgroundColor: globalStyles.colorBackgroundPrimary,
    overflow: 'hidden',
  },
});
