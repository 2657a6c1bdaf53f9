/*
 * Sets up the stack of the time section, with the calendar as its landing screen and the screens
 * for line items, assets, jobs and tasks beside it. The navigator's own fromTab parameter is
 * handed on to the calendar, which decides by it whether to show a back button. Two of the routes
 * share TaskNavigator.
 */
import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { type TabRoute, TimeRoute, type ToolsRoute } from '@/app/constants/routes';
import { AssignmentDetail } from '@/app/jobs/assignment/AssignmentDetail';
import { JobsNavigator } from '@/app/jobs/JobsNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { TaskNavigator } from '@/app/maintenance/TaskNavigator';
import { TimeScreen } from './TimeScreen';

const { Navigator, Screen } = createStack();

type TimeNavigatorParams = { fromTab?: boolean } | undefined;

/**
 * Merged into the global list of route parameters. Both names take the same ones, because the same
 * navigator is mounted under either.
 */
declare global {
  interface RouteParams {
    [TabRoute.TIME]: TimeNavigatorParams;
    [ToolsRoute.TIME_NAVIGATOR]: TimeNavigatorParams;
  }
}

/**
 * Lets one component be typed for both of its routes.
 */
type Name = typeof TabRoute.TIME | typeof ToolsRoute.TIME_NAVIGATOR;

/** The weekly calendar, and the work that its timers are linked to. */
export const TimeNavigator = ({ route: { params } }: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={TimeRoute.LANDING}
      getComponent={() => TimeScreen}
      initialParams={{ fromTab: params?.fromTab }}
      options={noHeader}
    />
    <Screen name={TimeRoute.ASSIGNMENT_DETAILS} getComponent={() => AssignmentDetail} />
    <Screen name={TimeRoute.ASSET_DETAILS} getComponent={() => AssetDetailsNavigator} options={noHeader} />
    <Screen name={TimeRoute.JOBS} getComponent={() => JobsNavigator} options={noHeader} />
    <Screen name={TimeRoute.TASK} getComponent={() => TaskNavigator} options={noHeader} />
    <Screen name={TimeRoute.WORK_ORDER_TASK_LIST} getComponent={() => TaskNavigator} options={noHeader} />
  </Navigator>
);
