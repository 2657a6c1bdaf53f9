import { type Ref, useImperativeHandle, useRef } from 'react';
import { type DefaultSectionT, SectionList, type SectionListProps } from 'react-native';

import { ListHeadContext } from './HeadedLists';
import { type LongListProps, type ScrollOptions, type SettledListProps, useLongList } from './useLongList';

export interface SectionListHandle {
  /** To a row of a section, counted from 0, or without one to its header. A place that the list doesn't have does nothing. */
  scrollToLocation(target: ScrollOptions & { sectionIndex: number; itemIndex?: number }): void;
  scrollToOffset(target: { offset: number; animated?: boolean }): void;
}

export interface SectionListBaseProps<Item, Group = DefaultSectionT>
  extends Omit<SectionListProps<Item, Group>, SettledListProps | 'keyExtractor'>, LongListProps {
  ref?: Ref<SectionListHandle>;
  /** By the row's id, not by its place: the state of a row goes with its key. */
  keyExtractor: (item: Item, index: number) => string;
}

/** As `FlatListBase`, in sections. Sections that come and go need a `key` each. */
export function SectionListBase<Item, Group = DefaultSectionT>({
  ref,
  ...props
}: SectionListBaseProps<Item, Group>) {
  const { sections, keyExtractor } = props;
  // A header and a footer count for each section, drawn or not.
  const cells = sections.reduce((sum, { data }) => sum + data.length + 2, 0);
  const last = sections.findLast(({ data }) => data.length > 0)?.data;
  const lastKey = last ? keyExtractor(last.at(-1)!, last.length - 1) : null;
  const { settings, seek } = useLongList(props, cells, lastKey);

  const list = useRef<SectionList<Item, Group>>(null);
  useImperativeHandle(ref, () => ({
    scrollToLocation: ({ sectionIndex, itemIndex, ...options }) =>
      seek(() => {
        const rows = list.current?.props.sections[sectionIndex]?.data;
        if (!rows || (itemIndex !== undefined && (itemIndex < 0 || itemIndex >= rows.length))) return;
        // The platform counts the header as the first row.
        list.current?.scrollToLocation({ ...options, sectionIndex, itemIndex: (itemIndex ?? -1) + 1 });
      }),
    scrollToOffset: ({ offset, animated }) =>
      seek(() => list.current?.getScrollResponder()?.scrollTo({ y: offset, animated })),
  }));

  return (
    <ListHeadContext value={null}>
      <SectionList ref={list} {...props} {...settings} />
    </ListHeadContext>
  );
}
