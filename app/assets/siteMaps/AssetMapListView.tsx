/*
 * Lists the assets of one group, searchable and filtered. `useAssetSearch` is bound to the group's
 * id and the filter template for site maps, and its result drives `AssetSearchList`. A pressed row
 * reports its asset's id, which may be null, and what happens then is up to the caller.
 */
import { AssetSearchList } from '@/app/assets/list/AssetSearchList';
import { useAssetSearch } from '@/app/assets/list/useAssetSearch';
import { AssetListCell } from '@/app/widgets/assets/AssetListCell';
import { AssetMapFilterTemplate } from '@/app/widgets/filters/filterTemplates';

interface AssetMapListViewProps {
  assetGroupID: string;
  showsHealth: boolean;
  onAssetPressed: (assetID: string | null) => void;
}

/** The assets of a map's group as a list. */
export function AssetMapListView({ assetGroupID, showsHealth, onAssetPressed }: AssetMapListViewProps) {
  const search = useAssetSearch({ template: AssetMapFilterTemplate, assetGroupID });
  return (
    <AssetSearchList
      testID="assetList"
      search={search}
      renderAsset={(asset) => (
        <AssetListCell
          item={asset}
          hasLink
          showHealthScore={showsHealth}
          onPress={({ assetID }) => onAssetPressed(assetID)}
        />
      )}
    />
  );
}
