/*
 * Draws one icon that sums up the state of a task's forms and opens them. The required and
 * optional forms are merged into one ordered list, from which both the icon and the sheet are
 * made. A single form is chosen at once, while several are offered in an action sheet first.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { compareNames } from '@/app/kit/lists/compareNames';
import { ActionSheetAdvanced } from '@/app/kit/menus/ActionSheetAdvanced';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import { RequiredInspectionCell } from '@/app/widgets/cells/RequiredInspectionCell';
import type { TaskForm } from '@/KorvaneLib/Database/tables/maintenance/taskForms';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

type OfferedForm = TaskForm & { required: boolean };

/** Those that nobody has begun by their names, then the others, the newest first. */
function offeredForms({ requiredForms, optionalForms }: TaskView): OfferedForm[] {
  // Copies each form, so the added `required` flag doesn't touch the task's own objects.
  const forms = [
    ...requiredForms.map((form) => ({ ...form, required: true })),
    ...optionalForms.map((form) => ({ ...form, required: false })),
  ];
  // A form counts as begun once it has a `formSubmissionID`. For the begun ones, `diff` is
  // positive when `other` is later: updated on the 3rd and the 5th, the 5th comes first.
  return [
    ...forms
      .filter((form) => !form.formSubmissionID)
      .sort((one, other) => compareNames(one.name, other.name)),
    ...forms
      .filter((form) => form.formSubmissionID)
      .sort((one, other) => dayjs(other.updatedOn).diff(one.updatedOn)),
  ];
}

const FormTemplateCellBase = ({ form, onPress }: { form: OfferedForm; onPress: (form: TaskForm) => void }) =>
  form.formSubmissionID ? (
    <RecentCell item={form} required={form.required} onPress={onPress} />
  ) : (
    <RequiredInspectionCell item={form} required={form.required} onPress={onPress} />
  );

/** Tells whether a task's forms are done, and leads to them. Nothing for a task without any. */
export function TaskFormsButton({ task, onChosen }: { task: TaskView; onChosen?: (form: TaskForm) => void }) {
  const [isChoosing, setIsChoosing] = useState(false);
  const forms = offeredForms(task);
  const [first] = forms;
  // Has to stay below `useState`, since hooks must run in the same order on every render.
  if (!first) return null;
  // Any unsubmitted form gives the outlined icon, but only a required one gives the error colour.
  // With the required form submitted and an optional one open, the icon is outlined in the action
  // colour.
  const open = forms.filter(({ isSubmitted }) => !isSubmitted);
  // Closes the sheet before handing the form on, so it isn't left open behind what follows.
  const choose = (form: TaskForm) => {
    setIsChoosing(false);
    onChosen?.(form);
  };
  return (
    <>
      <Pressable
        {...testProps('RequiredFormBadge')}
        disabled={!onChosen}
        onPress={() => (forms.length > 1 ? setIsChoosing(true) : choose(first))}
        style={styles.button}
      >
        <Icon
          name={open.length > 0 ? Images.FILE_DOCUMENT_OUTLINE : Images.FILE_DOCUMENT}
          size={28}
          color={open.some(({ required }) => required) ? globalStyles.colorError : globalStyles.colorAction}
        />
      </Pressable>
      {isChoosing ? (
        <ActionSheetAdvanced
          title="Forms"
          data={forms}
          renderItem={({ item }) => <FormTemplateCellBase form={item} onPress={choose} />}
          onCloseEvent={() => setIsChoosing(false)}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ button: { alignItems: 'center', justifyContent: 'center' } });
