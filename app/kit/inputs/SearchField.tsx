/*
 * Draws a search input between a magnifier and a clear button, and leaves all text state to
 * `useSearchText`. Typing goes through `change` into that hook, which calls `onTextChanged` after
 * a pause. The clear button goes by the reported text, not the typed one, so it appears with the
 * first report and not with the first key.
 */
import { useRef } from 'react';
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { noOutline } from './fieldLooks';
import { useSearchText } from './useSearchText';

interface SearchFieldProps {
  /**
   * Null counts as empty. A changed value replaces what is typed, unless it equals the text last
   * reported.
   */
  text?: string | null;
  /** Gets the text when the person pauses, and the empty text at once when the field is cleared. */
  onTextChanged?: (text: string) => void;
  placeHolderTxt?: string;
  fontSize: number;
  iconSize: number;
  /**
   * For the magnifier; the clear icon has its own grey.
   */
  iconColor: string;
  style?: StyleProp<ViewStyle>;
}

/** What both search bars are made of. */
export function SearchField({
  text: given,
  onTextChanged,
  placeHolderTxt,
  fontSize,
  iconSize,
  iconColor,
  style,
}: SearchFieldProps) {
  const { text, canClear, change, clear } = useSearchText(given, onTextChanged);
  const input = useRef<TextInput>(null);
  return (
    <View style={[styles.bar, style]}>
      <Icon name={Images.MAGNIFY} size={iconSize} color={iconColor} />
      <TextInput
        {...testProps('searchbar')}
        ref={input}
        value={text}
        onChangeText={change}
        placeholder={placeHolderTxt ?? translator('components.searchbar.search')}
        placeholderTextColor={globalStyles.colorLabelSecondary}
        autoCorrect={false}
        returnKeyType="search"
        style={[styles.input, noOutline, { fontSize }]}
      />
      {canClear ? (
        <Pressable
          {...testProps('clearsearchbar')}
          hitSlop={10}
          onPress={() => {
            // Reports the empty text before it returns, and leaves no timer running that could
            // report the old one.
            clear();
            // The button goes away with the text, so the focus goes back to the input for the next
            // search.
            input.current?.focus();
          }}
        >
          <Icon name={Images.CLOSE} size={iconSize} color={globalStyles.colorGray500} />
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  input: { flex: 1, minWidth: 0, minHeight: 38, paddingVertical: 0, paddingHorizontal: 8 },
});
