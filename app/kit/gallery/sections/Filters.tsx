/*
 * Shows the search and filter bar twice: once live, driven by a template and by state kept here,
 * and once with fixed chips. In the live one, changes come back through callbacks and the filters
 * are printed as JSON below, so the effect of a choice can be read at once.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { employeeStatusFilterItem } from '../../filters/filterItems';
import type { FilterState } from '../../filters/FilterTemplate';
import { AssetsOnJobFilterTemplate } from '../../filters/filterTemplates';
import { SearchAndFilterComponent } from '../../filters/SearchAndFilterComponent';
import { SearchAndFilterComponentView } from '../../filters/SearchAndFilterComponentView';
import { globalSS } from '../../tokens/globalSS';
import { Example } from '../Example';
import { WithSampleRows } from '../WithSampleRows';

/**
 * Spreads into new objects, so the shared template stays as it is for its other users. The added
 * section comes last.
 */
const template = {
  ...AssetsOnJobFilterTemplate,
  filterSections: [
    ...AssetsOnJobFilterTemplate.filterSections,
    { title: 'People', filterItems: [employeeStatusFilterItem] },
  ],
};

export function Filters() {
  // One value per property: a new value replaces the old one and leaves the others. The updater
  // form lets several changes in a row build on each other.
  const [filters, setFilters] = useState<FilterState>({});
  // Kept apart from the filters, so the reset handler leaves it alone.
  const [search, setSearch] = useState('');
  return (
    <WithSampleRows>
      <Example state="By a template, with a scanner">
        <SearchAndFilterComponentView
          filterTemplate={template}
          filters={filters}
          onFilterUpdated={(property, value) => setFilters((current) => ({ ...current, [property]: value }))}
          resetFilterEvent={() => setFilters({})}
          searchText={search}
          searchTextChangedEvent={setSearch}
          count={1204}
          onScanResult={() => undefined}
        />
        <Text style={[globalSS.color_label_secondary, globalSS.mt8]}>{JSON.stringify(filters)}</Text>
      </Example>
      <Example state="With chips to read">
        <SearchAndFilterComponent
          accessibilityLabel="Work orders"
          showAllFilters={() => undefined}
          filterLabels={['Due: Next 7 days', 'Assignees: 2', 'Region: North hall', 'Tags: Urgent'].map(
            (value, id) => ({ id, value }),
          )}
        />
      </Example>
    </WithSampleRows>
  );
}
