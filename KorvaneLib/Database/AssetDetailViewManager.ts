import { tables } from './registry';
import type { AssetDetails } from './tables/assets/assetDetailsQuery';

/** One asset with the records that it points to, as its card shows it and its editor takes it. */
export const AssetDetailViewManager = {
  /** Null when the asset isn't on this device. */
  getAssetDetailViewByID: (assetID: string): Promise<AssetDetails | null> =>
    tables.Asset.getAssetData(assetID),
};
