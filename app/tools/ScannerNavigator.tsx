/*
 * Shows a coming-soon placeholder on the scanner tab, whose route is declared here without params.
 */
import type { TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [TabRoute.SCANNER]: undefined;
  }
}

export const ScannerNavigator = (_: ScreenProps<typeof TabRoute.SCANNER>) => <ComingSoon />;
