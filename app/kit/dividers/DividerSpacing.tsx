import { View } from 'react-native';

import { globalStyles } from '../tokens/globalStyles';

/** A line with room above and below. */
export const DividerSpacing = ({ value = 8 }: { value?: number }) => (
  <View style={{ height: 1, marginVertical: value, backgroundColor: globalStyles.colorIconSecondary }} />
);
