import type { Ref } from 'react';
import { type DefaultSectionT, SectionList, type SectionListProps } from 'react-native';

/** Scrolls without a glow at its ends; a tap reaches its row while the keyboard is up. */
export const SectionListBase = <Item, Group = DefaultSectionT>(
  props: SectionListProps<Item, Group> & { ref?: Ref<SectionList<Item, Group>> },
) => <SectionList {...props} overScrollMode="never" keyboardShouldPersistTaps="handled" />;
