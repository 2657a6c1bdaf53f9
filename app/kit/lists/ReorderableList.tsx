/*
 * Lays out the rows and keeps the state of a drag: which row is held, where it would land and how
 * tall it is. ReorderableRow reports the gestures; each movement goes into a shared value, and
 * React state changes only when the landing place does. The order itself belongs to the caller,
 * who must pass the new `data` back after `onReordered`.
 */
import { type ReactNode, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';

import { moved, placeAfterDrag } from './moved';
import { ReorderableRow } from './ReorderableRow';

interface ReorderableListProps<Item> {
  data: readonly Item[];
  keyExtractor: (item: Item) => string;
  renderItem: (row: { item: Item; index: number }) => ReactNode;
  /** Gets the list in its new order each time a row is dropped in another place. */
  onReordered: (items: Item[]) => void;
}

/** A short list, laid out whole, whose rows are dragged into another order after a long press. */
export function ReorderableList<Item>({
  data,
  keyExtractor,
  renderItem,
  onReordered,
}: ReorderableListProps<Item>) {
  // By key, not by place, so that a height stays with its row after a reorder.
  const heights = useRef(new Map<string, number>());
  const [drag, setDrag] = useState<{ from: number; to: number; height: number } | null>(null);
  const distance = useSharedValue(0);

  const heightOf = (item: Item) => heights.current.get(keyExtractor(item)) ?? 0;

  const move = (from: number, to: number) => {
    // Steps from the first row up or the last row down end outside the list and are ignored, as is
    // a drop in the same place.
    if (to !== from && to >= 0 && to < data.length) onReordered(moved(data, from, to));
  };

  const follow = (from: number, translation: number) => {
    distance.set(translation);
    const to = placeAfterDrag(data.map(heightOf), from, translation);
    if (to !== drag?.to) setDrag({ from, to, height: heightOf(data[from]!) });
  };

  const drop = (isDropped: boolean) => {
    // A drag that was broken off reports no new order; the state is cleared either way.
    if (drag && isDropped) move(drag.from, drag.to);
    setDrag(null);
    distance.set(0);
  };

  // The rows between the two places move by the dragged row's height. From 1 to 3 with a height of
  // 50, rows 2 and 3 shift by -50; from 3 to 1, rows 1 and 2 shift by 50.
  const shiftOf = (index: number): number | null => {
    // Null, unlike 0, makes the row drop its shift at once instead of animating back.
    if (!drag) return null;
    const { from, to, height } = drag;
    if (index > from && index <= to) return -height;
    if (index < from && index >= to) return height;
    return 0;
  };

  return (
    <View>
      {data.map((item, index) => (
        <ReorderableRow
          key={keyExtractor(item)}
          isDragged={drag?.from === index}
          shift={shiftOf(index)}
          distance={distance}
          onLayout={({ nativeEvent }) => heights.current.set(keyExtractor(item), nativeEvent.layout.height)}
          onDragStart={() => setDrag({ from: index, to: index, height: heightOf(item) })}
          onDrag={(translation) => follow(index, translation)}
          onDragEnd={drop}
          onStep={(step) => move(index, index + step)}
        >
          {renderItem({ item, index })}
        </ReorderableRow>
      ))}
    </View>
  );
}
