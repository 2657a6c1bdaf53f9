import type { AssetDetailsRoute, CertificationsRoute, TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';

type CertificationsMobileNavigatorParams = StackParams<
  typeof CertificationsRoute.CERTIFICATION_DETAILS,
  { hideBack?: boolean }
>;

declare global {
  interface RouteParams {
    [CertificationsRoute.CERTIFICATION_DETAILS]: {
      /** One of `CertificationTypeTabs`. */
      certificationType: string;
      certificationData: {
        employeeID?: string | null;
        assetID?: string | null;
        certificationID?: string | null;
      };
    };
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
