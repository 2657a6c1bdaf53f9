import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

declare global {
  interface RouteParams {
    [ToolsRoute.PROFILE]: undefined;
  }
}

export const ProfileScreen = () => <ComingSoon />;
