/*
 * Draws the value of a row, aligned to its end and shrinking when room is short. Its flags choose
 * only the colour and the wrapping: `clickable` adds no press handling.
 */
import { Text, type TextProps } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

export interface DetailSectionTextProps {
  value?: string | null;
  /** Wraps; otherwise the value keeps to one line. */
  multiline?: boolean;
  disabled?: boolean;
  error?: boolean;
  clickable?: boolean;
  ellipsizeTextMode?: TextProps['ellipsizeMode'];
  accessibilityLabel?: string;
}

/**
 * The first match wins: a disabled value with an error gets the disabled colour, and an error
 * hides the action colour.
 */
function colorOf({ disabled, error, clickable }: DetailSectionTextProps) {
  if (disabled) return globalSS.color_label_disabled;
  if (error) return globalSS.color_error;
  return clickable ? globalSS.color_action : globalSS.color_label_secondary;
}

export const DetailSectionText = (props: DetailSectionTextProps) => (
  <Text
    {...testProps(props.accessibilityLabel)}
    numberOfLines={props.multiline ? undefined : 1}
    ellipsizeMode={props.ellipsizeTextMode}
    style={[globalSS.fs3, globalSS.text_end, globalSS.flex_shrink1, colorOf(props)]}
  >
    {props.value}
  </Text>
);
