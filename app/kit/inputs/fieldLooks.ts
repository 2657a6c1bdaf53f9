import { Platform, type TextStyle } from 'react-native';

/** For fields that show by themselves where the person types. The browser's frame would come on top. */
export const noOutline =
  Platform.OS === 'web' ? ({ outlineStyle: 'none' } as unknown as TextStyle) : undefined;

/** How much a text field keeps free above its text, for a title whose letters are this many times their size. */
export const titleRoom = (fontScale: number): number => 6 + 14 * fontScale;
