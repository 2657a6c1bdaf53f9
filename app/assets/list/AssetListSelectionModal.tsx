/*
 * Lets the user tick assets in a searchable list and hands the ticked ones over when the window is
 * saved. The window owns the ticks and the inner list only shows them, so an asset stays ticked
 * when another search or filter takes it out of sight.
 */
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { textsOf } from '@/app/strings/translator';
import { AssetListCell } from '@/app/widgets/assets/AssetListCell';
import { AssetFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import type { AssetView } from '@/KorvaneLib/Database/tables/assets/assetListQuery';
import { AssetSearchList } from './AssetSearchList';
import { useAssetSearch } from './useAssetSearch';

const text = textsOf('scenes.reliability.editlocation.assetselection');

interface AssetSelectionProps {
  /** These aren't offered. */
  existingAssets: readonly AssetView[];
  selectedAssets: readonly AssetView[];
  onAssetSelected: (asset: AssetView) => void;
}

/**
 * Compares by id, since a new read brings new objects for the same assets.
 */
const holds = (assets: readonly AssetView[], asset: AssetView) =>
  assets.some(({ assetID }) => assetID === asset.assetID);

function AssetSelection({ existingAssets, selectedAssets, onAssetSelected }: AssetSelectionProps) {
  // Kept in state for its identity: `useAssetSearch` reads again whenever this record is another
  // one, and a literal would be new on each render. It is therefore fixed at mounting, and later
  // changes of `existingAssets` have no effect.
  const [offered] = useState({
    isPlaced: false,
    exceptIDs: existingAssets.map(({ assetID }) => assetID),
  });
  const search = useAssetSearch({ template: AssetFilterTemplate, offered });
  return (
    <AssetSearchList
      testID="Asset Selection"
      search={search}
      renderAsset={(asset) => (
        <AssetListCell item={asset} isSelected={holds(selectedAssets, asset)} onPress={onAssetSelected} />
      )}
    />
  );
}

interface AssetListSelectionModalProps {
  /** These aren't offered. */
  existingAssets?: readonly AssetView[];
  /** Gets the ticked assets, unless it was closed. */
  onModalClosed: (assets?: AssetView[]) => void;
}

/** A window in which assets without a location are ticked. */
export function AssetListSelectionModal({
  existingAssets = [],
  onModalClosed,
}: AssetListSelectionModalProps) {
  // Whole views in the order ticked, and not just ids, because the caller gets them as they are.
  const [ticked, setTicked] = useState<AssetView[]>([]);
  const toggle = (asset: AssetView) =>
    setTicked(
      holds(ticked, asset) ? ticked.filter(({ assetID }) => assetID !== asset.assetID) : [...ticked, asset],
    );

  // Closing passes nothing, while saving with no ticks passes an empty array, so callers can tell
  // the two apart. The guard against double taps keeps one save from being reported twice.
  return (
    <RenderSaveHeaderPage
      isModal
      title={text('headerlabel')}
      formModalHeaderProps={{ labelLeft: undefined, iconLeft: Images.CLOSE, labelRight: text('savelabel') }}
      onCancelPressed={() => onModalClosed()}
      onSavePressed={preventDoubleTap(() => onModalClosed(ticked))}
    >
      <AssetSelection existingAssets={existingAssets} selectedAssets={ticked} onAssetSelected={toggle} />
    </RenderSaveHeaderPage>
  );
}
