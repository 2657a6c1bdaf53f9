import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import Korvane from '@/KorvaneLib/server/Korvane';

interface SplitViewProps extends PropsWithChildren {
  drawer: ReactNode;
  isOpen: boolean;
  /** A tap beside a drawer that lies over the rest. */
  onClose: () => void;
}

/** A drawer and what it chooses: side by side on a tablet that lies flat, else one over the other. */
export function SplitView({ drawer, isOpen, onClose, children }: SplitViewProps) {
  const { width, height } = useWindowDimensions();
  const { isTabletDevice } = Korvane;
  const isBeside = isTabletDevice && width > height;
  const isCovering = isOpen && !isBeside;
  const drawerWidth = isBeside ? '30%' : isTabletDevice ? '40%' : '100%';

  return (
    <View style={globalSS.flex1}>
      <View
        style={[globalSS.flex1, isOpen && isBeside && { marginLeft: drawerWidth }]}
        aria-hidden={isCovering}
      >
        {children}
      </View>
      {isCovering && isTabletDevice ? (
        <Pressable
          {...testProps(translator('spoken.close'))}
          onPress={onClose}
          style={StyleSheet.absoluteFill}
        />
      ) : null}
      {/* It stays while it is closed, with its search and what is unfolded. */}
      <View style={[styles.drawer, { width: drawerWidth }, !isOpen && styles.closed]}>{drawer}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  drawer: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    overflow: 'hidden',
    borderRightWidth: 1,
    borderColor: globalStyles.colorIconSecondary,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  closed: { display: 'none' },
});
