import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

/** Over a pick list: the record whose parts are offered. */
export const ListHeading = ({ children }: PropsWithChildren) => (
  <View style={[globalSS.bg_color_primary, globalSS.ph16, globalSS.pv12]}>{children}</View>
);
