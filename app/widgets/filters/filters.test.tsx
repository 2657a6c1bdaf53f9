/*
 * Checks the filter functions on plain states, then the way from the screen to the state with a
 * rendered list. In the second test a small List component holds the state and copies it to an
 * outer variable for the assertions. Its steps build on each other: the chips pressed at the end
 * are there because of what was chosen before.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { currentAlert } from '@/platform/alerts';
import {
  assetFilterItem,
  certificationStatusFilterItem,
  employeeStatusFilterItem,
  hideCompleteFilterItem,
} from './filterItems';
import { getFilterCount, getFilterLabels, sanitizeFilters } from './filterOperations';
import type { FilterState } from './FilterTemplate';
import { AssetFilterTemplate, AssetMapFilterTemplate } from './filterTemplates';
import { SearchAndFilterComponentView } from './SearchAndFilterComponentView';

const pump = { id: 'p', name: 'Pump' };
const fan = { id: 'f', name: 'Fan' };

test('chips follow the template, and what it lacks counts for nothing', () => {
  // The keys stand in another order than the template's items: clients come first here and last
  // among the chips. The empty list and the toggle give no chip.
  const state = { clients: [fan], types: [pump], assetGroups: [pump], regions: [], today: true };
  expect(getFilterLabels(AssetFilterTemplate, state)).toEqual([
    { id: 'types', value: 'Type: Pump' },
    { id: 'assetGroups', value: 'Asset Groups: Pump' },
    { id: 'clients', value: 'Client: Fan' },
  ]);
  expect(getFilterLabels(AssetFilterTemplate, { types: [pump, fan] })[0]?.value).toBe('Type: 2');
  // clients, types and assetGroups have entries, which makes 3. The map's template lacks
  // assetGroups, which leaves 2.
  expect([AssetFilterTemplate, AssetMapFilterTemplate].map((wide) => getFilterCount(wide, state))).toEqual([
    3, 2,
  ]);
  // What stays depends on the property, not on its value: the empty regions are kept, while
  // assetGroups and today go because the map's template has no item for them.
  expect(sanitizeFilters(AssetMapFilterTemplate, state)).toEqual({
    clients: [fan],
    types: [pump],
    regions: [],
  });
  expect([
    getFilterCount(null, state),
    getFilterLabels(null, state),
    sanitizeFilters(null, undefined),
  ]).toEqual([0, [], undefined]);
});

test('what is chosen on the filter screen or through a chip reaches the list as plain entries', async () => {
  let state: FilterState = {};
  const template = {
    filterTemplateID: 'test',
    filterSections: [
      {
        filterItems: [
          certificationStatusFilterItem,
          assetFilterItem,
          employeeStatusFilterItem,
          hideCompleteFilterItem,
        ],
      },
    ],
  };
  function List() {
    const [filters, setFilters] = useState(state);
    // Copied at each render, so the assertions see a change once it has been rendered.
    state = filters;
    return (
      <SearchAndFilterComponentView
        filterTemplate={template}
        filters={filters}
        onFilterUpdated={(property, value) => setFilters((current) => ({ ...current, [property]: value }))}
        count={7}
      />
    );
  }
  // Waits for a timer inside act, so that promise callbacks queued by the press have run and their
  // updates are applied before the next step.
  const save = async () => {
    fireEvent.press(screen.getByText('Save'));
    await act(() => new Promise((resolve) => setTimeout(resolve, 0)));
  };
  render(<List />);
  fireEvent.press(screen.getByTestId('Search and Filter Icon'));
  fireEvent.press(screen.getByTestId('Status Tab'));
  fireEvent.press(await screen.findByText('Valid'));
  fireEvent.press(screen.getByText('Expired'));
  await save();
  fireEvent.press(screen.getByTestId('Show All Employees'));
  fireEvent(screen.getByTestId('Hide Complete'), 'valueChange', true);
  fireEvent.press(screen.getByText('7 Results'));
  // Entries hold an id and a name only, though the radio's options have a title too.
  expect(state).toEqual({
    certificationStatus: [
      { id: 'valid', name: 'Valid' },
      { id: 'expired', name: 'Expired' },
    ],
    employeeType: [{ id: 'all', name: 'All' }],
    hideComplete: true,
  });

  // The chip opens the list with both entries still chosen, so pressing Valid takes it away. With
  // one entry left, the chip shows its name in place of the number.
  fireEvent.press(screen.getByText('Status: 2'));
  fireEvent.press(await screen.findByText('Valid'));
  await save();
  expect(screen.getByText('Status: Expired')).toBeTruthy();
  fireEvent.press(screen.getByText('Employee Status: All'));
  expect(currentAlert()?.title).toBe('Unsupported');
});
