import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';

export interface CreateNewAssetProps {
  /** The asset to edit; without it, a new one. */
  assetID?: string | null;
  onCancel: () => void;
  onSave: (asset: AssetRow) => void;
  fromForms?: boolean;
}

/** Creates or edits an asset, in a window of its own for as long as it is drawn. */
export const CreateNewAsset = ({ onCancel }: CreateNewAssetProps) => (
  <RenderModalView transparent={false} onBackPressed={onCancel}>
    <ComingSoon />
  </RenderModalView>
);
