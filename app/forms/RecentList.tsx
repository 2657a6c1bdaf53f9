import { ComingSoon } from '../kit/layouts/ComingSoon';

export const RecentList = ComingSoon;
