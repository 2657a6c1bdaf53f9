/*
 * Draws the card of a task that hangs on an answer: a heading with an arrow, the question's label
 * or a field for a description, and a foot with people and due days. The rule in `workOrder`
 * decides what is shown, while the text and the people come from `formItem`. Typed text goes back
 * through `form.updateItem`; a press on the heading or the foot opens another screen, which gets
 * the same live form. The screen at the end draws this card from the form's current state, so that
 * it follows changes made elsewhere.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { AppRoute } from '@/app/constants/routes';
import type { LiveSubmission } from '@/app/forms/engine/answers';
import type { WorkOrderRule } from '@/app/forms/engine/template';
import { readPeople } from '@/app/forms/pickers/readPeople';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { useStackNavigation, type ScreenProps } from '@/app/kit/navigation/routes';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { DueBadge } from '@/app/widgets/due/DueBadge';
import { DRICircle } from '@/app/widgets/people/DRICircle';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { AnswerField, useTypedAnswer } from './controls';
import type { QuestionProps } from './QuestionProps';
import { useQuestionState } from './useQuestionState';

type FormWorkOrderViewProps = Omit<QuestionProps, 'required' | 'validationError'> & {
  /**
   * `explicitDescription` swaps the label for a text field, and an empty `placeholder` gives way
   * to the translated one. `daysUntilDue` is turned into text and parsed, so 7 and "7" both give
   * 7, while a missing value gives NaN.
   */
  workOrder: WorkOrderRule;
  /** Its text is asked for. */
  isLacking: boolean;
};

declare global {
  interface RouteParams {
    /**
     * The answer and its lack are left out because the screen reads them from the form as it is
     * now. As params they would stay as they were when the screen was opened.
     */
    [AppRoute.FORM_WORK_ORDER]: Omit<FormWorkOrderViewProps, 'formItem' | 'isLacking'>;
  }
}

const text = textsOf('scenes.forms.workorder');

/** The task of a draft is yet to be raised: its days count from today. */
const dueSince = ({ isSubmitted, firstSubmittedOn, createdOn }: LiveSubmission) =>
  isSet(isSubmitted) ? (firstSubmittedOn ?? createdOn) : null;

/** The task that an answer asks for. The server raises it when the form is submitted. */
export function FormWorkOrderView(props: FormWorkOrderViewProps) {
  const { form, component, label, formItem, readOnly, workOrder } = props;
  const navigation = useStackNavigation();
  const { taskDRIs, taskDesc } = formItem;
  // The list is empty until the read has brought a value, so the card can be drawn at once.
  const { value: people = [] } = useRead(() => readPeople(taskDRIs), [taskDRIs]);
  // Runs even where no description is asked for, since hooks must be called in the same order on
  // every draw. The change names `taskDesc` alone.
  const field = useTypedAnswer(taskDesc ?? '', (typed) => form.updateItem(component, { taskDesc: typed }));
  const id = `${label}-FormWorkOrderview`;
  // Shared by the heading and the foot. The component goes along as its ID, and the form itself
  // carries the answer.
  const edit = preventDoubleTap(() =>
    navigation.navigate(AppRoute.WORK_ORDER, { form, componentId: component.componentID, workOrder }),
  );

  // The field stands beside the buttons, not inside one: typing a blank would press it.
  return (
    <View style={styles.card}>
      <Pressable
        {...testProps(id)}
        accessibilityValue={{ text: text('newtask') }}
        disabled={readOnly}
        onPress={edit}
      >
        <Row spaceBetween>
          <FormRequiredView visible={props.isLacking}>
            <Text style={[globalSS.fs3, globalSS.fw_bold]}>{text('newtask')}</Text>
          </FormRequiredView>
          <Icon
            name={Images.ARROW_RIGHT}
            color={readOnly ? globalStyles.colorDisabled : globalStyles.colorAction}
            accessibilityLabel={`${id}-arrowRight`}
          />
        </Row>
        {workOrder.explicitDescription ? null : (
          <Text {...testProps(label)} style={globalSS.fs2point5}>
            {label}
          </Text>
        )}
      </Pressable>
      {workOrder.explicitDescription ? (
        <AnswerField
          {...field}
          id={label}
          multiline
          editable={!readOnly}
          placeholder={workOrder.placeholder || text('workorderrequireddescription')}
        />
      ) : null}
      <Pressable aria-label={text('dri')} disabled={readOnly} onPress={edit} style={styles.foot}>
        <View>
          <DRICircle dri={people} />
        </View>
        <DueBadge
          daysUntilDue={Number.parseInt(String(workOrder.daysUntilDue), 10)}
          since={dueSince(form.submission)}
        />
      </Pressable>
    </View>
  );
}

/** The same, as a screen of its own. */
export function FormWorkOrderScreen({ route: { params } }: ScreenProps<typeof AppRoute.FORM_WORK_ORDER>) {
  // Without a state the page stays empty. The params are spread first, so the answer and the lack
  // taken from the state have the last word.
  const state = useQuestionState(params.form, params.component);
  return (
    <Page style={globalSS.pt16}>
      {state ? <FormWorkOrderView {...params} formItem={state.answer} isLacking={state.lacksTask} /> : null}
    </Page>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 12, borderRadius: 6, backgroundColor: globalStyles.colorGray200 },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
