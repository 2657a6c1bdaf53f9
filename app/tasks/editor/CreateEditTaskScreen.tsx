/*
 * Draws the window in which a task is edited or added, from reading it to saving it. The task is
 * read through openTask, and the result is kept twice: as it was opened and as a draft that the
 * fields change. Custom fields have a state of their own and are laid over the draft at each
 * render, so the form that is checked and saved holds both. Saving passes the opened task and the
 * form to saveTask, which needs the two to tell what was edited.
 */
import { useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { otherUnit, unitLabel } from '@/app/kit/dates/durations';
import { useAction } from '@/app/kit/hooks/useAction';
import { type Edits, useEdits } from '@/app/kit/hooks/useEdits';
import { useReadOnce } from '@/app/kit/hooks/useRead';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { ReadState } from '@/app/kit/lists/ReadState';
import { RichTextEditorSelector } from '@/app/kit/richtext/RichTextEditorSelector';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import { type FieldsChange, typedOf, useTypedFields } from '@/app/widgets/customfields/useTypedFields';
import { tables } from '@/KorvaneLib/Database/registry';
import { trackEvent } from '@/platform/analytics';
import { isFormatted, wordsOf } from '@/platform/wordsOf';
import {
  columnsOf,
  estimatedMinutes,
  estimateText,
  openTask,
  saveTask,
  type TaskForm,
  type TaskTarget,
} from './taskForm';
import { type PickedField, TaskPicker } from './TaskPicker';
import { shownRegion } from './taskPicks';

/**
 * The target's fields and the two callbacks arrive as one set of props; the screen takes the
 * callbacks out and hands the rest to openTask.
 */
type CreateEditTaskScreenProps = TaskTarget & { onModalCancel: () => void; onSavePressed: () => void };

const text = textsOf('scenes.reliability.editTask');

/** Tells the person of the first thing that is wrong. */
function isValid(form: TaskForm): boolean {
  // Returns false so that a check can show its message and end in the same expression.
  const refuse = (message: 'taskdescfieldmissing' | 'estimateddurationinvalid') => {
    showAutoDismissAlert(
      translator('utils.alerts.title.requiredfieldmissing'),
      translator(`utils.alerts.messages.${message}`),
    );
    return false;
  };
  // The description may be HTML, so its words are checked and not the raw string. Spaces alone
  // count as missing.
  if (!wordsOf(form.description).trim()) return refuse('taskdescfieldmissing');
  // A result that is truthy means that a custom field was refused. No message is shown from here
  // for it, unlike for the other two checks.
  if (tables.CustomFields.validateCustomFieldViewsWithValues(form.customFields)) return false;
  // The comparison is with null because 0 is a valid estimate. An empty field is read as '0' and
  // passes too, while 1.5 in minutes gives null and is refused.
  return estimatedMinutes(form) !== null || refuse('estimateddurationinvalid');
}

/**
 * A description of spaces alone is still marked as required, yet it gets the clear button, which
 * goes by the untrimmed value.
 */
const Description = ({ value, onChange }: { value: string; onChange: (text: string) => void }) => (
  <SectionCard title={text('desctitle').toUpperCase()} isReq={!value.trim()}>
    <Row>
      <TextInput
        {...testProps(text('desctitle'))}
        value={value}
        onChangeText={onChange}
        placeholder={text('desctitle')}
        placeholderTextColor={globalStyles.colorGray700}
        multiline
        style={[styles.description, noOutline]}
      />
      {value ? (
        <Pressable {...testProps(Images.CLOSE_CIRCLE)} onPress={() => onChange('')} style={styles.clear}>
          <Icon name={Images.CLOSE_CIRCLE} size={IconSizes.SMALL} color={globalStyles.colorIconSecondary} />
        </Pressable>
      ) : null}
    </Row>
  </SectionCard>
);

/**
 * The plain fields are changed through change, which takes just the fields that differ. Custom
 * fields must go through changeFields, because what the draft holds of them is overlaid by their
 * own state.
 */
interface TaskFieldsProps {
  form: TaskForm;
  change: Edits<TaskForm>['change'];
  changeFields: (change: FieldsChange) => void;
}

/**
 * One picker at most is open, the one for the field in picked. The choice between the plain and
 * the rich editor is made at the first render and kept, so that typing or clearing can't swap the
 * editor under the person's hands.
 */
function TaskFields({ form, change, changeFields }: TaskFieldsProps) {
  const [picked, setPicked] = useState<PickedField | null>(null);
  // What the office has formatted keeps its formats.
  const [isRich] = useState(() => isFormatted(form.description));
  const row = (field: PickedField, title: string, value: { name: string } | null) => (
    <DetailSection title={title} value={value} isRightIcon onPress={() => setPicked(field)} />
  );
  // Section and component can be picked only once there is an asset, and TaskPicker relies on that
  // when it reads the asset's id. The region row shows the task's own region or else the asset's.
  // A tap on the unit changes the unit alone: a stored estimate of 20 minutes then reads 0.33 in
  // hours and is still 20.
  return (
    <>
      {isRich ? (
        <SectionCard>
          <RichTextEditorSelector
            title={text('desctitle')}
            initialHTML={form.description}
            onSave={(description) => change({ description })}
          />
        </SectionCard>
      ) : (
        <Description value={form.description} onChange={(description) => change({ description })} />
      )}
      <SectionCard>
        <DetailInputSection
          title={translator('utils.taskdetailformatter.estimateduration')}
          value={estimateText(form)}
          placeholder="0"
          valueType={unitLabel(form.unit)}
          setValue={(estimate) => change({ estimate })}
          onPressValueType={() => change({ unit: otherUnit(form.unit) })}
        />
      </SectionCard>
      <SectionCard>
        {row('asset', text('assettitle'), form.asset)}
        {form.asset ? (
          <>
            <Divider />
            {row('section', text('assetsectiontitle'), form.section)}
            <Divider />
            {row('component', text('componenttitle'), form.component)}
          </>
        ) : null}
      </SectionCard>
      <SectionCard>{row('region', text('regiontitle'), shownRegion(form))}</SectionCard>
      <SectionCard>
        {row('assignees', text('assigneestitle'), { name: String(form.assignees.length) })}
      </SectionCard>
      <CustomFieldsCard fields={form.customFields} onChange={changeFields} />
      {picked ? (
        <TaskPicker field={picked} form={form} onChange={change} onClose={() => setPicked(null)} />
      ) : null}
    </>
  );
}

/** Edits a task or adds one to a work order, in a window of its own for as long as it is drawn. */
export function CreateEditTaskScreen({ onModalCancel, onSavePressed, ...given }: CreateEditTaskScreenProps) {
  // Goes into a new task as the employee who created it; openTask makes no use of it for a stored
  // one.
  const employeeID = useAppSelector((state) => state.currentUser.employeeID);
  const { value, error, again } = useReadOnce(() => openTask(given, employeeID));
  const { opened, draft, change } = useEdits(value);
  // These fields start from the opened task, so there are none to show until it has been read.
  const [customFields, changeFields] = useTypedFields(opened?.customFields);
  // Stays empty until the read is done. The page then shows the read state in place of the fields,
  // and saving is disabled.
  const form = draft && { ...draft, customFields };
  // The order matters: the event and onSavePressed come after saveTask has finished. If that
  // throws, neither happens, and a form that isn't valid ends the action before anything is
  // written.
  const [save] = useAction('CreateEditTaskScreen.save', async () => {
    if (!opened || !form || !isValid(form)) return;
    await saveTask(opened, form);
    trackEvent(TrackEvent.TASK_UPDATED, { taskID: given.taskID });
    onSavePressed();
  });
  // The input is made of what would be stored and not of the form itself. Switching the unit of a
  // stored estimate therefore leaves it the same, although the text in the field changes.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(given.taskID ? 'titleEdit' : 'titleAdd')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(given.taskID ? 'save' : 'add') }}
      input={form && [columnsOf(form), typedOf(customFields)]}
      onCancelPressed={onModalCancel}
      onSavePressed={save}
      saveEnabled={Boolean(form)}
    >
      {form ? (
        <TaskFields form={form} change={change} changeFields={changeFields} />
      ) : (
        <ReadState error={error} again={again} />
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}

const styles = StyleSheet.create({
  description: {
    ...globalSS.fs3,
    ...globalSS.color_black,
    flex: 1,
    minHeight: 80,
    paddingVertical: 12,
    textAlignVertical: 'top',
  },
  clear: { alignItems: 'center', justifyContent: 'center' },
});
