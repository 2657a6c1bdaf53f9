import { FilterLabelsComponent } from './FilterLabelsComponent';
import type { FilterLabel } from './FilterTemplate';
import { SearchRow, type SearchRowProps } from './SearchRow';

interface SearchAndFilterComponentProps extends SearchRowProps {
  filterLabels?: readonly FilterLabel[] | null;
  /** Opens the filter screen. Without it there is no filter button. */
  showAllFilters?: () => void;
}

/** For lists with a filter screen of their own. The chips can only be read. */
export function SearchAndFilterComponent({
  filterLabels,
  showAllFilters,
  ...search
}: SearchAndFilterComponentProps) {
  const labels = filterLabels ?? [];
  return (
    <>
      <SearchRow
        {...search}
        filterButton={showAllFilters && { onPress: showAllFilters, count: labels.length }}
      />
      {labels.length > 0 ? <FilterLabelsComponent filterLabels={labels} /> : null}
    </>
  );
}
