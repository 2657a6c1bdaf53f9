import type { TimeRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.ASSET_DETAILS]: undefined;
    [TimeRoute.ASSET_DETAILS]: undefined;
  }
}

type Name = typeof ToolsRoute.ASSET_DETAILS | typeof TimeRoute.ASSET_DETAILS;

export const AssetDetailsNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
