import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

/** The margins of a page. */
export const PageBody = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.page, style]}>{children}</View>
);
