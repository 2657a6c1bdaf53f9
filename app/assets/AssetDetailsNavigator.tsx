import { ComingSoon } from '../kit/layouts/ComingSoon';

export const AssetDetailsNavigator = ComingSoon;
