import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';

import { globalStyles } from '../tokens/globalStyles';

/** How the screens of every stack are framed, and how they come in. */
export const stackOptions: NativeStackNavigationOptions = {
  animation: 'slide_from_right',
  headerTintColor: globalStyles.colorAction,
  headerTitleStyle: { color: globalStyles.colorLabelPrimary },
  headerBackButtonDisplayMode: 'minimal',
  contentStyle: { backgroundColor: globalStyles.colorBackgroundSecondary },
};
