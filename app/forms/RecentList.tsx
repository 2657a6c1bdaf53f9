import type { AppRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [AppRoute.RECENT_LIST]: undefined;
  }
}

export const RecentList = (_: ScreenProps<typeof AppRoute.RECENT_LIST>) => <ComingSoon />;
