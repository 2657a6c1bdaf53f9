import { ComingSoon } from '../kit/layouts/ComingSoon';

export const CertificationsMobileNavigator = ComingSoon;
