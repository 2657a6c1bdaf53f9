/*
 * Follows one quantity field through typing, leaving, outside updates and unmounting, and checks
 * what is stored and shown.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import type { TaskProductRow as TaskProduct } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import { currentAlert } from '@/platform/alerts';
import { TaskProductRow } from './TaskProductRow';

test('a typed quantity is stored when it is left, shows what the office makes of it, and is never negative', async () => {
  const store = jest.fn().mockResolvedValue(true);
  const row = (totalVolumeUsed: number) => (
    <TaskProductRow
      product={{ name: 'Oil', unitOfMeasureName: 'Liters', totalVolumeUsed } as TaskProduct}
      onQuantityChanged={store}
    />
  );
  render(row(2));
  const field = () => screen.getByTestId('Liters');
  const type = (text: string) => fireEvent.changeText(field(), text);
  const leave = () => act(async () => void fireEvent(field(), 'blur'));

  fireEvent(field(), 'focus');
  type('.5');
  await leave();
  // The stored value catches up with the typed one first; after that, a 9 from outside must show.
  screen.rerender(row(0.5));
  expect(store.mock.calls).toEqual([[0.5]]);
  screen.rerender(row(9));
  expect(field().props.value).toBe('9');

  fireEvent(field(), 'focus');
  // A negative number raises an alert, isn't stored, and the field returns to 9.
  type('-3');
  await leave();
  expect(currentAlert()?.message).toContain('-3');
  expect(field().props.value).toBe('9');

  // Unmounting without a blur must still store the 4.
  type('4');
  screen.unmount();
  expect(store.mock.calls).toEqual([[0.5], [4]]);
});
