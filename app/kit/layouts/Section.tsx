/*
 * Draws its children in the shared section look; the caller's style comes last and so wins.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

export const Section = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.section, style]}>{children}</View>
);
