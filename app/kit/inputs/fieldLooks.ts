import { Platform, type TextStyle } from 'react-native';

/** For fields that show by themselves where the person types. The browser's frame would come on top. */
export const noOutline =
  Platform.OS === 'web' ? ({ outlineStyle: 'none' } as unknown as TextStyle) : undefined;

/**
 * The room around a text that stands under its title, whose letters are this many times their size. Browsers take a tap
 * above the line for one before the text, even in the middle of the field: there the line itself is higher.
 */
export function underTitle(fontScale: number, top: number, bottom: number, multiline = false): TextStyle {
  const paddingTop = top + 6 + 14 * fontScale;
  return Platform.OS === 'web' && !multiline
    ? { paddingTop: paddingTop - bottom, paddingBottom: 0, lineHeight: 34 }
    : { paddingTop, paddingBottom: bottom };
}
