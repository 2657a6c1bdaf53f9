import type { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.DISPATCH]: undefined;
    [ToolsRoute.DISPATCH_NAVIGATOR]: undefined;
  }
}

type Name = typeof TabRoute.DISPATCH | typeof ToolsRoute.DISPATCH_NAVIGATOR;

export const DispatchNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
