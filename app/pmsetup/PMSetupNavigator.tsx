import type { PMSetupRoute, TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

type PMSetupNavigatorParams = { hideBack?: boolean } | undefined;

declare global {
  interface RouteParams {
    [TabRoute.PM_SETUP]: PMSetupNavigatorParams;
    [PMSetupRoute.PM_SETUP]: PMSetupNavigatorParams;
  }
}

type Name = typeof TabRoute.PM_SETUP | typeof PMSetupRoute.PM_SETUP;

export const PMSetupNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
