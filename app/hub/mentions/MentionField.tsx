/*
 * Shows a text that can be edited with its mentions in colour, by nesting coloured parts inside
 * the input in place of a `value`. It keeps no text: edits leave through the spread props and come
 * back as new `parts`. A new `placement` then moves the cursor.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { type MentionFieldProps, TALLEST_FIELD } from './MentionFieldProps';
import { colouredParts } from './MentionOutput';

export function MentionField({ parts, placement, fills, ...input }: MentionFieldProps) {
  const field = useRef<TextInput>(null);
  const afterDrawing = useAfterDrawing();
  // Runs for each new object, not each new number: two placements at 3 one after the other both
  // move the cursor there.
  useEffect(() => {
    if (placement) afterDrawing(() => field.current?.setSelection(placement.cursor, placement.cursor));
  }, [placement, afterDrawing]);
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
