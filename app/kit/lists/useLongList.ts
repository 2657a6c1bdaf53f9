import { createElement, Fragment, type ReactElement, useContext, useEffect, useRef, useState } from 'react';

import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { drawnRows } from './drawnRows';
import { ListHeadContext } from './HeadedLists';

/** Inputs of the platform's lists that the kit sees to itself. */
export type SettledListProps =
  | keyof LongListProps
  | 'windowSize'
  | 'onScrollToIndexFailed'
  | 'overScrollMode'
  | 'keyboardShouldPersistTaps'
  | 'removeClippedSubviews';

export interface LongListProps {
  /** Elements, not components: one made while drawing would begin anew each time, and lose what is typed in it. */
  ListHeaderComponent?: ReactElement | null;
  ListFooterComponent?: ReactElement | null;
  /** Draws all rows and keeps them, with their state, while they are out of sight: for some dozen rows at most. */
  keepsRows?: boolean;
  /** The end is half a screenful away. Told once for the rows that are there, and never for none. */
  onEndReached?: (() => void) | null;
  initialNumToRender?: number;
  /** In screenfuls. */
  onEndReachedThreshold?: number | null;
}

export interface ScrollOptions {
  animated?: boolean;
  /** Where the row comes to stand: 0 at the start of what is seen, 0.5 in its middle, 1 at its end. */
  viewPosition?: number;
  viewOffset?: number;
}

/** Milliseconds between two looks whether a row has been laid out, and how often to look. */
const PAUSE = 100;
const TRIES = 50;
/** For so many milliseconds the rows on the way stay, while the list moves past them. */
const MOVEMENT = 1000;

/** What plain and sectioned lists share. `cells` counts all that the list lays out, `lastKey` names its last row. */
export function useLongList(
  {
    ListHeaderComponent,
    keepsRows = false,
    onEndReached,
    onEndReachedThreshold = 0.5,
    initialNumToRender = drawnRows.initialNumToRender,
  }: LongListProps,
  cells: number,
  lastKey: string | null,
) {
  // How many rows are drawn to reach one far down: its place is known only once all before it have been laid out.
  const [reach, setReach] = useState(0);
  const seeking = useRef<{ hasFailed: boolean; timer?: ReturnType<typeof setTimeout> }>({ hasFailed: false });
  useEffect(() => () => clearTimeout(seeking.current.timer), []);
  const afterDrawing = useAfterDrawing();

  const seek = (scroll: () => void, tries = TRIES) => {
    clearTimeout(seeking.current.timer);
    seeking.current = { hasFailed: false };
    scroll();
    if (seeking.current.hasFailed && tries > 0) {
      seeking.current.timer = setTimeout(() => seek(scroll, tries - 1), PAUSE);
    } else if (reach > 0 || tries < TRIES) {
      // The row has been measured, but may not stand in its place yet.
      afterDrawing(scroll);
      seeking.current.timer = setTimeout(() => setReach(0), MOVEMENT);
    }
  };

  // The platform tells the end again when a footer changes its height, and the caller would skip a page.
  const isEndTold = useRef(false);
  useEffect(() => {
    isEndTold.current = false;
  }, [cells, lastKey]);

  const head = useContext(ListHeadContext);
  const settings = {
    ListHeaderComponent: head
      ? createElement(Fragment, null, head, ListHeaderComponent)
      : ListHeaderComponent,
    windowSize: drawnRows.windowSize,
    initialNumToRender: Math.max(initialNumToRender, keepsRows ? cells : reach),
    onEndReachedThreshold,
    overScrollMode: 'never',
    keyboardShouldPersistTaps: 'handled',
    // On Android it takes the focus from a text field that the keyboard pushes out of sight.
    removeClippedSubviews: false,
    onScrollToIndexFailed: ({ index }: { index: number }) => {
      seeking.current.hasFailed = true;
      setReach(index + drawnRows.initialNumToRender);
    },
    onEndReached: () => {
      if (!onEndReached || lastKey === null || isEndTold.current) return;
      isEndTold.current = true;
      onEndReached();
    },
  } as const;
  return { settings, seek };
}
