import { createContext, useContext, useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';

/** What the page or the window around has done about the width. */
interface Column {
  /** What is kept free at each side of the page. */
  gutter: number;
  isNarrowed: boolean;
}

export const SHEET_COLUMN: Column = { gutter: 0, isNarrowed: true };

export const ColumnContext = createContext<Column | null>(null);

/** The column of a page. Only the outermost one keeps room free. */
export function useColumn(wide: boolean): Column {
  const outer = useContext(ColumnContext);
  const { width } = useWindowDimensions();
  const gutter = outer || wide ? 0 : Math.max(0, (width - READABLE_WIDTH) / 2);
  const isNarrowed = outer?.isNarrowed ?? !wide;
  return useMemo(() => ({ gutter, isNarrowed }), [gutter, isNarrowed]);
}

/** How wide the content of the page or window around is: on a tablet, less than the screen. */
export function usePageWidth(): number {
  const { width } = useWindowDimensions();
  return useContext(ColumnContext)?.isNarrowed ? Math.min(width, READABLE_WIDTH) : width;
}

/** The style of a bar that reaches from edge to edge of its page. */
export function useFullWidth(): { marginHorizontal: number } | null {
  const gutter = useContext(ColumnContext)?.gutter;
  return gutter ? { marginHorizontal: -gutter } : null;
}
