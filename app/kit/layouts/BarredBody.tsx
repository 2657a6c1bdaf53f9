import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';

import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { globalSS } from '@/app/kit/tokens/globalSS';

/** What scrolls, and a `BottomContainer` under it. On a turned phone that stands beside it. */
export const BarredBody = ({ bar, children }: PropsWithChildren<{ bar: ReactNode }>) => (
  <View style={[globalSS.flex1, useIsLow() && globalSS.flex_row]}>
    <View style={globalSS.flex1}>{children}</View>
    {bar}
  </View>
);
