/*
 * Registers the screens of a person's jobs in one stack, from the landing page down to line items,
 * assignments, work orders and prework authorization. Four places in the app mount it under their
 * own route names, and all four take the same params. Titles that are known up front are set here;
 * the one of a job list is worked out from its route.
 */
import { JobsRoute, type TabRoute, type TimeRoute, type ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { StackParams } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { LineItemsAndParts } from '@/app/lineitems/LineItemsAndParts';
import { ReliabilityNavigator } from '@/app/maintenance/ReliabilityNavigator';
import { translator } from '@/app/strings/translator';
import { AssignmentDetail } from './assignment/AssignmentDetail';
import { JobInfo } from './info/JobInfo';
import { jobListTitle, JobsListScreen } from './JobsListScreen';
import { JobsScreen } from './JobsScreen';
import { PreworkAuthDetails } from './prework/PreworkAuthDetails';

const { Navigator, Screen } = createStack();

/**
 * Built from the params of three of the seven screens below. The flag fromTab is optional, so a
 * caller may leave it out.
 */
type JobsNavigatorParams = StackParams<
  typeof JobsRoute.JOB_INFO | typeof JobsRoute.JOBS_LIST | typeof JobsRoute.ASSIGNMENT_DETAILS,
  { fromTab?: boolean }
>;

/**
 * The imports of TabRoute, TimeRoute and ToolsRoute are for types alone, as they serve just as
 * keys here, while JobsRoute is also needed at run time for the screen names.
 */
declare global {
  interface RouteParams {
    [TabRoute.JOBS]: JobsNavigatorParams;
    [ToolsRoute.JOBS]: JobsNavigatorParams;
    [ToolsRoute.JOBS_NAVIGATOR]: JobsNavigatorParams;
    [TimeRoute.JOBS]: JobsNavigatorParams;
  }
}

/** A person's jobs, and all that belongs to one of them. */
export const JobsNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={JobsRoute.LANDING}
      getComponent={() => JobsScreen}
      options={{ title: translator('scenes.jobs.jobsscreen.jobstitle') }}
    />
    <Screen name={JobsRoute.JOB_INFO} getComponent={() => JobInfo} />
    <Screen name={JobsRoute.LINE_ITEMS_AND_PARTS} getComponent={() => LineItemsAndParts} />
    <Screen name={JobsRoute.WORK_ORDERS} getComponent={() => ReliabilityNavigator} options={noHeader} />
    <Screen
      name={JobsRoute.JOBS_LIST}
      getComponent={() => JobsListScreen}
      options={({ route }) => ({ title: jobListTitle(route.params.jobType) })}
    />
    <Screen name={JobsRoute.ASSIGNMENT_DETAILS} getComponent={() => AssignmentDetail} />
    <Screen name={JobsRoute.PREWORKAUTH_DETAILS} getComponent={() => PreworkAuthDetails} />
  </Navigator>
);
