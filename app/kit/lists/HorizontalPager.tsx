import { type ReactElement, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { FlatList, type StyleProp, View, type ViewStyle } from 'react-native';

import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { PageDots } from './PageDots';

interface HorizontalPagerProps<Item> {
  dataList: readonly Item[];
  /** Of one page. */
  width: number;
  keyExtractor: (item: Item) => string;
  renderItem: (row: { item: Item; index: number }) => ReactElement | null;
  /** The page shown first. */
  initialIndex?: number;
  /** The page to move to, whenever this or the list changes. */
  selectedIndex?: number | null;
  /** Hears which page is in front: at first, after each move, and when another item has come to its place. */
  itemChanged?: (page: { index: number; item: Item }) => void;
  /** Whether the pager moves to `selectedIndex`, or jumps. */
  animated?: boolean;
  /** A person has begun to turn the page. */
  onScrollBeginDrag?: () => void;
  /** For callers who place the dots themselves. */
  showDots?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** How much of a page must be seen for it to count as the one in front. */
const SEEN = 0.7;

/** A page for each item, turned one at a time, with dots that tell which one is in front. */
export function HorizontalPager<Item>({
  dataList,
  width,
  keyExtractor,
  renderItem,
  initialIndex = 0,
  selectedIndex,
  itemChanged,
  animated = true,
  onScrollBeginDrag,
  showDots = true,
  style,
}: HorizontalPagerProps<Item>) {
  const list = useRef<FlatList<Item>>(null);
  // The platform's list would jump to a later one by itself, the next time that it grows.
  const [first] = useState(initialIndex);
  const [page, setPage] = useState(first);
  const [listed, setListed] = useState(dataList);
  const [shifts, setShifts] = useState(0);
  const afterDrawing = useAfterDrawing();
  if (listed !== dataList) {
    setListed(dataList);
    // What is in front stays there when others come or go before it. Without the last page, the one before it is in front.
    const front = listed[Math.min(page, listed.length - 1)];
    const found = front ? dataList.findIndex((item) => keyExtractor(item) === keyExtractor(front)) : -1;
    const place = found >= 0 ? found : Math.min(page, Math.max(0, dataList.length - 1));
    if (place !== page) {
      setPage(place);
      setShifts(shifts + 1);
    }
  }
  const index = Math.min(page, dataList.length - 1);

  const current = dataList[index];
  const currentKey = current && keyExtractor(current);
  const tell = useEffectEvent(() => {
    if (current) itemChanged?.({ index, item: current });
  });
  useEffect(() => tell(), [index, currentKey]);

  const turnTo = (target: number) => {
    const place = Math.min(target, dataList.length - 1);
    // Pages that pass on the way would count as turned to.
    const isNext = Math.abs(place - index) === 1;
    afterDrawing(() => list.current?.scrollToOffset({ offset: place * width, animated: animated && isNext }));
  };
  const move = useEffectEvent(turnTo);
  const stay = useEffectEvent(() => turnTo(index));
  useLayoutEffect(() => stay(), [width, shifts]);
  useEffect(() => {
    if (typeof selectedIndex === 'number' && selectedIndex >= 0) move(selectedIndex);
  }, [selectedIndex, dataList, width]);

  return (
    <View style={style}>
      <FlatList
        ref={list}
        horizontal
        pagingEnabled
        data={dataList as Item[]}
        keyExtractor={keyExtractor}
        renderItem={renderItem}
        initialScrollIndex={first > 0 && first < dataList.length ? first : undefined}
        getItemLayout={(_, place) => ({ length: width, offset: width * place, index: place })}
        showsHorizontalScrollIndicator={false}
        overScrollMode="never"
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScrollBeginDrag={onScrollBeginDrag}
        onScroll={({ nativeEvent }) => {
          const place = nativeEvent.contentOffset.x / width;
          if (Math.abs(place - Math.round(place)) <= 1 - SEEN) setPage(Math.round(place));
        }}
        style={{ width }}
      />
      {showDots ? <PageDots page={index} count={dataList.length} onPress={turnTo} /> : null}
    </View>
  );
}
