import { ComingSoon } from '../kit/layouts/ComingSoon';

export const CommunicationHubNavigator = ComingSoon;
