import { ComingSoon } from '../kit/layouts/ComingSoon';

export const ReliabilityNavigator = ComingSoon;
