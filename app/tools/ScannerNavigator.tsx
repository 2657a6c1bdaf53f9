import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export const ScannerNavigator = ComingSoon;
