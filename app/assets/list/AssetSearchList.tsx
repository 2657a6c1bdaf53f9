/*
 * Lays out a search bar and the list of assets that `useAssetSearch` found, leaving the look of
 * each row to the caller. The searched text is the list's key, so each new text mounts a new list
 * that starts at the top. After a failed read the list is given no rows, even if older ones are
 * there, because only an empty list shows the error and the way to try again.
 */
import type { ReactElement } from 'react';
import { View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { FoundEntity } from '@/app/widgets/filters/ScannedEntityWindow';
import { SearchAndFilterComponentView } from '@/app/widgets/filters/SearchAndFilterComponentView';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import type { AssetSearch } from './useAssetSearch';

interface AssetSearchListProps {
  /**
   * The whole result of the hook. Its `bar` is spread into the search bar, so text and filters
   * changed there go straight back to the hook.
   */
  search: AssetSearch;
  testID: string;
  renderAsset: (asset: AssetView) => ReactElement;
  /** With it, the bar has a scan button. */
  onScanResult?: (entity: FoundEntity) => void;
}

/** Assets under their search bar. */
export const AssetSearchList = ({
  search: { assets, error, again, bar },
  testID,
  renderAsset,
  onScanResult,
}: AssetSearchListProps) => (
  <View {...testProps('page')} style={globalSS.flex1}>
    <View style={[globalSS.ph16, globalSS.pv8]}>
      <SearchAndFilterComponentView
        {...bar}
        count={assets?.length}
        accessibilityLabel="Asset Filter"
        onScanResult={onScanResult}
      />
    </View>
    <FlatListBase
      {...testProps(testID)}
      key={bar.searchText}
      data={error ? [] : assets}
      keyExtractor={({ assetID }) => assetID ?? ''}
      renderItem={({ item }) => renderAsset(item)}
      ItemSeparatorComponent={Divider}
      ListEmptyComponent={<ReadState value={assets} error={error} again={again} />}
      ListFooterComponent={<ListFooterComponent count={assets?.length} />}
    />
  </View>
);
