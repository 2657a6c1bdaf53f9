/*
 * Drives the selector together with its list. `selector` renders it, taps its row at once and
 * returns a mock that gets the ids of each reported choice; a test that needs rows then waits with
 * `settle` until `getData` has answered.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import type { CreateNewScreenProps } from './SelectionListAdvanced';
import { SelectorBase } from './SelectorBase';

interface Part {
  id: string;
}
const part = (id: string): Part => ({ id });
const parts = ['Belt', 'Filter', 'Seal', 'Valve'].map(part);

const settle = (time = 0) => act(() => new Promise((resolve) => setTimeout(resolve, time)));
const getData = async (text: string | null) => parts.filter(({ id }) => id.includes(text ?? ''));

/**
 * `props` is spread last, so a test can replace the defaults.
 */
function selector(props: Partial<Parameters<typeof SelectorBase<Part>>[0]>) {
  const changed = jest.fn();
  render(
    <SelectorBase<Part>
      title="Parts"
      getData={getData}
      getRenderItemID={({ id }) => id}
      renderListItem={({ item }) => <Text>{item.id}</Text>}
      onSelectionChanged={(rows) => changed(rows.map(({ id }) => id))}
      {...props}
    />,
  );
  fireEvent.press(screen.getByTestId('Parts Tab'));
  return changed;
}

test('what a search hides stays chosen; new rows join; rows that are fixed are never reported', async () => {
  const changed = selector({
    isMultiSelect: true,
    selectedItems: [part('Belt')],
    readonlySelectedItemIDs: ['Valve'],
    createNewComponentScreen: ({ onSave }: CreateNewScreenProps<Part>) => (
      <Text onPress={() => onSave(part('Hose'))}>Make a hose</Text>
    ),
  });
  await settle();
  fireEvent.press(screen.getByText('Valve'));
  fireEvent.changeText(screen.getByTestId('searchbar'), 'Se');
  // Gives the typed text time to reach `getData`, where 'Se' matches Seal alone, as `includes`
  // heeds case.
  await settle(450);
  expect(screen.queryByText('Belt')).not.toBeOnTheScreen();
  fireEvent.press(screen.getByText('Seal'));
  fireEvent.press(screen.getByText('New'));
  fireEvent.press(screen.getByText('Make a hose'));
  // Belt was given, Seal tapped and Hose made, which is three; the tap on Valve added nothing
  // because its row is disabled.
  expect(screen.getByText('Show Selected (3)')).toBeTruthy();
  fireEvent.press(screen.getByText('Save'));
  expect(changed.mock.calls).toEqual([[['Belt', 'Seal', 'Hose']]]);
  expect(screen.queryByTestId('page')).not.toBeOnTheScreen();
});

test('a second choice of the one chosen row takes it back; a selector to look at opens nothing', async () => {
  const changed = selector({ selectedItems: [part('Belt')] });
  await settle();
  fireEvent.press(screen.getByText('Belt'));
  // Belt is already chosen, so the tap reports an empty choice at once, without Save: one call
  // whose argument is an empty array.
  expect(changed.mock.calls).toEqual([[[]]]);

  screen.unmount();
  const viewed = jest.fn();
  selector({ viewMode: true, onViewModePress: viewed, selectedItems: parts });
  // `selector` has already tapped the row; with no `selectorID` given, the title takes its place.
  expect(viewed).toHaveBeenCalledWith({ selectorID: 'Parts', selectedItems: parts });
  expect(screen.queryByTestId('page')).not.toBeOnTheScreen();
});
