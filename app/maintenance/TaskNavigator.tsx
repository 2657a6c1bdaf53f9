import { type ReliabilityRoute, TaskRoute, type TimeRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { createStack } from '@/app/kit/navigation/createStack';
import type { OpenAt, ScreenProps } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { translator } from '@/app/strings/translator';
import type { WOListKind } from './workOrderCounts';
import type { ListedWorkOrder } from './WorkOrdersListCell';

const { Navigator, Screen } = createStack();

interface TasksListParams {
  boardID?: string | null;
  workOrderID: string;
  workOrderName?: string | null;
  workOrder?: ListedWorkOrder;
  filterType?: WOListKind;
}

type TaskNavigatorParams = OpenAt<(typeof TaskRoute)['QR_SCANNER_MODAL' | 'TASK_LIST' | 'TASK_DETAILS']>;

declare global {
  interface RouteParams {
    [ReliabilityRoute.TASKS_NAVIGATOR]: TaskNavigatorParams;
    [TimeRoute.TASK]: TaskNavigatorParams;
    [TimeRoute.WORK_ORDER_TASK_LIST]: TaskNavigatorParams;
    // These move to their screens when those are built.
    [TaskRoute.TASK_LIST]: TasksListParams;
    [TaskRoute.TASK_DETAILS]: {
      taskView: import('@/KorvaneLib/Database/tables/maintenance/taskView').TaskView;
    };
  }
}

type Name =
  typeof ReliabilityRoute.TASKS_NAVIGATOR | typeof TimeRoute.TASK | typeof TimeRoute.WORK_ORDER_TASK_LIST;

/** The tasks of one work order. Whoever opens it names the screen; alone it scans a code. */
export const TaskNavigator = (_: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={TaskRoute.QR_SCANNER_MODAL}
      component={ComingSoon}
      options={{ title: translator('scenes.reliability.reliabilityscreen.scanqr') }}
    />
    <Screen
      name={TaskRoute.TASK_LIST}
      component={ComingSoon}
      options={({ route }) => ({ title: route.params.workOrderName ?? undefined })}
    />
    <Screen
      name={TaskRoute.TASK_DETAILS}
      component={ComingSoon}
      options={{ title: translator('scenes.reliability.taskdetails.taskdetails') }}
    />
  </Navigator>
);
