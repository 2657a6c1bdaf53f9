/*
 * Draws a pressable text that reports a press together with the name of its section.
 */
import { Text } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface ShowMoreLinkProps {
  linkText: string;
  /** Gets `sectionName`. */
  onShowMoreLinkPress?: (sectionName?: string) => void;
  sectionName?: string;
  /**
   * Goes to `testProps`; the visible text is given to the Pressable as its accessibility value.
   */
  accessibilityLabel?: string;
}

export const ShowMoreLink = ({
  linkText,
  onShowMoreLinkPress,
  sectionName,
  accessibilityLabel,
}: ShowMoreLinkProps) => (
  <Pressable
    {...testProps(accessibilityLabel)}
    accessibilityValue={{ text: linkText }}
    onPress={() => onShowMoreLinkPress?.(sectionName)}
  >
    <Text style={[globalSS.fs3, globalSS.color_action, globalSS.pv4]}>{linkText}</Text>
  </Pressable>
);
