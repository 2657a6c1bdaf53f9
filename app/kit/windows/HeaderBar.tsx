import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { useFullWidth } from '@/app/kit/layouts/readableWidth';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { useWindowName } from './useWindowName';

/** Title and actions share one line: larger letters would leave none of the title. */
export const HEADER_FONT_SCALE = 1.2;

export const headerTitleStyle = {
  fontSize: 18,
  fontWeight: '500',
  color: globalStyles.colorLabelPrimary,
} as const;

/** In points: what a letter takes in a title of wide ones. */
const LETTER_WIDTH = 10;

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
  const [room, setRoom] = useState(Infinity);
  // Between two links in Spanish or French, a phone has room for a dozen letters.
  const isLong = (title?.length ?? 0) * LETTER_WIDTH > room;
  return (
    <View style={[styles.bar, useFullWidth()]}>
      <View style={[styles.line, useIsLow() && styles.lowLine]}>
        {left}
        <View style={styles.gap} />
        <View
          style={styles.middle}
          onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width || Infinity)}
        >
          {titleView ??
            (title ? (
              <Text
                {...testProps(title)}
                role="heading"
                maxFontSizeMultiplier={HEADER_FONT_SCALE}
                numberOfLines={isLong ? 2 : 1}
                style={[headerTitleStyle, isLong && styles.longTitle, isCentered && globalSS.text_center]}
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
  lowLine: { minHeight: TOUCH_SIZE },
  middle: { flexGrow: 1, flexShrink: 1 },
  longTitle: { fontSize: 15, lineHeight: 19 },
  // Gives way before a title is cut.
  gap: { width: 12, flexShrink: 1000 },
});
