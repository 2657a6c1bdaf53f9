import type { TimeRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

interface AssetDetailsParams {
  data: readonly { entityID?: string | null; entityTypeID?: number | null }[];
  scrollToMessageID?: string | null;
  showHeader?: boolean;
}

declare global {
  interface RouteParams {
    [ToolsRoute.ASSET_DETAILS]: AssetDetailsParams;
    [TimeRoute.ASSET_DETAILS]: AssetDetailsParams;
  }
}

type Name = typeof ToolsRoute.ASSET_DETAILS | typeof TimeRoute.ASSET_DETAILS;

export const AssetDetailsNavigator = (
  _: ScreenProps<Name> | (AssetDetailsParams & { onAssetDetailsModalClose: () => void }),
) => <ComingSoon />;
