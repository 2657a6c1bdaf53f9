/*
 * Shows a coming-soon placeholder for reports, whether reached by the tab or from the tools, with
 * no params on either route.
 */
import type { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.REPORTS]: undefined;
    [ToolsRoute.REPORT_NAVIGATOR]: undefined;
  }
}

type Name = typeof TabRoute.REPORTS | typeof ToolsRoute.REPORT_NAVIGATOR;

export const ReportsNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
