import { RefreshControl as PlatformRefreshControl, type RefreshControlProps } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';

/** What appears over a list while it is pulled down, and until the refresh has ended. */
export const RefreshControl = (props: RefreshControlProps) => (
  <PlatformRefreshControl {...props} colors={[globalStyles.colorAction]} />
);
