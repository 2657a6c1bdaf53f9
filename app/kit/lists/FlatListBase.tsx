import { type Ref, useImperativeHandle, useRef } from 'react';
import { FlatList, type FlatListProps, StyleSheet } from 'react-native';

import { ListHeadContext } from './HeadedLists';
import { type LongListProps, type ScrollOptions, type SettledListProps, useLongList } from './useLongList';

export interface FlatListHandle {
  /** Finds a row that isn't drawn yet, too. An index that the list doesn't have does nothing. */
  scrollToIndex(target: ScrollOptions & { index: number }): void;
  scrollToOffset(target: { offset: number; animated?: boolean }): void;
}

export interface FlatListBaseProps<Item>
  extends Omit<FlatListProps<Item>, SettledListProps | 'keyExtractor'>, LongListProps {
  ref?: Ref<FlatListHandle>;
  /** By the row's id, not by its place: the state of a row goes with its key. */
  keyExtractor: (item: Item, index: number) => string;
}

/** A list of any length, of which only the rows near the screen exist. A tap reaches its row while the keyboard is up. */
export function FlatListBase<Item>({ ref, ...props }: FlatListBaseProps<Item>) {
  const { data, keyExtractor, numColumns = 1, inverted, contentContainerStyle } = props;
  const count = data?.length ?? 0;
  const lastKey = data && count > 0 ? keyExtractor(data[count - 1]!, count - 1) : null;
  const { settings, seek } = useLongList(props, count, lastKey);

  const list = useRef<FlatList<Item>>(null);
  useImperativeHandle(ref, () => ({
    scrollToIndex: ({ index, ...options }) =>
      seek(() => {
        if (index < 0 || index >= (list.current?.props.data?.length ?? 0)) return;
        list.current?.scrollToIndex({ ...options, index: Math.floor(index / numColumns) });
      }),
    scrollToOffset: (target) => seek(() => list.current?.scrollToOffset(target)),
  }));

  return (
    <ListHeadContext value={null}>
      <FlatList
        // The platform's list throws when the number of its columns changes, as it does when the phone is turned.
        key={numColumns}
        ref={list}
        {...props}
        {...settings}
        contentContainerStyle={inverted ? [styles.fromTop, contentContainerStyle] : contentContainerStyle}
      />
    </ListHeadContext>
  );
}

const styles = StyleSheet.create({
  // Upside down, the end is the top: there a few rows gather.
  fromTop: { flexGrow: 1, justifyContent: 'flex-end' },
});
