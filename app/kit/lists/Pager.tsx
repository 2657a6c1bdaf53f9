import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  type ScrollView,
  View,
  type ViewStyle,
} from 'react-native';

import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface PagerProps {
  /** All of them stay mounted, so that what was typed on one is there when the person comes back. */
  pages: readonly ReactNode[];
  /** The index of the page in front. */
  page: number;
  swipeEnabled?: boolean;
  /** Whether it moves to another `page`, or jumps. */
  animated?: boolean;
  /** The person has swiped, and this page has come to rest. */
  onSettled?: (page: number) => void;
}

/** How long the pages stand still before they count as settled. */
const REST = 120;

/** Browsers would let the tab key wander into pages that can't be seen. They stay until the movement has ended. */
const unreachable = {
  visibility: 'hidden',
  transitionProperty: 'visibility',
  transitionDelay: '350ms',
} as ViewStyle;

/** A browser sets each page into a column of its own; on a phone it is as tall as the pager anyway. */
const fullHeight = Platform.OS === 'web' && globalSS.flex1;

/** Pages side by side, each as wide as the room it has. */
export function Pager({ pages, page, swipeEnabled = true, animated = true, onSettled }: PagerProps) {
  const scroller = useRef<ScrollView>(null);
  const [width, setWidth] = useState(0);
  const shown = useRef({ page, width: 0 });
  const resting = useRef<ReturnType<typeof setTimeout>>(undefined);
  const afterDrawing = useAfterDrawing();

  useEffect(() => {
    if (width === 0) return;
    // Another width moves the page without showing it.
    const moves = animated && shown.current.width === width;
    shown.current = { page, width };
    // Where the pages stood until now, perhaps cut off by the turning of the phone, counts no more.
    clearTimeout(resting.current);
    afterDrawing(() => scroller.current?.scrollTo({ x: page * width, animated: moves }));
  }, [page, width, animated, afterDrawing]);

  useEffect(() => () => clearTimeout(resting.current), []);

  const scrolled = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { x } = nativeEvent.contentOffset;
    clearTimeout(resting.current);
    resting.current = setTimeout(() => {
      const settled = Math.round(x / shown.current.width);
      if (settled === shown.current.page) return;
      shown.current.page = settled;
      onSettled?.(settled);
    }, REST);
  };

  return (
    <ScrollViewBase
      ref={scroller}
      horizontal
      pagingEnabled
      scrollEnabled={swipeEnabled}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={scrolled}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={globalSS.flex1}
    >
      {pages.map((content, index) => {
        const isInFront = index === page;
        const isUnreachable = Platform.OS === 'web' && !swipeEnabled && !isInFront;
        return (
          <View
            key={index}
            aria-hidden={!isInFront}
            style={[{ width }, fullHeight, isUnreachable && unreachable]}
          >
            {content}
          </View>
        );
      })}
    </ScrollViewBase>
  );
}
