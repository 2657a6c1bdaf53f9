/*
 * Runs `TaskPartList` against a real store and database, and changes the tables under it as a
 * download would. Two planned parts are picked, then one is recorded as taken, and the selection
 * must shrink to the other without being lost.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { haveTasks } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { TaskPartList } from './TaskPartList';

withDatabase();
// Presses follow one another at once here, and must not be swallowed as double taps.
doubleTap.interval = 0;

test('picked parts stay picked through a download, but for one that a colleague has taken meanwhile', async () => {
  await haveTasks({ taskID: 'a' });
  await tables.UnitsOfMeasure.saveEntityLocally({ unitOfMeasureID: 'each', name: 'Each', deleted: 0 });
  const parts = ['Belt', 'Filter'];
  await tables.Products.saveEntitiesLocally(
    [...parts, 'Clamp'].map((name) => ({
      productID: name,
      name,
      unitOfMeasureID: 'each',
      active: 1,
      deleted: 0,
    })),
  );
  // The usage names the task `A` although it was set up as `a`; the two titles found below show
  // that the parts are matched to it all the same.
  await tables.ProductUsage.saveEntitiesLocally(
    parts.map((productID) => ({
      taskProductID: productID,
      productID,
      taskID: 'A',
      totalVolumeUsed: 2,
      deleted: 0,
    })),
  );
  render(
    <Provider store={store}>
      <TaskPartList workOrderID="wo" layout={{ title: [{ row: 0, rowOrder: 0, key: 'tasksdescription' }] }} />
    </Provider>,
  );
  await screen.findByText('Belt');
  expect(screen.getAllByText('a')).toHaveLength(2);
  fireEvent.press(screen.getByTestId('Check Out Parts'));
  for (const name of parts) fireEvent.press(await screen.findByTestId(name));
  await screen.findByText('Selected: 2');
  await act(() =>
    tables.AssociatedProducts.saveEntityLocally({
      associatedProductID: 'out',
      associationID: 'a',
      productID: 'Belt',
      type: EntityTypeID.TASKS,
      taken: 2,
      deleted: 0,
    }),
  );
  // Belt is planned at 2 and now has 2 taken, so it may no longer stay picked.
  await screen.findByText('2 of 2');
  // Nobody has planned it.
  await act(() =>
    tables.AssociatedProducts.saveEntityLocally({
      associatedProductID: 'unplanned',
      associationID: 'A',
      productID: 'Clamp',
      type: EntityTypeID.TASKS,
      taken: 4,
      checkedIn: 1,
      deleted: 0,
    }),
  );
  // 4 taken less 1 checked in makes 3, which also stands for the plan that is missing.
  await screen.findByText('3 of 3');
  // Only Filter is left.
  await waitFor(() => expect(screen.getByText('Selected: 1')).toBeTruthy());
});
