import type { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

type TimeNavigatorParams = { fromTab?: boolean } | undefined;

declare global {
  interface RouteParams {
    [TabRoute.TIME]: TimeNavigatorParams;
    [ToolsRoute.TIME_NAVIGATOR]: TimeNavigatorParams;
  }
}

type Name = typeof TabRoute.TIME | typeof ToolsRoute.TIME_NAVIGATOR;

export const TimeNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
