import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

/** One component in one state, under the name of that state. */
export const Example = ({ state, children }: PropsWithChildren<{ state: string }>) => (
  <View style={globalSS.mt16}>
    <Text style={[globalSS.fs2, globalSS.color_Gray700, globalSS.mb6]}>{state}</Text>
    {children}
  </View>
);
