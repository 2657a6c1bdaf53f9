import { ComingSoon } from '../kit/layouts/ComingSoon';

export const AssetMapSplitView = ComingSoon;
