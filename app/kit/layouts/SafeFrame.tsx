import { createContext, type PropsWithChildren, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useKeyboardHeight } from '@/app/kit/hooks/useKeyboardVisibility';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

const noInsets = { top: 0, right: 0, bottom: 0, left: 0 };

const SystemBarsContext = createContext<EdgeInsets | null>(null);

/** What the status bar, the navigation bar and the camera cover of the screen. Only places measured on it need this. */
export function useSystemBars(): EdgeInsets {
  const insets = useContext(SafeAreaInsetsContext);
  return useContext(SystemBarsContext) ?? insets ?? noInsets;
}

interface SafeFrameProps extends PropsWithChildren {
  /** What lies beneath the frame shows behind the status bar. */
  isSeeThrough?: boolean;
}

/**
 * Android draws the app and each of its windows over the whole screen, and makes no room for the keyboard. This frame
 * stands around the app and in every window, and leaves its children what is free. They are told that nothing covers
 * them, so no screen, header or tab bar has to make room again.
 */
export function SafeFrame({ isSeeThrough = false, children }: SafeFrameProps) {
  const bars = useSystemBars();
  const keyboard = useKeyboardHeight();
  return (
    <View style={[styles.frame, !isSeeThrough && styles.bar]}>
      <View style={[styles.room, { marginTop: bars.top, marginLeft: bars.left, marginRight: bars.right }]}>
        <SystemBarsContext value={bars}>
          <SafeAreaInsetsContext value={noInsets}>{children}</SafeAreaInsetsContext>
        </SystemBarsContext>
      </View>
      <View testID="covered" style={[styles.bar, { height: bars.bottom + keyboard }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  room: { flex: 1, overflow: 'hidden' },
  bar: { backgroundColor: globalStyles.colorBackgroundPrimary },
});
