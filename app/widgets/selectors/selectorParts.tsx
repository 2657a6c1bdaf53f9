import type { PropsWithChildren } from 'react';
import { View } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';

/** Over a pick list: the record whose parts are offered. */
export const ListHeading = ({ children }: PropsWithChildren) => (
  <View style={[globalSS.bg_color_primary, globalSS.ph16, globalSS.pv12]}>{children}</View>
);

/** What a selector's field shows: the name of the one chosen row, or how many there are. */
export function shownChoice<Row>(
  rows: readonly Row[] | null | undefined,
  showsCount: boolean,
  nameOf: (row: Row) => string | null,
): string | null {
  const [first] = rows ?? [];
  if (!first) return null;
  return showsCount ? String(rows!.length) : nameOf(first);
}
