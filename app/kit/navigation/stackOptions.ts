import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { createElement } from 'react';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { headerArrow, StackHeader } from './StackHeader';

/** How the screens of every stack are framed, and how they come in. */
export const stackOptions: NativeStackNavigationOptions = {
  animation: 'slide_from_right',
  headerLeft: headerArrow,
  contentStyle: { backgroundColor: globalStyles.colorBackgroundSecondary },
  // Android's own bar is built anew at each change, also while its screen leaves: a link of ours in it then ends the app.
  header: (props) => createElement(StackHeader, props),
};

/** For a route that holds a stack, which brings its own headers. */
export const noHeader: NativeStackNavigationOptions = { headerShown: false };
