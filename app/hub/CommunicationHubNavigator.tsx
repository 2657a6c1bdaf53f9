import type { CommunicationHubRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [CommunicationHubRoute.COMMUNICATIONS_HUB]: undefined;
  }
}

export const CommunicationHubNavigator = (
  _: ScreenProps<typeof CommunicationHubRoute.COMMUNICATIONS_HUB>,
) => <ComingSoon />;
