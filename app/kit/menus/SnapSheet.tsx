import BottomSheet from '@gorhom/bottom-sheet';
import { type PropsWithChildren, type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { sceneChanged } from '@/app/kit/windows/secondTouch';
import { useHasOpenWindow } from '@/app/kit/windows/useLasting';

export interface SnapSheetHandle {
  snapToIndex(index: number): void;
  close(): void;
}

interface SnapSheetProps extends PropsWithChildren {
  ref?: Ref<SnapSheetHandle>;
  /** The heights at which it rests, lowest first. The last is its parent's. */
  snapPoints: readonly number[];
  /** The height it opens at; -1: it stays closed. Later changes don't move it. */
  index?: number;
  /** Hears where it comes to rest; -1 when it has closed. */
  onChange?: (index: number) => void;
}

/**
 * A sheet over the lower part of a screen, which stays usable above it. It is dragged by its handle alone, so that lists
 * inside scroll. A tap on the handle takes it to its next height. What it holds gets the room that can be seen.
 *
 * A turned phone has no height for two: there it is the right half of its parent, which must be a row then.
 */
export function SnapSheet(props: SnapSheetProps) {
  const isTurned = useIsLow();
  const hasWindow = useHasOpenWindow();
  const [isLow, setIsLow] = useState(isTurned);
  // What it holds is built anew beside the map, and the windows that were opened from there would go, with their input.
  if (!hasWindow && isLow !== isTurned) setIsLow(isTurned);
  return isLow ? <View style={styles.half}>{props.children}</View> : <RisingSheet {...props} />;
}

function RisingSheet({ ref, snapPoints, index: givenIndex = 0, onChange, children }: SnapSheetProps) {
  const [index] = useState(givenIndex);
  const sheet = useRef<BottomSheet>(null);
  const resting = useRef(index);
  // A sheet that is caught while it closes would stay open, with nothing in it.
  const [canBeHeld, setCanBeHeld] = useState(true);
  useImperativeHandle(
    ref,
    () => ({
      snapToIndex(target) {
        setCanBeHeld(true);
        sheet.current?.snapToIndex(target);
      },
      close() {
        setCanBeHeld(false);
        resting.current = -1;
        sheet.current?.close();
      },
    }),
    [],
  );

  const [shown, setShown] = useState(index);
  const { length } = snapPoints;
  const renderHandle = useCallback(
    () => (
      <Pressable
        {...testProps('Sheet Handle')}
        onPress={() => {
          if (resting.current >= 0) sheet.current?.snapToIndex((resting.current + 1) % length);
        }}
        style={styles.handleArea}
      >
        <View style={styles.handle} />
      </Pressable>
    ),
    [length],
  );
  const height = (snapPoints[Math.max(shown, 0)] ?? 0) - TOUCH_SIZE;
  // In points, they would all be too high for a parent that has just shrunk, and the sheet would forget where it rests.
  const shares = snapPoints.map((point) => `${(100 * point) / snapPoints.at(-1)!}%`);
  return (
    <BottomSheet
      ref={sheet}
      index={index}
      snapPoints={shares}
      // On its way up it must not show that there was less room before.
      onAnimate={(_from, to) => {
        sceneChanged();
        setShown((now) => Math.max(now, to));
      }}
      onChange={(now) => {
        resting.current = now;
        setShown(now);
        onChange?.(now);
      }}
      enableDynamicSizing={false}
      enableContentPanningGesture={false}
      enableHandlePanningGesture={canBeHeld}
      handleComponent={renderHandle}
      backgroundStyle={styles.sheet}
      style={globalSS.shadow}
    >
      <View style={{ height }}>{children}</View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  half: { ...globalSS.flex1, backgroundColor: globalStyles.colorBackgroundPrimary },
  handleArea: { alignItems: 'center' },
  handle: { width: 40, height: 4, borderRadius: 2, backgroundColor: globalStyles.colorGray400 },
  sheet: { backgroundColor: globalStyles.colorBackgroundPrimary, borderRadius: 16 },
});
