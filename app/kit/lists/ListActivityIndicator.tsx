import { ActivityIndicator, View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';

/** In a list whose rows are on their way. */
export const ListActivityIndicator = () => (
  <View style={globalSS.p16}>
    <ActivityIndicator {...testProps('loader')} size="large" color={globalStyles.activityIndicatorColor} />
  </View>
);
