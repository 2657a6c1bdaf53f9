import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { ColumnContext, useColumn } from './readableWidth';

interface PageProps extends PropsWithChildren {
  /** Takes all of a tablet's width: for a map, a picture, a chart, or pages side by side. */
  wide?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The background of a whole screen. On a tablet its content keeps a readable width. */
export function Page({ wide = false, style, children }: PageProps) {
  const column = useColumn(wide);
  const { gutter } = column;
  return (
    <View
      // Or Android would set its children among its neighbours, and its header would lie over a drawer above it.
      collapsable={false}
      style={[
        globalSS.flex1,
        globalSS.bg_color_secondary,
        style,
        gutter > 0 && { paddingHorizontal: gutter },
      ]}
    >
      <ColumnContext.Provider value={column}>{children}</ColumnContext.Provider>
    </View>
  );
}

/** The margins of a page. */
export const PageBody = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.page, style]}>{children}</View>
);

export const Section = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.section, style]}>{children}</View>
);

export const Card = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.card, style]}>{children}</View>
);

/** A card that holds rows with room of their own. */
export const CardNarrow = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.card, globalSS.cardNarrow, style]}>{children}</View>
);

interface RowProps extends PropsWithChildren {
  /** Pushes the children to both ends. */
  spaceBetween?: boolean;
  style?: StyleProp<ViewStyle>;
}

export const Row = ({ spaceBetween, style, children }: RowProps) => (
  <View style={[globalSS.flex_row, globalSS.ai_center, spaceBetween && globalSS.jc_space_between, style]}>
    {children}
  </View>
);
