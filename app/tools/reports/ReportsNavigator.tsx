/*
 * Stacks a single report above the list of reports, which comes first and so is the starting
 * screen. The title of a report is read from the object pushed with the route, and is empty if it
 * has no `pbiName`.
 */
import { ReportsRoute, type TabRoute, type ToolsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { ReportListView } from './ReportListView';
import { ReportView } from './ReportView';

declare global {
  interface RouteParams {
    [TabRoute.REPORTS]: undefined;
    [ToolsRoute.REPORT_NAVIGATOR]: undefined;
  }
}

const { Navigator, Screen } = createStack();

export const ReportsNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen name={ReportsRoute.ALL_REPORTS} getComponent={() => ReportListView} />
    <Screen
      name={ReportsRoute.REPORT}
      getComponent={() => ReportView}
      options={({ route }) => ({ title: route.params.report.pbiName ?? '' })}
    />
  </Navigator>
);
