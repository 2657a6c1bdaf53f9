/*
 * Sets up the stack of inventory screens, with the landing screen first and therefore the one
 * shown when no other is asked for. From there the way leads to the list and the details, or
 * through the pickers for a job or a work order and its task to a check-out or check-in. Each
 * screen is given through `getComponent`, so it is fetched only when it is to be rendered. Most
 * titles are fixed here, while that of the task picker depends on the flow in its params.
 */
import type { ToolsRoute } from '@/app/constants/routes';
import { InventoryRoute, TaskRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { InventoryAssociationDetails } from '@/app/scanning/InventoryAssociationDetails';
import { InventoryAssociationList } from '@/app/scanning/InventoryAssociationList';
import { textsOf, translator } from '@/app/strings/translator';
import { CheckIn } from './checking/CheckIn';
import { CheckOut } from './checking/CheckOut';
import { InventoryDetailsScreen } from './details/InventoryDetailsScreen';
import { flowTitle } from './InventoryFlow';
import { InventoryLandingScreen } from './InventoryLandingScreen';
import { InventoryListScreen } from './InventoryListScreen';
import { SelectJobScreen, SelectWorkOrderScreen, SelectWorkOrderTaskScreen } from './pickers/pickerScreens';
import { PurchaseRequestsScreen } from './requests/PurchaseRequestsScreen';

/**
 * Created once, outside the component. Made anew on each render, the navigator would be a
 * different component type every time, and React would mount the stack again and lose its state.
 */
const { Navigator, Screen } = createStack();

/**
 * Merges into the one global `RouteParams`, to which screens such as the landing screen and the
 * list add their own routes. A route declared twice must have the same type in both places, or it
 * doesn't compile.
 */
declare global {
  interface RouteParams {
    /**
     * The key is needed only as a type, so `import type` is enough for `ToolsRoute`.
     */
    [ToolsRoute.INVENTORY_NAVIGATOR]: StackParams<typeof InventoryRoute.INVENTORY_DETAILS>;
  }
}

/**
 * Bound to the inventory section. The title of the purchase requests lies in another section and
 * so goes through `translator` with its full key.
 */
const text = textsOf('scenes.tools.inventory');

/** Parts and their stock, checking them out and in, and purchase requests. A scanned code opens it at a part. */
export const InventoryNavigator = (_: ScreenProps<typeof ToolsRoute.INVENTORY_NAVIGATOR>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={InventoryRoute.INVENTORY}
      getComponent={() => InventoryLandingScreen}
      options={{ title: text('title') }}
    />
    <Screen
      name={InventoryRoute.INVENTORY_LIST}
      getComponent={() => InventoryListScreen}
      options={{ title: text('listtitle') }}
    />
    <Screen name={TaskRoute.INVENTORY_ASSOCIATION_LIST} getComponent={() => InventoryAssociationList} />
    <Screen name={TaskRoute.INVENTORY_ASSOCIATION_DETAILS} getComponent={() => InventoryAssociationDetails} />
    <Screen name={InventoryRoute.INVENTORY_DETAILS} getComponent={() => InventoryDetailsScreen} />
    <Screen
      name={InventoryRoute.SELECT_WORK_ORDER}
      getComponent={() => SelectWorkOrderScreen}
      options={noHeader}
    />
    <Screen
      name={InventoryRoute.SELECT_WORK_ORDER_TASK}
      getComponent={() => SelectWorkOrderTaskScreen}
      options={({ route }) => ({ title: flowTitle(route.params) })}
    />
    <Screen name={InventoryRoute.SELECT_JOB} getComponent={() => SelectJobScreen} options={noHeader} />
    <Screen
      name={InventoryRoute.CHECK_OUT}
      getComponent={() => CheckOut}
      options={{ title: text('checkout') }}
    />
    <Screen
      name={InventoryRoute.CHECK_IN}
      getComponent={() => CheckIn}
      options={{ title: text('checkin') }}
    />
    <Screen
      name={InventoryRoute.PURCHASE_REQUESTS}
      getComponent={() => PurchaseRequestsScreen}
      options={{ title: translator('scenes.tools.purchaseorderrequests.title') }}
    />
  </Navigator>
);
