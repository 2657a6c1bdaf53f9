/*
 * Shows an asset's card as the header of its chart, and opens the asset's editor when the card is
 * pressed. The multiselect state is owned by the caller and passes through to the chart with the
 * remaining props.
 */
import { useState } from 'react';

import { View } from 'react-native';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { AssetChart } from '@/app/pmcharts/chart/AssetChart';
import { NO_SELECTION, type SelectionProps } from '@/app/pmcharts/chart/selection';
import { useAppSelector } from '@/app/store/hooks';
import { AssetDetailsCard } from '@/app/widgets/assets/AssetDetailsCard';
import type { AssetDetailViewManager } from '@/KorvaneLib/Database/AssetDetailViewManager';

interface PMChartsAssetComponentListProps extends SelectionProps {
  /**
   * Null is excluded, so the caller has to wait for the asset before it draws this.
   */
  asset: NonNullable<Awaited<ReturnType<typeof AssetDetailViewManager.getAssetDetailViewByID>>>;
  applyTemplateClicked: () => void;
}

/** An asset's card, and its chart below it. */
export function PMChartsAssetComponentList({ asset, ...chart }: PMChartsAssetComponentListProps) {
  // Permissions that aren't there count as no permission, and the card then gets no edit handler.
  const canViewAssets = useAppSelector(
    (state) => state.currentUser.UserResourceGroupPermissions?.canViewAssets,
  );
  const [isEditing, setIsEditing] = useState(false);
  const close = () => setIsEditing(false);
  // Saving also drops the components selected in the chart, whereas cancelling leaves them
  // selected.
  const saved = () => {
    close();
    chart.setMultiselectComponentFlow(NO_SELECTION);
  };
  const header = (
    <View style={globalSS.m16}>
      <AssetDetailsCard
        assetDetails={asset}
        onEditClicked={canViewAssets ? () => setIsEditing(true) : undefined}
      />
    </View>
  );
  return (
    <>
      <AssetChart {...chart} asset={asset} header={header} />
      {isEditing ? <CreateNewAsset assetID={asset.assetID!} onCancel={close} onSave={saved} /> : null}
    </>
  );
}
