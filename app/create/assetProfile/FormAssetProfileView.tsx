import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { AssetProfile } from './AssetProfile';

interface FormAssetProfileViewProps {
  assetID: string;
  /** The profile that the answer holds. */
  assetData?: AssetProfile;
  readOnly?: boolean;
  onChange: (profile: AssetProfile) => void;
}

export const FormAssetProfileView = (_: FormAssetProfileViewProps) => <ComingSoon />;
