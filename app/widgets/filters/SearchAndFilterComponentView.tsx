/*
 * Joins a filter template and its state to a search row, chips, a filter screen and a scanner.
 * Chips and count are derived from the template and the state; changes from the filter screen and
 * from a chip's picker both pass through report to the screen that owns the state, and come back
 * as new filters. Kept here are just the item whose picker is open and whether the scanner is
 * shown.
 */
import { useMemo, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { chosenEntries, getFilterCount, getFilterItem, getFilterLabels } from './filterOperations';
import { FilterPicker } from './FilterPicker';
import {
  type FilterEntry,
  type FilterLabel,
  type FilterState,
  type FilterStateValue,
  type FilterTemplate,
  FilterTypes,
  type ListFilterItem,
} from './FilterTemplate';
import { FilterViewChild } from './FilterViewChild';
import { type FoundEntity, ScannedEntityWindow } from './ScannedEntityWindow';
import { SearchAndFilterComponent2 } from './SearchAndFilterComponent2';

interface SearchAndFilterComponentViewProps {
  /**
   * Without a template the filter screen has no body.
   */
  filterTemplate?: FilterTemplate | null;
  filters?: FilterState | null;
  /** Gets each change at once. The screen puts the value into its state; entries have an id and a name. */
  onFilterUpdated?: (filterProperty: string, value: FilterStateValue) => void;
  resetFilterEvent?: () => void;
  searchText?: string | null;
  searchTextChangedEvent?: (text: string) => void;
  /** How many rows pass the filters. */
  count?: number;
  /** Gets the asset or part of a scanned code. Without it there is no scan button. */
  onScanResult?: (entity: FoundEntity) => void;
  /**
   * When false, the body of the filter screen is not built either.
   */
  showFilterButton?: boolean;
  accessibilityLabel?: string;
}

/** The search and the filters of a list, by its template. */
export function SearchAndFilterComponentView({
  filterTemplate,
  filters,
  onFilterUpdated,
  resetFilterEvent,
  searchText,
  searchTextChangedEvent,
  count,
  onScanResult,
  showFilterButton = true,
}: SearchAndFilterComponentViewProps) {
  // Recomputed when the template or the filters are another object. The owner must therefore
  // replace its state; a change made in place would leave the old chips and the old count
  // standing.
  const labels = useMemo(() => getFilterLabels(filterTemplate, filters), [filterTemplate, filters]);
  const filterCount = useMemo(() => getFilterCount(filterTemplate, filters), [filterTemplate, filters]);
  // Serves the picker opened from a chip. The rows of the filter screen have their own in
  // FilterViewChild.
  const [picked, setPicked] = useState<ListFilterItem | null>(null);
  const [scans, setScans] = useState(false);

  // A toggle's boolean passes as it is, while entries are cut down to id and name. A picked row {
  // id: 7, name: 'Pump', hours: 12 } is reported as { id: 7, name: 'Pump' }, which keeps other
  // columns out of the owner's state.
  const report = (filterProperty: string, value: FilterStateValue) =>
    onFilterUpdated?.(
      filterProperty,
      typeof value === 'boolean' ? value : value.map(({ id, name }): FilterEntry => ({ id, name })),
    );
  // A chip's id is the filterProperty of its item. Labels may have numeric ids, hence the string.
  const openPicker = ({ id }: FilterLabel) => {
    const item = getFilterItem(filterTemplate, String(id));
    // Just the items of type SELECTION_LIST open from their chip; for other types, or an id that
    // finds no item, the message appears.
    if (item?.filterType === FilterTypes.SELECTION_LIST) setPicked(item);
    else
      showAutoDismissAlert(
        translator('utils.alerts.title.unsupported'),
        translator('utils.alerts.messages.unsupportedfiltermsg'),
      );
  };

  // The chip's picker and the scanner stand beside the search component, so they do not depend on
  // the filter screen being open. Without onScanResult the scan handler is undefined, and that is
  // what hides the scan button.
  return (
    <>
      <SearchAndFilterComponent2
        accessibilityLabel="Search and Filter"
        filterLabels={labels}
        filterCount={filterCount}
        totalCount={count}
        resetFiltersEvent={resetFilterEvent}
        searchInitialText={searchText}
        searchOnTextChangedEvent={searchTextChangedEvent}
        showFilterButton={showFilterButton}
        quickFilterPressed={openPicker}
        onScanClicked={onScanResult && (() => setScans(true))}
      >
        {showFilterButton && filterTemplate ? (
          <FilterViewChild filterTemplate={filterTemplate} filters={filters ?? {}} onFilterUpdated={report} />
        ) : null}
      </SearchAndFilterComponent2>
      {picked ? (
        <FilterPicker
          item={picked}
          isMultiSelect
          chosen={chosenEntries(filters, picked.filterProperty)}
          onChosen={(entries) => report(picked.filterProperty, entries)}
          onClose={() => setPicked(null)}
        />
      ) : null}
      {scans && onScanResult ? (
        <ScannedEntityWindow onFound={onScanResult} onClose={() => setScans(false)} />
      ) : null}
    </>
  );
}
