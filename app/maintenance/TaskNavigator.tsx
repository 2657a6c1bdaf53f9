import { ComingSoon } from '../kit/layouts/ComingSoon';

export const TaskNavigator = ComingSoon;
