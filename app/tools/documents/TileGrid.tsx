import type { ReactElement } from 'react';
import { View } from 'react-native';

import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { FlatListBase, type FlatListBaseProps } from '@/app/kit/lists/FlatListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface TileGridProps<Item> extends Pick<
  FlatListBaseProps<Item>,
  'data' | 'keyExtractor' | 'ListFooterComponent'
> {
  /** What a tile needs, with the least room beside it. */
  leastWidth: number;
  renderTile: (item: Item) => ReactElement;
}

/** As many tiles side by side as the page has room for, evenly spread. */
export function TileGrid<Item>({ leastWidth, renderTile, ...list }: TileGridProps<Item>) {
  const room = usePageWidth() - 16;
  const columns = Math.max(1, Math.floor(room / leastWidth));
  return (
    <FlatListBase
      {...list}
      numColumns={columns}
      contentContainerStyle={globalSS.p8}
      renderItem={({ item }) => (
        <View style={[globalSS.ai_center, { width: room / columns }]}>{renderTile(item)}</View>
      )}
    />
  );
}
