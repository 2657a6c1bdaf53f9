import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useFullWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { useWindowName } from './useWindowName';

/** Title and actions share one line: larger letters would leave none of the title. */
export const HEADER_FONT_SCALE = 1.2;

export const headerTitleStyle = {
  fontSize: 18,
  fontWeight: '500',
  color: globalStyles.colorLabelPrimary,
} as const;

interface HeaderBarProps {
  title?: string;
  /** Takes the title's place. */
  titleView?: ReactNode;
  isCentered?: boolean;
  left?: ReactNode;
  right?: ReactNode;
}

/** The one header. Screens get it from their stack, windows through `FormModalHeader`. */
export function HeaderBar({ title, titleView, isCentered = false, left, right }: HeaderBarProps) {
  useWindowName(title);
  return (
    <View style={[styles.bar, useFullWidth()]}>
      <View style={styles.line}>
        {left}
        <View style={styles.gap} />
        <View style={styles.middle}>
          {titleView ??
            (title ? (
              <Text
                {...testProps(title)}
                role="heading"
                maxFontSizeMultiplier={HEADER_FONT_SCALE}
                numberOfLines={1}
                style={[headerTitleStyle, isCentered && globalSS.text_center]}
              >
                {title}
              </Text>
            ) : null)}
        </View>
        <View style={styles.gap} />
        {right}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    backgroundColor: globalStyles.colorBackgroundPrimary,
    elevation: 5,
    shadowColor: globalStyles.colorShadow,
    shadowOffset: { width: 0, height: 1 },
    shadowOpacity: 1,
    shadowRadius: 3,
    zIndex: 100,
  },
  line: { minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
  middle: { flexGrow: 1, flexShrink: 1 },
  // Gives way before a title is cut.
  gap: { width: 12, flexShrink: 1000 },
});
