import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.ASSET_MAPS_LIST]: { bottomTabNavigation?: boolean } | undefined;
  }
}

export const AssetMapSplitView = (_: ScreenProps<typeof ToolsRoute.ASSET_MAPS_LIST>) => <ComingSoon />;
