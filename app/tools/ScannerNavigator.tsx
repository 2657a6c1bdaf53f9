import { ComingSoon } from '../kit/layouts/ComingSoon';

export const ScannerNavigator = ComingSoon;
