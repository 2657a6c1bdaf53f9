import BottomSheet from '@gorhom/bottom-sheet';
import { type PropsWithChildren, type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { globalSS } from '../tokens/globalSS';
import { globalStyles } from '../tokens/globalStyles';

export interface SnapSheetHandle {
  snapToIndex(index: number): void;
  close(): void;
}

interface SnapSheetProps extends PropsWithChildren {
  ref?: Ref<SnapSheetHandle>;
  /** The heights at which it rests, lowest first. */
  snapPoints: readonly number[];
  /** The height it opens at; -1: it stays closed. */
  index?: number;
  /** Hears where it comes to rest; -1 when it has closed. */
  onChange?: (index: number) => void;
}

/**
 * A sheet over the lower part of a screen, which stays usable above it. It is dragged by its handle alone, so that lists
 * inside scroll.
 */
export function SnapSheet({ ref, snapPoints, index = 0, onChange, children }: SnapSheetProps) {
  const sheet = useRef<BottomSheet>(null);
  useImperativeHandle(
    ref,
    () => ({
      snapToIndex: (target) => sheet.current?.snapToIndex(target),
      close: () => sheet.current?.close(),
    }),
    [],
  );
  return (
    <BottomSheet
      ref={sheet}
      index={index}
      snapPoints={[...snapPoints]}
      onChange={onChange}
      enableDynamicSizing={false}
      enableContentPanningGesture={false}
      handleIndicatorStyle={styles.handle}
      backgroundStyle={styles.sheet}
      style={globalSS.shadow}
    >
      <View style={globalSS.flex1}>{children}</View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  handle: { width: 40, backgroundColor: globalStyles.colorGray400 },
  sheet: { backgroundColor: globalStyles.colorBackgroundPrimary, borderRadius: 16 },
});
