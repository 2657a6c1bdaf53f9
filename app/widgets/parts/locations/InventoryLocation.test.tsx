/*
 * Renders the location field against a real database with two places of one part, first without a
 * place and then with one, to show that the figure follows the choice.
 */
import { render, screen } from '@testing-library/react-native';

import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { InventoryLocation } from './InventoryLocation';

withDatabase();

test('until a place is chosen, what is available at all of them is shown', async () => {
  await tables.Products.saveEntityLocally({ productID: 'bearing', deleted: 0 });
  await tables.StockroomTable.saveEntityLocally({ stockroomID: 'depot', name: 'Depot', deleted: 0 });
  const place = { partID: 'bearing', stockroomID: 'depot', reserved: 1, deleted: 0 };
  // Each place has 1 reserved, so the part has (20 - 1) + (4 - 1) = 22 available.
  await tables.StockroomPartTable.saveEntitiesLocally([
    { ...place, stockroomPartID: 'shelf', quantity: 20 },
    { ...place, stockroomPartID: 'box', quantity: 4 },
  ]);
  const { rerender } = render(<InventoryLocation productID="bearing" />);
  expect(await screen.findByText('22')).toBeOnTheScreen();
  // The same component gets the place as a new prop and has to read again: the box alone has 4 - 1
  // = 3.
  rerender(<InventoryLocation productID="bearing" stockroomDetails={{ stockroomPartID: 'box' }} />);
  expect(await screen.findByText('3')).toBeOnTheScreen();
});
