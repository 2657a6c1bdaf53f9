import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.NOTIFICATIONS]: { refresh?: number } | undefined;
  }
}

export const NotificationScreen = (_: ScreenProps<typeof ToolsRoute.NOTIFICATIONS>) => <ComingSoon />;
