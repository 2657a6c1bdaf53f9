import { type PropsWithChildren, type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';

interface ActionPanelRowProps extends PropsWithChildren {
  /** What appears while the row is dragged to the right. */
  panel: ReactNode;
  /** Runs once the panel is open; the row closes again by itself. */
  onAction: () => void;
  /** The same action for people who don't drag: screen readers offer it under this name. */
  actionLabel: string;
}

/** A row that does one thing when it is dragged aside. */
export function ActionPanelRow({ panel, onAction, actionLabel, children }: ActionPanelRowProps) {
  const row = useRef<SwipeableMethods>(null);
  return (
    <Swipeable
      ref={row}
      // Fifty points of the finger, the first ten of which tell the drag from a tap.
      leftThreshold={40}
      overshootLeft={false}
      renderLeftActions={() => panel}
      onSwipeableOpen={() => {
        onAction();
        row.current?.close();
      }}
    >
      <View
        accessibilityActions={[{ name: 'panel', label: actionLabel }]}
        onAccessibilityAction={({ nativeEvent }) => nativeEvent.actionName === 'panel' && onAction()}
      >
        {children}
      </View>
    </Swipeable>
  );
}
