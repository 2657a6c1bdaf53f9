import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { ReliabilityRoute, TabRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { translator } from '@/app/strings/translator';
import { ReliabilityScreen } from './ReliabilityScreen';

const { Navigator, Screen } = createNativeStackNavigator<Record<string, object | undefined>>();

interface ReliabilityNavigatorProps {
  /** `fromTab` is false where another stack shows the maintenance home. */
  route: { params?: { fromTab?: boolean } };
}

const titled = (key: string) => ({ title: translator(`scenes.reliability.${key}`) });

/** The maintenance home, its lists, and the tasks of a work order. */
export const ReliabilityNavigator = ({ route: { params } }: ReliabilityNavigatorProps) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={ReliabilityRoute.LANDING}
      component={ReliabilityScreen}
      options={{ title: TabRoute.RELIBILITY, headerShown: params?.fromTab === false }}
    />
    <Screen
      name={ReliabilityRoute.BOARDS}
      getComponent={() => require('./BoardsList').BoardsList}
      options={titled('reliabilityscreen.selectboardtitle')}
    />
    <Screen
      name={ReliabilityRoute.WORK_ORDERS}
      getComponent={() => require('./WorkOrdersList').WorkOrdersList}
      options={titled('workorderslist.title')}
    />
    <Screen
      name={ReliabilityRoute.WORK_ORDER}
      component={ComingSoon}
      options={titled('addworkorder.title')}
    />
    <Screen
      name={ReliabilityRoute.COMPLETION}
      component={ComingSoon}
      options={titled('taskcompletion.title')}
    />
    <Screen
      name={ReliabilityRoute.TASKS_NAVIGATOR}
      getComponent={() => require('./TaskNavigator').TaskNavigator}
      options={{ headerShown: false }}
    />
  </Navigator>
);
