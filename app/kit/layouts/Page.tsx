import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

/** The background of a whole screen. */
export const Page = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.flex1, globalSS.bg_color_secondary, style]}>{children}</View>
);
