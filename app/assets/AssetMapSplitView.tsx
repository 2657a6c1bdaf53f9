import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export const AssetMapSplitView = ComingSoon;
