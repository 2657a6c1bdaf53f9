import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { TaskRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { translator } from '@/app/strings/translator';

const { Navigator, Screen } =
  createNativeStackNavigator<Record<string, { workOrderName?: string } | undefined>>();

/** The tasks of one work order. Whoever opens it names the screen; alone it scans a code. */
export const TaskNavigator = () => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={TaskRoute.QR_SCANNER_MODAL}
      component={ComingSoon}
      options={{ title: translator('scenes.reliability.reliabilityscreen.scanqr') }}
    />
    <Screen
      name={TaskRoute.TASK_LIST}
      component={ComingSoon}
      options={({ route }) => ({ title: route.params?.workOrderName })}
    />
    <Screen
      name={TaskRoute.TASK_DETAILS}
      component={ComingSoon}
      options={{ title: translator('scenes.reliability.taskdetails.taskdetails') }}
    />
  </Navigator>
);
