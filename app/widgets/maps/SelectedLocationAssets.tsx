import { View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { translator } from '@/app/strings/translator';
import type { ListedAsset } from '@/app/widgets/assets/AssetListCell';
import { Measured, PagedAsset, PanelTitle } from './mapControls';

interface SelectedLocationAssetsProps {
  assetsData: readonly ListedAsset[];
  /** For rows that don't name their location. */
  locationName?: string | null;
  /** Without it there is no close icon. */
  toggleLocationView?: () => void;
}

/** The assets at one location, a page for each. */
export const SelectedLocationAssets = ({
  assetsData,
  locationName,
  toggleLocationView,
}: SelectedLocationAssetsProps) => (
  <View>
    <PanelTitle
      title={
        assetsData[0]?.locationName ||
        locationName ||
        translator('scenes.reliability.assetdetails.historicallocations.location')
      }
      onClose={toggleLocationView}
    />
    <Divider />
    <Measured>
      {(width) => (
        <HorizontalPager
          dataList={assetsData}
          width={width}
          keyExtractor={({ assetID }) => assetID ?? ''}
          renderItem={({ item }) => (
            <View style={{ width }}>
              <PagedAsset asset={item} />
            </View>
          )}
        />
      )}
    </Measured>
  </View>
);
