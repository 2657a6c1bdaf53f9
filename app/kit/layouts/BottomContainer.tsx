/*
 * Puts its children in a card-styled View, where two flags pick the vertical padding and the
 * corners.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

interface BottomContainerProps extends PropsWithChildren {
  addPadding?: boolean;
  /**
   * Either value adds a style after the card's own, so the corners chosen here win over the
   * card's.
   */
  removeRadius?: boolean;
}

/** The bar under a page, for its totals or its main action. */
export const BottomContainer = ({
  addPadding = true,
  removeRadius = false,
  children,
}: BottomContainerProps) => (
  <View
    style={[
      globalSS.card,
      globalSS.jc_flex_start,
      addPadding ? globalSS.pv8 : globalSS.p0,
      removeRadius ? globalSS.b_radius0 : globalSS.borderBottomRadiusEmpty,
    ]}
  >
    {children}
  </View>
);
