import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { globalSS } from '../tokens/globalSS';

/** A card that holds rows with room of their own. */
export const CardNarrow = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => (
  <View style={[globalSS.card, globalSS.cardNarrow, style]}>{children}</View>
);
