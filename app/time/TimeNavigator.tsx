import { ComingSoon } from '../kit/layouts/ComingSoon';

export const TimeNavigator = ComingSoon;
