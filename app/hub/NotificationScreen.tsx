import { ComingSoon } from '../kit/layouts/ComingSoon';

export const NotificationScreen = ComingSoon;
