import { View } from 'react-native';

import { Spinner } from '@/app/kit/controls/Spinner';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

/** In a list whose rows are on their way. */
export const ListActivityIndicator = () => (
  <View style={globalSS.p16}>
    <Spinner {...testProps('loader')} size="large" />
  </View>
);
