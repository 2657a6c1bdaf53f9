/*
 * Draws a search field whose text lives in `useSearchText`. Typing goes to the hook's `change`,
 * the cross to its `clear`, and `canClear` decides whether the cross is drawn at all. The caller's
 * `value` and `onTextChanged` are passed straight to the hook; the component itself holds only a
 * ref to the input.
 */
import { useRef } from 'react';
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';

import { Images, IconSizes } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { noOutline } from './fieldLooks';
import { useSearchText } from './useSearchText';

interface CustomSearchBarProps {
  value?: string | null;
  /** Gets the text when the person pauses, and the empty text at once when the field is cleared. */
  onTextChanged?: (text: string) => void;
  /**
   * Without it the field shows the translated search prompt.
   */
  placeHolderTxt?: string;
  /**
   * Applied after the bar's own look, so it can override that; the input inside isn't reached by
   * it.
   */
  style?: StyleProp<ViewStyle>;
}

/** The one search field, for a row that it shares with buttons. Alone over a list it is a `SearchBar`. */
export function CustomSearchBar({ value, onTextChanged, placeHolderTxt, style }: CustomSearchBarProps) {
  const { text, canClear, change, clear } = useSearchText(value, onTextChanged);
  const input = useRef<TextInput>(null);
  return (
    <View style={[styles.bar, style]}>
      <Icon name={Images.MAGNIFY} size={IconSizes.SMALL} color={globalStyles.grayColor} />
      <TextInput
        {...testProps('searchbar')}
        ref={input}
        value={text}
        onChangeText={change}
        placeholder={placeHolderTxt ?? translator('components.searchbar.search')}
        placeholderTextColor={globalStyles.colorGray700}
        autoCorrect={false}
        returnKeyType="search"
        style={[styles.input, noOutline]}
      />
      {canClear ? (
        <Pressable
          {...testProps('clearsearchbar')}
          onPress={() => {
            clear();
            // Pressing the cross can take the cursor out of the field; this puts it back, so that
            // the next search can be typed at once.
            input.current?.focus();
          }}
        >
          <Icon name={Images.CLOSE} size={IconSizes.SMALL} color={globalStyles.colorGray600} />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * `minWidth: 0` lets the input shrink in a narrow row. In a browser it would otherwise keep its
 * natural width and push the cross out of the bar.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
    borderRadius: 8,
    boxShadow: `inset 0 0 0 1px ${globalStyles.colorGray400}`,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: TOUCH_SIZE,
    fontSize: 16,
    paddingVertical: 0,
    paddingHorizontal: 8,
  },
});
