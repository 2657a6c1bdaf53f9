import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Platform } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';

const arrow = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path d="M20 11v2H8l5.5 5.5-1.42 1.42L4.16 12l7.92-7.92L13.5 5.5 8 11z"/></svg>`;

/**
 * The browser's header would let a long title run under the links at its right, and fetch its arrow when it first shows
 * one, by when the signal may have gone.
 */
const browserHeader = {
  headerTitleContainerStyle: { flexShrink: 1 },
  headerRightContainerStyle: { flexBasis: 'auto' },
  headerBackIcon: { type: 'image', source: { uri: `data:image/svg+xml,${encodeURIComponent(arrow)}` } },
} as const;

/** How the screens of every stack are framed, and how they come in. */
export const stackOptions: NativeStackNavigationOptions = {
  animation: 'slide_from_right',
  headerTintColor: globalStyles.colorAction,
  headerTitleStyle: { color: globalStyles.colorLabelPrimary },
  headerBackButtonDisplayMode: 'minimal',
  // `SafeFrame` has made this room; Android's own header would make it again.
  unstable_headerInsets: { top: false, right: false, bottom: false, left: false },
  contentStyle: { backgroundColor: globalStyles.colorBackgroundSecondary },
  ...(Platform.OS === 'web' && browserHeader),
};
