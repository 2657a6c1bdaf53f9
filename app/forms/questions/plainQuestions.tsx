/*
 * Draws the questions that keep no state of their own, and the note that can stand under a
 * question. The checkbox is the one that changes an answer, by handing the form's `updateItem` to
 * its input. The others show what the template brings.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { recordsOf, type FormComponent } from '@/app/forms/engine/template';
import { formItemFilledOut } from '@/app/forms/engine/validateForm';
import { FormCheckboxView } from '@/app/kit/inputs/FormCheckboxView';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { FileView } from '@/app/widgets/attachments/FileView';
import type { QuestionProps } from './QuestionProps';

export const FormInformationView = ({ label }: QuestionProps) => (
  <Text {...testProps(label)} style={[globalSS.fs3, globalSS.fw_bold]}>
    {label}
  </Text>
);

/**
 * Takes no props, so it can stand in for a question whatever its component holds.
 */
export const UnknownQuestion = () => (
  <Text style={[globalSS.fs3, globalSS.color_Gray700]}>
    {translator('scenes.forms.formsections.typenotimplemented')}
  </Text>
);

/**
 * The tick is not the raw value but whether the answer counts as filled out. `updateItem` is
 * handed over detached from its form, so it must keep working without being called as a method.
 */
export const CheckboxQuestion = ({ form, component, label, formItem, required, readOnly }: QuestionProps) => (
  <View style={styles.checkbox}>
    <FormCheckboxView
      component={component}
      label={label}
      value={formItemFilledOut(formItem)}
      required={required}
      disabled={readOnly}
      checkBoxAccessibilityLabel={`${label}-CheckBox`}
      onChange={form.updateItem}
    />
  </View>
);

/** A picture that the template brings, beside its text. */
export function FormPhotoView({ label, component: { options } }: QuestionProps) {
  // Options may be missing or belong to another kind of question. Then both values are undefined:
  // the picture has no file, and the row runs from left to right.
  const { side, fileID } = options && 'fileID' in options ? options : {};
  // Half the page, rounded down: a width of 375 gives 187. The size is also the key of the
  // picture, so a new page width mounts it afresh instead of resizing it.
  const size = Math.floor(usePageWidth() / 2);
  return (
    <View style={[styles.photo, { flexDirection: side === 'right' ? 'row-reverse' : 'row' }]}>
      <FileView
        key={size}
        fileID={fileID}
        imageSize={ImageSizes.manual}
        manualImageStyle={{ width: size, height: size }}
        resizeMode="contain"
        showNames
        readOnly
      />
      <Text
        {...testProps(label)}
        style={[globalSS.fs3, globalSS.flex1, side === 'left' && globalSS.text_right]}
      >
        {label}
      </Text>
    </View>
  );
}

/** A note under a question. */
export const Information = ({ label, values }: NonNullable<FormComponent['information']>) => (
  <View>
    {label ? (
      <Text {...testProps(label)} style={styles.note}>
        {label}
      </Text>
    ) : null}
    {recordsOf(values).map(({ display }, index) => (
      <Text key={index} {...testProps(display)} style={styles.note}>
        {`• ${display}`}
      </Text>
    ))}
  </View>
);

const styles = StyleSheet.create({
  checkbox: { marginVertical: -8 },
  photo: { alignItems: 'center', gap: 12 },
  note: { ...globalSS.f_size_info, ...globalSS.color_Gray700, fontStyle: 'italic' },
});
