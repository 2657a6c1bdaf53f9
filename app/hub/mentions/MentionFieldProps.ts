import type { TextInputProps } from 'react-native';

import type { MentionPart } from './mentionParts';

/** The control that shows coloured stretches in a text that can be edited. */
export interface MentionFieldProps extends Pick<
  TextInputProps,
  'autoFocus' | 'maxLength' | 'onChangeText' | 'onSelectionChange' | 'placeholder'
> {
  parts: readonly MentionPart[];
  /** Each new one moves the cursor, once the text is there. */
  placement: { cursor: number } | null;
  /** Takes all the height that there is, in place of growing with its text. */
  fills: boolean;
}

/** Points. A field that grows scrolls from here on. */
export const TALLEST_FIELD = 130;
