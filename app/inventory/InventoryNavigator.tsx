import { ComingSoon } from '../kit/layouts/ComingSoon';

export const InventoryNavigator = ComingSoon;
