import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.ASSETS]: { bottomTabNavigation?: boolean } | undefined;
  }
}

export const AssetsList = (_: ScreenProps<typeof ToolsRoute.ASSETS>) => <ComingSoon />;
