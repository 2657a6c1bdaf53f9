import { ComingSoon } from '../kit/layouts/ComingSoon';

export const JobsNavigator = ComingSoon;
