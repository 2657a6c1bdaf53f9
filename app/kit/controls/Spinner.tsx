import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';

/** Turns while something is on its way, and tells a screen reader so. */
export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator
    accessibilityLabel={translator('spoken.loading')}
    color={globalStyles.activityIndicatorColor}
    {...props}
  />
);
