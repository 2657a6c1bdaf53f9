import type { AssetDetailsRoute, CertificationsRoute, TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

type CertificationsMobileNavigatorParams = { hideBack?: boolean } | undefined;

declare global {
  interface RouteParams {
    [TabRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
    [CertificationsRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
    [AssetDetailsRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
  }
}

type Name =
  | typeof TabRoute.CERTIFICATIONS
  | typeof CertificationsRoute.CERTIFICATIONS
  | typeof AssetDetailsRoute.CERTIFICATIONS;

export const CertificationsMobileNavigator = (_: ScreenProps<Name>) => <ComingSoon />;
