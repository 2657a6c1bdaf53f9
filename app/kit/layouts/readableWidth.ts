import { createContext, useContext, useMemo } from 'react';
import { useWindowDimensions } from 'react-native';

import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';
import { useSystemBars } from './SafeFrame';

/** What the page or the window around has done about the width. */
interface Column {
  /** What is kept free at each side of the page. */
  gutter: number;
  isNarrowed: boolean;
}

export const SHEET_COLUMN: Column = { gutter: 0, isNarrowed: true };

export const ColumnContext = createContext<Column | null>(null);

/** What the app's own bar takes at the side of its screens. */
export const SideBarContext = createContext(0);

/** On a turned phone, the buttons of the system and the camera take their part of the width, too. */
function useRoom(): number {
  const { left, right } = useSystemBars();
  return useWindowDimensions().width - left - right - useContext(SideBarContext);
}

/** The column of a page. Only the outermost one keeps room free. */
export function useColumn(wide: boolean): Column {
  const outer = useContext(ColumnContext);
  const room = useRoom();
  const gutter = outer || wide ? 0 : Math.max(0, (room - READABLE_WIDTH) / 2);
  const isNarrowed = outer?.isNarrowed ?? !wide;
  return useMemo(() => ({ gutter, isNarrowed }), [gutter, isNarrowed]);
}

/** How wide the content of the page or window around is: on a tablet, less than the screen. */
export function usePageWidth(): number {
  const room = useRoom();
  return useContext(ColumnContext)?.isNarrowed ? Math.min(room, READABLE_WIDTH) : room;
}

/** The style of a bar that reaches from edge to edge of its page. */
export function useFullWidth(): { marginHorizontal: number } | null {
  const gutter = useContext(ColumnContext)?.gutter;
  return gutter ? { marginHorizontal: -gutter } : null;
}
