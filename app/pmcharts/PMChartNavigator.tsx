import type { TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    /** `ToolsRoute.PM_CHARTS` is the same name. */
    [TabRoute.PM_CHARTING]: { hideBack?: boolean } | undefined;
  }
}

export const PMChartNavigator = (_: ScreenProps<typeof TabRoute.PM_CHARTING>) => <ComingSoon />;
