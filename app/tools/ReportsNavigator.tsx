import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export const ReportsNavigator = ComingSoon;
