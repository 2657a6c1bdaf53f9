import { View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { translator } from '@/app/strings/translator';
import type { ListedAsset } from '@/app/widgets/assets/AssetListCell';
import { AssetPager, PanelTitle } from './mapControls';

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
    <AssetPager assets={assetsData} />
  </View>
);
