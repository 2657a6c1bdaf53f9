/*
 * Renders what `getAssociationsUI` returns and presses through it against a real local database,
 * to check what reaches `onChange` and `onViewModePress`. The database is created once with two
 * open work orders, and the second test adds a closed one. The store is the app's own and is
 * shared by the tests, as is the database.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Provider } from 'react-redux';

import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';
import { databaseService } from '@/platform/database';
import { getAssociationsUI } from './getAssociationsUI';

const { WORK_ORDERS, TASKS, ASSETS } = WORK_TYPES;

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'timerRows.db' });
  await tables.Boards.saveEntityLocally({ boardID: 'board' });
  // The `externalID` gives the label "#7 New" that the first test waits for after its pick.
  await tables.WorkOrders.saveEntitiesLocally(
    ['Old', 'New'].map((name) => ({ workOrderID: name, boardID: 'board', name, externalID: '7' })),
  );
});
afterAll(async () => {
  // The connection is closed before its file is deleted.
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'timerRows.db' });
});

const selected = {
  [WORK_ORDERS]: [{ workOrderID: 'Old', name: 'Old' }],
  [TASKS]: [{ taskID: 'oil', taskDetails: {} }],
  [ASSETS]: [
    { assetID: 'crane', unitID: 'C-1' },
    { assetID: 'truck', unitID: 'T-2' },
  ],
} as unknown as TimerSelections;

test('a newly picked work order takes the task along', async () => {
  const changes: TimerSelections[] = [];
  // Plays the part of the screen that owns the selections. `onChange` hands over just the kinds
  // that changed, so they are merged; replacing the whole object would lose the assets.
  const Editor = () => {
    const [selections, setSelections] = useState(selected);
    const onChange = (changed: TimerSelections) => {
      changes.push(changed);
      setSelections({ ...selections, ...changed });
    };
    return getAssociationsUI({ associations: { [TASKS]: { visible: true } }, selections, onChange });
  };
  render(
    <Provider store={store}>
      <Editor />
    </Provider>,
  );
  fireEvent.press(screen.getByTestId('Work Order Tab'));
  fireEvent.press(await screen.findByText('New'));
  expect(await screen.findByText('#7 New')).toBeTruthy();
  // The new work order and the emptied tasks come in one call. Two calls would fail here, and the
  // second could merge into selections that are out of date.
  expect(changes).toEqual([
    { [WORK_ORDERS]: [expect.objectContaining({ workOrderID: 'New' })], [TASKS]: [] },
  ]);
});

test('work that was closed since it was chosen can still be taken back', async () => {
  await tables.WorkOrders.saveEntityLocally({
    workOrderID: 'Closed',
    boardID: 'board',
    name: 'Closed',
    closed: 1,
  });
  const onChange = jest.fn();
  // There are no rules here, yet `getWorkTypeRows` gives a selected work order an enabled row, so
  // the choice can be undone.
  const selections = {
    [WORK_ORDERS]: [{ workOrderID: 'Closed', name: 'Closed' }],
  } as unknown as TimerSelections;
  render(<Provider store={store}>{getAssociationsUI({ associations: {}, selections, onChange })}</Provider>);
  fireEvent.press(screen.getByTestId('Work Order Tab'));
  // Waits until the list has loaded, since "New" is not among the selections.
  await screen.findByText('New');
  // The name can appear both in the row and in the list, so the last match is pressed.
  fireEvent.press(screen.getAllByText('Closed').at(-1)!);
  expect(onChange).toHaveBeenCalledWith({ [WORK_ORDERS]: [], [TASKS]: [] });
});

test('a summary opens each asset by itself', () => {
  const onViewModePress = jest.fn();
  const rows = getAssociationsUI({
    associations: {},
    selections: { [ASSETS]: selected[ASSETS] },
    onChange: () => undefined,
    viewMode: true,
    onViewModePress,
  });
  render(<Provider store={store}>{rows}</Provider>);
  // The second of two asset rows, which must hand over the truck alone and not both assets.
  fireEvent.press(screen.getAllByTestId('Asset Tab')[1]!);
  expect(onViewModePress).toHaveBeenCalledWith({ selectorID: ASSETS, selectedItems: [selected[ASSETS]![1]] });
});
