import { useEffect, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { type MentionFieldProps, TALLEST_FIELD } from './MentionFieldProps';
import { colouredParts } from './MentionOutput';

export function MentionField({ parts, placement, fills, ...input }: MentionFieldProps) {
  const field = useRef<TextInput>(null);
  useEffect(() => {
    if (!placement) return undefined;
    // A command would reach the native field before its new text does.
    const frame = requestAnimationFrame(() =>
      field.current?.setSelection(placement.cursor, placement.cursor),
    );
    return () => cancelAnimationFrame(frame);
  }, [placement]);
  return (
    <TextInput
      {...input}
      ref={field}
      testID="messagetext"
      multiline
      placeholderTextColor={globalStyles.colorGray600}
      style={[styles.field, fills ? globalSS.flex1 : { maxHeight: TALLEST_FIELD }]}
    >
      {colouredParts(parts)}
    </TextInput>
  );
}

const styles = StyleSheet.create({
  field: {
    ...globalSS.fs3,
    ...globalSS.color_label_primary,
    minHeight: TOUCH_SIZE,
    padding: 12,
    textAlignVertical: 'top',
  },
});
