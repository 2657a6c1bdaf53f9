import type { CommunicationHubRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { HubParams } from './Hub';

declare global {
  interface RouteParams {
    [CommunicationHubRoute.COMMUNICATIONS_HUB]: HubParams | undefined;
  }
}

export const CommunicationHubNavigator = (
  _: ScreenProps<typeof CommunicationHubRoute.COMMUNICATIONS_HUB>,
) => <ComingSoon />;
