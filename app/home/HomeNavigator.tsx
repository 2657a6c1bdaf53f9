import { ComingSoon } from '../kit/layouts/ComingSoon';

export const HomeNavigator = ComingSoon;
