import { ComingSoon } from '../kit/layouts/ComingSoon';

export const PMSetupNavigator = ComingSoon;
