import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

interface TextBadgeSmallProps {
  text: string;
  style?: StyleProp<TextStyle>;
}

/** Without a text there is no badge. */
export const TextBadgeSmall = ({ text, style }: TextBadgeSmallProps) =>
  text ? (
    <Text {...testProps(text)} numberOfLines={1} style={[styles.badge, style]}>
      {text}
    </Text>
  ) : null;

const styles = StyleSheet.create({
  badge: {
    // A long text beside it breaks; the number doesn't.
    flexShrink: 0,
    padding: 2,
    paddingHorizontal: 4,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    backgroundColor: globalStyles.colorGray200,
  },
});
