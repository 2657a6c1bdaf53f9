import { memo, type ReactNode, useEffect, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';

import { globalSS } from '../tokens/globalSS';
import { PageDots } from './PageDots';

interface HorizontalPagerProps<Item> {
  dataList: readonly Item[];
  /** Of one page. */
  width: number;
  keyExtractor: (item: Item) => string;
  renderItem: (page: { item: Item; index: number }) => ReactNode;
  /** The page shown first. */
  initialIndex?: number;
  /** The page to move to, now and whenever the items change. Beyond the last one it means the last one. */
  selectedIndex?: number | null;
  /** Told which page has come in front. */
  itemChanged?: (page: { index: number; item: Item }) => void;
  style?: StyleProp<ViewStyle>;
}

/** How much of a page may be out of sight while it counts as the one in front. */
const HIDDEN_SHARE = 0.3;

/** One page for each item, side by side, with a dot for each below. */
function Pages<Item>({
  dataList,
  width,
  keyExtractor,
  renderItem,
  initialIndex = 0,
  selectedIndex,
  itemChanged,
  style,
}: HorizontalPagerProps<Item>) {
  const scroller = useRef<ScrollView>(null);
  const [current, setCurrent] = useState(initialIndex);
  const last = dataList.length - 1;

  const scrollTo = (index: number, animated = true) =>
    scroller.current?.scrollTo({ x: index * width, animated });

  useEffect(() => {
    if (typeof selectedIndex !== 'number' || selectedIndex < 0) return;
    scroller.current?.scrollTo({ x: Math.min(selectedIndex, last) * width, animated: true });
  }, [selectedIndex, dataList, last, width]);

  const scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const position = nativeEvent.contentOffset.x / width;
    const index = Math.round(position);
    const item = dataList[index];
    if (index === current || item === undefined || Math.abs(position - index) > HIDDEN_SHARE) return;
    setCurrent(index);
    itemChanged?.({ index, item });
  };

  return (
    <View style={style}>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        overScrollMode="never"
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={scrolled}
        // Another width moves the page without showing it.
        onLayout={() => scrollTo(Math.min(current, last), false)}
        style={style ? globalSS.flex1 : undefined}
        contentContainerStyle={styles.pages}
      >
        {dataList.map((item, index) => (
          <View key={keyExtractor(item)} aria-hidden={index !== current} style={[styles.page, { width }]}>
            {renderItem({ item, index })}
          </View>
        ))}
      </ScrollView>
      {last > 0 ? (
        <PageDots count={dataList.length} current={Math.min(current, last)} onPress={scrollTo} />
      ) : null}
    </View>
  );
}

export const HorizontalPager = memo(Pages) as typeof Pages;

const styles = StyleSheet.create({
  pages: { minHeight: '100%' },
  // In the browser each page stands in another box.
  page: { flexGrow: 1 },
});
