/*
 * Stacks the landing, the details of a holder and a single certification, in the order in which a
 * person goes deeper. The same stack can be mounted under three different routes, which share one
 * type of parameters. The details go without the stack's header, while the other two screens have
 * a translated title.
 */
import { type AssetDetailsRoute, CertificationsRoute, type TabRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { translator } from '@/app/strings/translator';
import { Certification } from './Certification';
import { CertificationDetailsView } from './CertificationDetailsView';
import { CertificationsLandingScreen } from './CertificationsLandingScreen';

const { Navigator, Screen } = createStack();

/**
 * What a route that mounts this stack may be given: the parameters for starting at the details,
 * with an optional hideBack.
 */
type CertificationsMobileNavigatorParams = StackParams<
  typeof CertificationsRoute.CERTIFICATION_DETAILS,
  { hideBack?: boolean }
>;

/**
 * Merges into the global RouteParams, so the three routes are type-checked wherever they are
 * navigated to.
 */
declare global {
  interface RouteParams {
    [TabRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
    [CertificationsRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
    [AssetDetailsRoute.CERTIFICATIONS]: CertificationsMobileNavigatorParams;
  }
}

/**
 * The same three routes as in RouteParams above. Another place that mounts the stack has to be
 * added to both, or its props do not fit the component.
 */
type Name =
  | typeof TabRoute.CERTIFICATIONS
  | typeof CertificationsRoute.CERTIFICATIONS
  | typeof AssetDetailsRoute.CERTIFICATIONS;

/** Who and what is certified. Opened at the details of one holder, going back leaves it. */
export const CertificationsMobileNavigator = (_: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={CertificationsRoute.LANDING}
      getComponent={() => CertificationsLandingScreen}
      options={{ title: translator('scenes.certifications.certificationslabel') }}
    />
    <Screen
      name={CertificationsRoute.CERTIFICATION_DETAILS}
      getComponent={() => CertificationDetailsView}
      options={noHeader}
    />
    <Screen
      name={CertificationsRoute.CERTIFICATION}
      getComponent={() => Certification}
      options={{ title: translator('scenes.certifications.certificationlabel') }}
    />
  </Navigator>
);
