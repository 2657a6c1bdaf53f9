import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export const DispatchNavigator = ComingSoon;
