import { ComingSoon } from '../kit/layouts/ComingSoon';

export const FormsNavigator = ComingSoon;
