import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.INVENTORY_NAVIGATOR]: undefined;
  }
}

export const InventoryNavigator = (_: ScreenProps<typeof ToolsRoute.INVENTORY_NAVIGATOR>) => <ComingSoon />;
