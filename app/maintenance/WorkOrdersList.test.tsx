import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { ReliabilityRoute } from '@/app/constants/routes';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { createStack } from '@/app/kit/navigation/createStack';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { haveTasks } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { WorkOrdersList } from './WorkOrdersList';

withDatabase();

test('corrected hours show at once in the list of a board that goes by them', async () => {
  await haveTasks({ taskID: 'grease' });
  await tables.WorkOrders.changeEntity('wo', { assetID: 'pump', dueAt: 80 });
  const Stack = createStack();
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen
            name={ReliabilityRoute.WORK_ORDERS}
            getComponent={() => WorkOrdersList}
            initialParams={{ boardID: 'board', frequencyID: FrequencyIDs.FrequencyHours }}
          />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await screen.findByText('20 hrs ago');
  await act(() => tables.Asset.changeEntity('pump', { hours: '90' }));
  await screen.findByText('10 hrs ago');
});
