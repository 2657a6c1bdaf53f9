import { ComingSoon } from '../kit/layouts/ComingSoon';

export const AssetsList = ComingSoon;
