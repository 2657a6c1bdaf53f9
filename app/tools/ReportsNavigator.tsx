import { ComingSoon } from '../kit/layouts/ComingSoon';

export const ReportsNavigator = ComingSoon;
