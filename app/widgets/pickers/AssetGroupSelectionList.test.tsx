/*
 * Runs the group picker on a small tree with a mocked table read and fake timers. It covers a
 * search and its return to the old tree, choosing a whole branch, and the immediate report of a
 * single choice.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetGroupListItem } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { AssetGroupSelectionList } from './AssetGroupSelectionList';

/**
 * Ids equal the names, so expectations can be read as names. The parent of Lost is not in the
 * list, and the tests expect Lost in none of the shown rows.
 */
const groups = [
  ['Cooling', null],
  ['Fans', 'Cooling'],
  ['Pumps', 'Cooling'],
  ['Pump seals', 'Pumps'],
  ['Vehicles', null],
  ['Lost', 'gone'],
].map(([name, parentID]) => ({ assetGroupID: name, description: name, parentID })) as AssetGroupListItem[];

beforeEach(() => jest.useFakeTimers());

async function open(multiselect: boolean, chosen: string[]) {
  jest.spyOn(tables.AssetGroups, 'getAssetGroups').mockResolvedValue(groups);
  const reported = jest.fn();
  render(
    <AssetGroupSelectionList
      multiselect={multiselect}
      selectedItems={chosen.map((id) => ({ id }))}
      onSelectAssetGroups={(result) => reported(result.map(({ id }) => id))}
      onModalClose={() => undefined}
    />,
  );
  // The groups arrive through a promise, so nothing can be pressed before this row appears.
  await screen.findByText('Vehicles');
  return reported;
}
/**
 * Reads the data handed to the list, which tells the order of the rows as well.
 */
const shown = () =>
  (screen.getByTestId('list').props.data as { node: { name: string } }[]).map(({ node }) => node.name);

test('a search shows finds with the way to them, and leaves the tree as it was', async () => {
  const reported = await open(true, ['Pumps']);
  // Pumps is chosen and stands open, yet stays hidden because Cooling above it is closed.
  expect(shown()).toEqual(['Cooling', 'Vehicles']);
  // Upper case still finds Pump seals. The search only takes effect after a delay, hence the
  // timers moved on by 400 ms.
  fireEvent.changeText(screen.getByTestId('searchbar'), 'SEAL');
  act(() => void jest.advanceTimersByTime(400));
  expect(shown()).toEqual(['Cooling', 'Pumps', 'Pump seals']);
  // Closes Cooling within the search only; clearing the search must bring back the earlier rows.
  fireEvent.press(screen.getByTestId('Cooling Chevron'));
  expect(shown()).toEqual(['Cooling']);
  fireEvent.press(screen.getByTestId('clearsearchbar'));
  expect(shown()).toEqual(['Cooling', 'Vehicles']);

  // The whole branch, the closed part of it too, each group before its own.
  fireEvent(screen.getByText('Cooling'), 'longPress');
  fireEvent.press(screen.getByTestId('selectAllChildern'));
  fireEvent.press(screen.getByText('Done'));
  expect(reported).toHaveBeenCalledWith(['Cooling', 'Fans', 'Pumps', 'Pump seals']);
});

// There is no Done to press here.
test('where one group is asked for, a tap reports it', async () => {
  const reported = await open(false, []);
  fireEvent.press(screen.getByText('Vehicles'));
  expect(reported).toHaveBeenCalledWith(['Vehicles']);
});
