import type { TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.FORMS]: undefined;
  }
}

export const FormsNavigator = (_: ScreenProps<typeof TabRoute.FORMS>) => <ComingSoon />;
