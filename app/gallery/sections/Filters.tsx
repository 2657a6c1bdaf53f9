/*
 * Shows the search and filter bar twice: one driven by a template and working on state, one with
 * fixed chips. Changes in the first come back through its handlers, and the JSON line below prints
 * the filters as they are stored.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { WithSampleRows } from '@/app/gallery/WithSampleRows';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { employeeStatusFilterItem } from '@/app/widgets/filters/filterItems';
import type { FilterState } from '@/app/widgets/filters/FilterTemplate';
import { AssetsOnJobFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import { SearchAndFilterComponentView } from '@/app/widgets/filters/SearchAndFilterComponentView';

/**
 * Spreads the shared template and its sections into new objects, so adding People here leaves the
 * template that is imported elsewhere unchanged.
 */
const template = {
  ...AssetsOnJobFilterTemplate,
  filterSections: [
    ...AssetsOnJobFilterTemplate.filterSections,
    { title: 'People', filterItems: [employeeStatusFilterItem] },
  ],
};

export function Filters() {
  // One entry per filter property. The update builds on the current state and not on the rendered
  // one, so several changes in one go do not overwrite each other. The count of 1204 is fixed and
  // does not follow the filters.
  const [filters, setFilters] = useState<FilterState>({});
  // Kept apart from the filters, so resetting those leaves the search text as it is.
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
