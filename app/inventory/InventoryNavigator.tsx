import type { InventoryRoute, ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.INVENTORY_NAVIGATOR]: StackParams<typeof InventoryRoute.INVENTORY_DETAILS>;
    [InventoryRoute.INVENTORY_DETAILS]: { productID: string; identifierID?: string | null };
  }
}

export const InventoryNavigator = (_: ScreenProps<typeof ToolsRoute.INVENTORY_NAVIGATOR>) => <ComingSoon />;
