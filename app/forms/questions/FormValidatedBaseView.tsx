import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FormComponentQuestionSourceInfoTargetAction } from '@/app/constants/formQuestions';
import { ImageSizes } from '@/app/constants/images';
import type { LinkedResult } from '@/app/forms/engine/answers';
import type { FormComponent } from '@/app/forms/engine/template';
import { ValidationFlash } from '@/app/kit/rows/ValidationFlash';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import type { QuestionProps } from './QuestionProps';

const text = textsOf('scenes.forms.questions.linkedresults');

const { DISPLAY, VALIDATE } = FormComponentQuestionSourceInfoTargetAction;

const line = (caption: string, value: string | null | undefined) =>
  (value ?? '') === '' ? null : (
    <Text style={globalSS.fs2point5}>
      <Text style={globalSS.color_label_secondary}>{caption}</Text>
      {String(value)}
    </Text>
  );

const thumbnails = (fileIDs: LinkedResult['attachedFiles']) =>
  fileIDs?.length ? (
    <DocumentAndPhotoListViewSection fileIDs={fileIDs} imageSize={ImageSizes.medium} readonly />
  ) : null;

/** What a question has taken from another form, or that nothing was found. */
function FormQuestionLinkedResultView({
  result,
  component,
}: {
  result: LinkedResult;
  component: FormComponent;
}) {
  const { error, sourceForm, sourceQuestion, sourceAnswer, attachedFiles } = result;
  const action = component.questionSourceInfo?.targetAction;
  if (!component.questionSourceInfo || (action === VALIDATE && !error)) return null;
  if (!error && action !== DISPLAY) {
    return (
      <View style={[styles.result, globalSS.bg_color_form_link_result]}>
        {line(text('autofilled'), sourceAnswer || text('blank'))}
        {/* With a rule for attachments, the question has taken the files as its own. */}
        {component.file ? null : thumbnails(attachedFiles)}
      </View>
    );
  }
  const warning = sourceForm
    ? line(text('warning'), text('linkeddatainvalid'))
    : line('', text('noresponsefound'));
  return (
    <View
      style={[
        styles.result,
        error ? globalSS.bg_color_form_link_result_error : globalSS.bg_color_form_link_result,
      ]}
    >
      {error ? warning : null}
      {line(text('form'), sourceForm)}
      {line(text('question'), sourceQuestion)}
      {line(text('response'), sourceAnswer)}
      {thumbnails(attachedFiles)}
    </View>
  );
}

interface FormValidatedBaseViewProps
  extends PropsWithChildren, Pick<QuestionProps, 'component' | 'formItem'> {
  /** The outcome of the check that the question has failed. */
  failedIn: object | undefined;
  /** The question's own controls. What else belongs to it are the children. */
  controls: ReactNode;
}

/** The frame of every question: it flashes after a failed check, and tells what other forms have said. */
export function FormValidatedBaseView({
  component,
  formItem,
  failedIn,
  controls,
  children,
}: FormValidatedBaseViewProps) {
  const result = formItem.formQuestionLinkedResult;
  return (
    <ValidationFlash invalid={failedIn !== undefined} attempt={failedIn} style={styles.frame}>
      {controls}
      {result ? <FormQuestionLinkedResultView result={result} component={component} /> : null}
      {children}
    </ValidationFlash>
  );
}

const styles = StyleSheet.create({
  frame: { padding: globalStyles.questionMarginVertical, gap: 8 },
  result: { padding: 12, gap: 2, borderRadius: 6 },
});
