/*
 * Lays out a row with a title, a field for a number and, if asked for, a unit and a chevron. What
 * is typed gets a decimal point, loses spaces and commas, is put to `accepts` and then goes to
 * `setValue`. The row keeps no text of its own: the field shows what comes back as `value`, so a
 * caller that doesn't store the text sees the typing undone. Focus is the only state, and it
 * colours the border behind the field.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { shownNumber } from '@/app/strings/decimalMark';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { noOutline } from './fieldLooks';
import { acceptedText, withDecimalPoint } from './numbers';

export interface DetailInputSectionProps {
  /**
   * Also the root of the ids: 'Width' names the field 'Width', its unit 'Width Unit' and the marks
   * 'Width-ReqView' and 'Width Unit-ReqView'. Two rows with one title on a screen can't be told
   * apart by them.
   */
  title: string;
  subTitle?: string | null;
  /**
   * Null and undefined empty the field; 0 is a value and is passed on to be shown.
   */
  value?: string | number | null;
  /** The unit, after the field. */
  valueType?: string | null;
  /** Gets every text as it is typed. */
  setValue?: (text: string) => void;
  /** Which texts may be typed; else any. */
  accepts?: (text: string) => boolean;
  placeholder?: string;
  /**
   * The mark stays as long as this is true, even beside a filled field, so the caller has to take
   * it back.
   */
  isReq?: boolean;
  /**
   * Has no effect without a `valueType`, since the mark is drawn within the unit's part.
   */
  isValueTypeReq?: boolean;
  /**
   * Draws a chevron only; it doesn't make the row pressable.
   */
  isRightIcon?: boolean;
  /** Makes the unit a button, to switch to another one. */
  onPressValueType?: () => void;
  focusLostEvent?: () => void;
}

/** A row with a number to type and its unit. */
export function DetailInputSection({
  title,
  subTitle,
  value,
  valueType,
  setValue,
  accepts = () => true,
  placeholder,
  isReq = false,
  isValueTypeReq = false,
  isRightIcon = false,
  onPressValueType,
  focusLostEvent,
}: DetailInputSectionProps) {
  // Lets a tap on the title put the cursor into the field.
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const unit = (
    <Text
      {...testProps(`${title} Unit`)}
      numberOfLines={2}
      style={[globalSS.fs2point5, onPressValueType ? globalSS.color_action : globalSS.color_label_secondary]}
    >
      {valueType}
    </Text>
  );
  return (
    <View style={styles.row}>
      {isReq ? <FormRequiredView visible accessibilityLabel={`${title}-ReqView`} /> : null}
      <View
        style={styles.title}
        onStartShouldSetResponder={() => true}
        onResponderRelease={() => input.current?.focus()}
      >
        <Text style={[globalSS.fs3, globalSS.color_black]}>{title}</Text>
        {subTitle ? (
          <Text numberOfLines={1} style={[globalSS.fs2, globalSS.color_label_secondary]}>
            {subTitle}
          </Text>
        ) : null}
      </View>
      <View style={globalSS.ml8}>
        <View style={[styles.face, focused && globalSS.b_color_action]} />
        <TextInput
          {...testProps(title)}
          ref={input}
          value={shownNumber(value ?? '')}
          onChangeText={(typed) => {
            // What stands between thousands would end the number for whoever reads it.
            const text = acceptedText(withDecimalPoint(typed).replace(/[\s,]/g, ''), accepts);
            // Compared with null because the empty text of a cleared field is falsy too, and the
            // caller has to hear of it.
            if (text !== null) setValue?.(text);
          }}
          onFocus={() => setFocused(true)}
          onBlur={() => {
            setFocused(false);
            focusLostEvent?.();
          }}
          placeholder={placeholder}
          placeholderTextColor={globalStyles.colorGray700}
          keyboardType="numeric"
          selectTextOnFocus
          style={[styles.input, noOutline]}
        />
      </View>
      {valueType ? (
        <View style={styles.unit}>
          {isValueTypeReq ? <FormRequiredView visible accessibilityLabel={`${title} Unit-ReqView`} /> : null}
          {onPressValueType ? (
            <Pressable aria-label={valueType} onPress={() => onPressValueType()}>
              {unit}
            </Pressable>
          ) : (
            unit
          )}
        </View>
      ) : null}
      {isRightIcon ? (
        <Icon name={Images.CHEVRON_RIGHT} size={28} color={globalStyles.colorIconSecondary} />
      ) : null}
      {!isRightIcon && !valueType ? <View style={globalSS.pl4} /> : null}
    </View>
  );
}

/**
 * The face is drawn behind the input and ends 7 short of it above and below, so the field looks
 * lower than the area that takes a tap. Its border is there from the start, transparent, so focus
 * changes a colour and moves nothing.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  title: { flex: 1, justifyContent: 'center', minHeight: TOUCH_SIZE },
  input: {
    // Or a browser would lay its face over it.
    position: 'relative',
    width: 75,
    height: TOUCH_SIZE,
    paddingVertical: 0,
    paddingHorizontal: 8,
    fontSize: 16,
    textAlign: 'right',
  },
  // Lower than the field that takes the tap.
  face: {
    position: 'absolute',
    inset: 0,
    marginVertical: 7,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: globalStyles.colorBackgroundTransparentLight,
  },
  unit: { flexDirection: 'row', alignItems: 'center', maxWidth: 90, marginLeft: 8 },
});
