import type { TabRoute, TimeRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

type JobsNavigatorParams = { fromTab?: boolean } | undefined;

declare global {
  interface RouteParams {
    [TabRoute.JOBS]: JobsNavigatorParams;
    [ToolsRoute.JOBS]: JobsNavigatorParams;
    [ToolsRoute.JOBS_NAVIGATOR]: JobsNavigatorParams;
    [TimeRoute.JOBS]: JobsNavigatorParams;
  }
}

type Name =
  typeof TabRoute.JOBS | typeof ToolsRoute.JOBS | typeof ToolsRoute.JOBS_NAVIGATOR | typeof TimeRoute.JOBS;

export const JobsNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
