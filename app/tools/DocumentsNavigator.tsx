import { ComingSoon } from '../kit/layouts/ComingSoon';

export const DocumentsNavigator = ComingSoon;
