/*
 * Checks that the open screen follows the stored job and not the copy in its route params. It
 * renders the real screen in a stack, changes the job's client in the database and looks at what
 * the menu for adding is given.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { JobsRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { storeJobWork } from '@/testing/jobWork';
import { withDatabase } from '@/testing/withDatabase';
import { AddMenu } from './AddMenu';
import { LineItemsAndParts } from './LineItemsAndParts';

withDatabase();

const { Navigator, Screen } = createStack();

test('what is added goes to the client whom the office has named since the screen was opened', async () => {
  const job = await storeJobWork();
  await tables.Client.saveEntityLocally({ clientID: 'mill', name: 'Mill' });
  render(
    <Provider store={store}>
      <StackWindow onClose={() => undefined}>
        <Navigator>
          <Screen
            name={JobsRoute.LINE_ITEMS_AND_PARTS}
            component={LineItemsAndParts}
            initialParams={{ job, clientName: 'Harbour' }}
          />
        </Navigator>
      </StackWindow>
    </Provider>,
  );
  // Waits for the first name, so that the change below surely comes after the screen has opened.
  await screen.findByText('Harbour');
  await act(() => tables.Jobs.saveEntityLocally({ ...job, clientID: 'mill' }));
  await screen.findByText('Mill');
  // The menu saves with this prop, so a shown name that is right would not be proof enough.
  expect(screen.UNSAFE_getByType(AddMenu).props.job).toMatchObject({ clientID: 'mill' });
});
