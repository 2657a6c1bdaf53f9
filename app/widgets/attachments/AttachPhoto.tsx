import type { AppRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [AppRoute.ATTACH_PHOTO]: undefined;
  }
}

export const AttachPhoto = (_: ScreenProps<typeof AppRoute.ATTACH_PHOTO>) => <ComingSoon />;
