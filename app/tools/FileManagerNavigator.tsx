import type { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.FILE_MANAGER]: undefined;
    [ToolsRoute.FILE_MANAGER_NAVIGATOR]: undefined;
  }
}

/** For some users it takes the place of the home screen. */
type Name = typeof TabRoute.HOME | typeof TabRoute.FILE_MANAGER | typeof ToolsRoute.FILE_MANAGER_NAVIGATOR;

export const FileManagerNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
