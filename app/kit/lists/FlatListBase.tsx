import type { Ref } from 'react';
import { FlatList, type FlatListProps } from 'react-native';

/** Scrolls without a glow at its ends; a tap reaches its row while the keyboard is up. */
export const FlatListBase = <Item,>(props: FlatListProps<Item> & { ref?: Ref<FlatList<Item>> }) => (
  <FlatList {...props} overScrollMode="never" keyboardShouldPersistTaps="handled" />
);
