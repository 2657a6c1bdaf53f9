/*
 * Draws its children in the shared card look; the caller's style comes last and so wins.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

export const Card = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.card, style]}>{children}</View>
);
