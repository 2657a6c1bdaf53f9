import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { createElement } from 'react';
import { Platform } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { headerTitleStyle } from '@/app/kit/windows/HeaderBar';
import { headerArrow, StackHeader } from './StackHeader';

/** How the screens of every stack are framed, and how they come in. */
export const stackOptions: NativeStackNavigationOptions = {
  animation: 'slide_from_right',
  headerTintColor: globalStyles.colorAction,
  headerTitleStyle,
  headerLeft: headerArrow,
  // `SafeFrame` has made this room; Android's own header would make it again.
  unstable_headerInsets: { top: false, right: false, bottom: false, left: false },
  contentStyle: { backgroundColor: globalStyles.colorBackgroundSecondary },
  // Android's own bar has the same measures. Beside a header of ours it would mount each link a second time, unseen.
  ...(Platform.OS === 'web' && { header: (props) => createElement(StackHeader, props) }),
};

/** For a route that holds a stack, which brings its own headers. */
export const noHeader: NativeStackNavigationOptions = { headerShown: false };
