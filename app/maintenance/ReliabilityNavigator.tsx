/*
 * Builds the maintenance stack: its home, the choice of a board, the list of work orders, and the
 * tasks as a stack of their own. One component serves three routes, in the tabs, the tools and the
 * jobs, and they share one type of params.
 */
import { type JobsRoute, ReliabilityRoute, TabRoute, type ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps, StackParams } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { textsOf } from '@/app/strings/translator';
import { BoardsList } from './BoardsList';
import { ReliabilityScreen } from './ReliabilityScreen';
import { TaskNavigator } from './TaskNavigator';
import { WorkOrdersList } from './WorkOrdersList';

const { Navigator, Screen } = createStack();

/** `fromTab` is false where another stack shows the maintenance home. */
type ReliabilityNavigatorParams = StackParams<typeof ReliabilityRoute.WORK_ORDERS, { fromTab?: boolean }>;

/**
 * The home shows the stack's header only when `fromTab` is exactly false. Missing params or a
 * missing flag hide it, so a stack that needs the header on the home has to pass the flag itself.
 */
declare global {
  interface RouteParams {
    [TabRoute.RELIBILITY]: ReliabilityNavigatorParams;
    [ToolsRoute.MAINTENANCE_NAVIGATOR]: ReliabilityNavigatorParams;
    [JobsRoute.WORK_ORDERS]: ReliabilityNavigatorParams;
  }
}

type Name =
  typeof TabRoute.RELIBILITY | typeof ToolsRoute.MAINTENANCE_NAVIGATOR | typeof JobsRoute.WORK_ORDERS;

/**
 * The keys used below are relative to this prefix.
 */
const text = textsOf('scenes.reliability');

/** The maintenance home, its lists, and the tasks of a work order. */
export const ReliabilityNavigator = ({ route: { params } }: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={ReliabilityRoute.LANDING}
      getComponent={() => ReliabilityScreen}
      options={{ title: TabRoute.RELIBILITY, headerShown: params?.fromTab === false }}
    />
    <Screen
      name={ReliabilityRoute.BOARDS}
      getComponent={() => BoardsList}
      options={{ title: text('reliabilityscreen.selectboardtitle') }}
    />
    <Screen
      name={ReliabilityRoute.WORK_ORDERS}
      getComponent={() => WorkOrdersList}
      options={{ title: text('workorderslist.title') }}
    />
    <Screen name={ReliabilityRoute.TASKS_NAVIGATOR} getComponent={() => TaskNavigator} options={noHeader} />
  </Navigator>
);
