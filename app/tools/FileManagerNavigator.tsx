import { ComingSoon } from '../kit/layouts/ComingSoon';

export const FileManagerNavigator = ComingSoon;
