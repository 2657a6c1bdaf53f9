import { ComingSoon } from '../kit/layouts/ComingSoon';

export const DispatchNavigator = ComingSoon;
