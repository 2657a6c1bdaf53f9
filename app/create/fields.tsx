/*
 * Supplies the building blocks for the screens that create a record: the page with its save and
 * cancel header, a row to type in, and a row for one contact detail. ContactField looks up its
 * keyboard and example text by field name and draws itself as a FieldRow. None of them keeps what
 * is typed: values come in as props, and each change goes back to the caller, who must pass the
 * new value down again.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, TextInput, type TextInputProps } from 'react-native';

import { Images } from '@/app/constants/images';
import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { formatPhoneNumber } from '@/app/kit/inputs/phoneNumbers';
import { Row } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import type { ContactDetails } from './createEntities';

/**
 * Texts are looked up below this one prefix, so ContactField only adds keys such as
 * "titles.phone".
 */
export const createText = textsOf('scenes.tools.dispatch.createjobentities');

interface CreatePageProps extends PropsWithChildren {
  title: string;
  /** What was entered so far. */
  input: unknown;
  canSave: boolean;
  /**
   * Called without arguments, whatever the page's save button passes on.
   */
  onSave: () => void;
  onCancel: () => void;
}

/** The page of a screen that makes one record on the side. Its caller gives it a window. */
export const CreatePage = ({ title, input, canSave, onSave, onCancel, children }: CreatePageProps) => (
  <RenderSaveHeaderScrollViewPage
    title={title}
    formModalHeaderProps={{
      iconLeft: Images.CLOSE,
      labelLeft: undefined,
      labelRight: translator('global.save').toUpperCase(),
    }}
    input={input}
    saveEnabled={canSave}
    onSavePressed={() => onSave()}
    onCancelPressed={onCancel}
  >
    {children}
  </RenderSaveHeaderScrollViewPage>
);

/**
 * The picked props go to the TextInput untouched; the others are used by the row itself.
 */
interface FieldRowProps extends Pick<
  TextInputProps,
  'placeholder' | 'keyboardType' | 'autoCapitalize' | 'onChangeText'
> {
  /**
   * Without it the left part has no minimum width, and holds nothing but the badge.
   */
  label?: string;
  /** The test id; the label or else the placeholder unless given. */
  id?: string;
  /**
   * Null and undefined are shown as an empty text, which keeps the input controlled from the first
   * render.
   */
  value: string | null | undefined;
  /** Shows the badge. */
  isMissing?: boolean;
}

/** A line of a card to type in. */
export function FieldRow({ label, id, value, isMissing, ...input }: FieldRowProps) {
  // Falls through on null and undefined only, so an empty id would be kept. The badge's
  // accessibility label is built from it too.
  const testID = id ?? label ?? input.placeholder;
  return (
    <Row>
      <Row style={label ? styles.label : null}>
        <FormRequiredView visible={isMissing} accessibilityLabel={`${testID}-ReqView`} />
        {label ? <Text style={globalSS.fs3}>{label}</Text> : null}
      </Row>
      <TextInput
        {...testProps(testID)}
        {...input}
        value={value ?? ''}
        placeholderTextColor={globalStyles.colorGray600}
        style={[globalSS.fs3, globalSS.color_black, styles.input, noOutline]}
      />
    </Row>
  );
}

/**
 * The keyboard type does a second job: ContactField formats what is typed wherever it is
 * 'phone-pad', so changing it here also changes how the value is treated.
 */
const contactFields = {
  // Its keys have a plus, unlike those for numbers.
  phone: { keyboardType: 'phone-pad', example: 'phonenumberexample' },
  fax: { keyboardType: 'phone-pad', example: 'phonenumberexample' },
  email: { keyboardType: 'email-address', example: 'emailexample' },
  website: { keyboardType: 'url', example: 'websiteexample' },
} as const;

interface ContactFieldProps {
  field: keyof ContactDetails;
  details: ContactDetails;
  /**
   * Receives a full copy of the details with one field replaced, so the caller can store it as it
   * is.
   */
  onChange: (details: ContactDetails) => void;
  isMissing?: boolean;
}

export function ContactField({ field, details, onChange, isMissing }: ContactFieldProps) {
  // Every key of ContactDetails needs an entry in contactFields, or this lookup has nothing to
  // unpack.
  const { keyboardType, example } = contactFields[field];
  return (
    <FieldRow
      label={createText(`titles.${field}`)}
      placeholder={createText(`placeholders.${example}`)}
      keyboardType={keyboardType}
      autoCapitalize="none"
      value={details[field]}
      isMissing={isMissing}
      onChangeText={(typed) =>
        onChange({ ...details, [field]: keyboardType === 'phone-pad' ? formatPhoneNumber(typed) : typed })
      }
    />
  );
}

/**
 * The minimum label width lines up the inputs of rows with short labels; a minimum of 0 lets an
 * input shrink beside a long one.
 */
const styles = StyleSheet.create({
  label: { minWidth: 100, paddingRight: 8 },
  input: { flex: 1, minWidth: 0, minHeight: TOUCH_SIZE, paddingHorizontal: 0 },
});
