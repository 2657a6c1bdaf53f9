interface AssetSearchListProps {
  search: AssetSearch;
  testID: string;
  renderAsset: (asset: AssetView) => ReactElement;
  /** With it, the bar has a scan button. */
  onScanResult?: (entity: FoundEntity) => void;
}

/** Assets under their search bar. */
export const AssetSearchList = ({ search: { assets, error, again, bar }, testID, renderAsset, onScanResult }: AssetSearchListProps) => (
  <View {...testProps('page')} style={globalSS.flex1}>
    <SearchAndFilterComponentView {...bar} count={assets?.length} accessibilityLabel="Asset Filter" onScanResult={onScanResult} />
    <FlatListBase
      {...testProps(testID)}
      key={bar.searchText}
      data={error ? [] : assets}
      keyExtractor={({ assetID }) => assetID ?? ''}
      renderItem={({ item }) => renderAsset(item)}
      ItemSeparatorComponent={Divider}
      ListEmptyComponent={<ListWithoutRows isRead={Boolean(assets)} error={error} again={again} />}
      ListFooterComponent={<ListFooterComponent count={assets?.length} />}
    />
  </View>
);
