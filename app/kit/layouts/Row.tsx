/*
 * Lays its children out side by side, centred across the row; the caller's style comes last and so
 * can override the alignment and the spacing.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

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
