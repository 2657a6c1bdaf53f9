import { ComingSoon } from '../kit/layouts/ComingSoon';

export const PMChartNavigator = ComingSoon;
