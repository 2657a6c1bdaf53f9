import { DispatchRoute, type TabRoute, ToolsRoute } from '@/app/constants/routes';
import { JobsNavigator } from '@/app/jobs/JobsNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { DispatchHomeScreen } from './DispatchHomeScreen';

const { Navigator, Screen } = createStack();

declare global {
  interface RouteParams {
    [TabRoute.DISPATCH]: undefined;
    [ToolsRoute.DISPATCH_NAVIGATOR]: undefined;
  }
}

/** The dispatch board, with the jobs that are opened from it: as a tab it has no stack around it that holds them. */
export const DispatchNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen name={DispatchRoute.LANDING} getComponent={() => DispatchHomeScreen} />
    <Screen name={ToolsRoute.JOBS_NAVIGATOR} getComponent={() => JobsNavigator} options={noHeader} />
  </Navigator>
);
