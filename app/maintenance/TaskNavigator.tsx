/*
 * Builds the stack for the tasks of a work order, with the list, the details and the communication
 * hub. Three routes mount it, one in maintenance and two in time, and the params they pass name
 * the screen to open at.
 */
import {
  CommunicationHubRoute,
  type ReliabilityRoute,
  TaskRoute,
  type TimeRoute,
} from '@/app/constants/routes';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { createStack } from '@/app/kit/navigation/createStack';
import type { OpenAt, ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { TaskDetails } from '@/app/tasks/details/TaskDetails';
import { TasksList } from './tasklist/TasksList';

const { Navigator, Screen } = createStack();

/**
 * Indexing with a union of keys gives the union of both route names, so an opener can name the
 * list or the details. The hub isn't among them: it is there to be reached from within the stack.
 */
type TaskNavigatorParams = OpenAt<(typeof TaskRoute)['TASK_LIST' | 'TASK_DETAILS']>;

declare global {
  interface RouteParams {
    [ReliabilityRoute.TASKS_NAVIGATOR]: TaskNavigatorParams;
    [TimeRoute.TASK]: TaskNavigatorParams;
    [TimeRoute.WORK_ORDER_TASK_LIST]: TaskNavigatorParams;
  }
}

type Name =
  typeof ReliabilityRoute.TASKS_NAVIGATOR | typeof TimeRoute.TASK | typeof TimeRoute.WORK_ORDER_TASK_LIST;

/** The tasks of one work order, or one task. Whoever opens it names the screen. */
export const TaskNavigator = (_: ScreenProps<Name>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen name={TaskRoute.TASK_LIST} getComponent={() => TasksList} />
    <Screen name={TaskRoute.TASK_DETAILS} getComponent={() => TaskDetails} />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => CommunicationHubNavigator}
      options={noHeader}
    />
  </Navigator>
);
