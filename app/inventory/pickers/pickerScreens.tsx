/*
 * Puts the pickers on navigation routes for checking parts in or out. The flow travels as route
 * params: a work order leads to its tasks, and a task or a job leads on to the check-in or
 * check-out route. These screens pass no `selectedID`, so a tap moves on at once, without a tick.
 */
import { InventoryRoute } from '@/app/constants/routes';
import { flowTitle, type InventoryFlow, isCheckIn } from '@/app/inventory/InventoryFlow';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import { SelectJob } from './SelectJob';
import { type PickedWorkOrder, SelectWorkOrder } from './SelectWorkOrder';
import { SelectWorkOrderTask } from './SelectWorkOrderTask';

declare global {
  interface RouteParams {
    [InventoryRoute.SELECT_WORK_ORDER]: InventoryFlow;
    /**
     * The work order picked in the step before has to come along, as the task screen reads its
     * tasks from it.
     */
    [InventoryRoute.SELECT_WORK_ORDER_TASK]: InventoryFlow & { workOrderDetails: PickedWorkOrder };
    [InventoryRoute.SELECT_JOB]: InventoryFlow;
  }
}

/**
 * Without the guard, two quick taps on cancel could go back two screens.
 */
const firstStep = (flow: InventoryFlow, goBack: () => void): FormModalHeaderProps => ({
  label: flowTitle(flow),
  labelLeft: translator('scenes.tools.inventory.cancel'),
  onCancel: preventDoubleTap(goBack),
});

/**
 * From here on the route itself tells the direction, since the params handed over hold just the
 * work and the product.
 */
const lastStep = (flow: InventoryFlow) =>
  isCheckIn(flow) ? InventoryRoute.CHECK_IN : InventoryRoute.CHECK_OUT;

export const SelectWorkOrderScreen = ({
  navigation,
  route: { params: flow },
}: ScreenProps<typeof InventoryRoute.SELECT_WORK_ORDER>) => (
  <SelectWorkOrder
    flow={flow}
    header={firstStep(flow, () => navigation.goBack())}
    onSelect={(workOrderDetails) =>
      navigation.navigate(InventoryRoute.SELECT_WORK_ORDER_TASK, { ...flow, workOrderDetails })
    }
  />
);

export const SelectWorkOrderTaskScreen = ({
  navigation,
  route: { params: flow },
}: ScreenProps<typeof InventoryRoute.SELECT_WORK_ORDER_TASK>) => (
  <SelectWorkOrderTask
    flow={flow}
    workOrderDetails={flow.workOrderDetails}
    onSelect={(task) =>
      navigation.navigate(lastStep(flow), {
        workOrder: flow.workOrderDetails,
        task,
        selectedProduct: flow.selectedProduct,
      })
    }
  />
);

export const SelectJobScreen = ({
  navigation,
  route: { params: flow },
}: ScreenProps<typeof InventoryRoute.SELECT_JOB>) => (
  <SelectJob
    flow={flow}
    header={firstStep(flow, () => navigation.goBack())}
    onSelect={(job) => navigation.navigate(lastStep(flow), { job, selectedProduct: flow.selectedProduct })}
  />
);
