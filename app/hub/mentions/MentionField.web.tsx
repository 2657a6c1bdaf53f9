/*
 * Lays an input with transparent letters over a coloured copy, both inside one scroll view, so
 * that they move together. The copy is in the normal flow and sets the height, and the input is
 * stretched over it. Both read the same `parts`, so typed letters show once the caller has turned
 * them into new parts.
 */
import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';

import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { translator } from '@/app/strings/translator';
import { type MentionFieldProps, TALLEST_FIELD } from './MentionFieldProps';
import { colouredParts } from './MentionOutput';
import { shownText } from './mentionParts';

/** A browser's field has one colour: its letters are unseen here, over a coloured copy that also gives it its height. */
export function MentionField({ parts, placement, fills, ...input }: MentionFieldProps) {
  const field = useRef<TextInput & HTMLTextAreaElement>(null);
  // A layout effect runs once the new value is in the page but before it is painted, so the cursor
  // isn't seen in a wrong place first.
  useLayoutEffect(() => {
    if (!placement) return;
    // A tap on a suggestion has taken the focus.
    field.current?.focus();
    field.current?.setSelectionRange(placement.cursor, placement.cursor);
  }, [placement]);
  return (
    <ScrollViewBase
      style={fills ? globalSS.flex1 : { maxHeight: TALLEST_FIELD }}
      contentContainerStyle={globalSS.flex_grow1}
    >
      <View style={globalSS.flex_grow1}>
        <Text aria-hidden style={styles.letters}>
          {colouredParts(parts)}
          {/* Keeps an empty last line. */}
          {'\u200b'}
        </Text>
        <TextInput
          {...input}
          ref={field}
          testID="messagetext"
          aria-label={input.placeholder ?? translator('components.communicationhub.input.placeholder')}
          multiline
          value={shownText(parts)}
          placeholderTextColor={globalStyles.colorGray600}
          style={[styles.letters, StyleSheet.absoluteFill, unseen, noOutline]}
        />
      </View>
    </ScrollViewBase>
  );
}

/**
 * The caret would otherwise take on the transparent colour of the letters.
 */
const unseen = { color: 'transparent', caretColor: globalStyles.colorBlack, overflow: 'hidden' } as const;

/**
 * Shared by both layers: another size, line height or padding in one would wrap its lines
 * elsewhere and part the caret from its letter. One line needs 22 + 2 × 13 = 48.
 */
const styles = StyleSheet.create({
  letters: {
    fontSize: 16,
    lineHeight: 22,
    minHeight: TOUCH_SIZE,
    paddingHorizontal: 12,
    paddingVertical: 13,
  },
});
