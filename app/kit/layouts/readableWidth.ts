import { createContext, useContext } from 'react';
import { useWindowDimensions } from 'react-native';

import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';

/** What the page or the window around keeps free at each side; null where nothing has looked after the width yet. */
export const GutterContext = createContext<number | null>(null);

/** How much to keep free at each side, so that what stands between has a readable width. */
export function useGutter(): number {
  const isLookedAfter = useContext(GutterContext) !== null;
  const { width } = useWindowDimensions();
  return isLookedAfter ? 0 : Math.max(0, Math.floor((width - READABLE_WIDTH) / 2));
}

/** The style of a bar that reaches from edge to edge of its page. */
export function useFullWidth(): { marginHorizontal: number } | null {
  const gutter = useContext(GutterContext);
  return gutter ? { marginHorizontal: -gutter } : null;
}
