import { type PropsWithChildren, useState } from 'react';

import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { FilterLabelsComponent } from './FilterLabelsComponent';
import type { FilterLabel } from './FilterTemplate';
import { FilterView } from './FilterView';
import { SearchRow, type SearchRowProps } from './SearchRow';

export interface SearchAndFilterComponent2Props extends SearchRowProps, PropsWithChildren {
  filterLabels?: readonly FilterLabel[] | null;
  /** How many filters are set. */
  filterCount?: number;
  /** How many rows pass the filters. */
  totalCount?: number;
  resetFiltersEvent?: () => void;
  /** Gets a chip that was tapped. */
  quickFilterPressed?: (label: FilterLabel) => void;
  /** What the filter button does in place of opening the filter screen. */
  filterButtonClickOverrideEvent?: () => void;
  showCount?: boolean;
  showFilterButton?: boolean;
}

/** For lists that give the body of their filter screen as children. */
export function SearchAndFilterComponent2({
  filterLabels,
  filterCount = 0,
  totalCount = 0,
  resetFiltersEvent,
  quickFilterPressed,
  filterButtonClickOverrideEvent,
  showCount = true,
  showFilterButton = true,
  children,
  ...search
}: SearchAndFilterComponent2Props) {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const filterButton = {
    onPress: filterButtonClickOverrideEvent ?? (() => setIsOpen(true)),
    count: filterCount,
    hidesCount: !showCount,
  };
  return (
    <>
      <SearchRow {...search} filterButton={showFilterButton ? filterButton : null} />
      {filterLabels && filterLabels.length > 0 ? (
        <FilterLabelsComponent
          filterLabels={filterLabels}
          onFilterPressed={(label) => quickFilterPressed?.(label)}
        />
      ) : null}
      {isOpen ? (
        <RenderModalView onBackPressed={close}>
          <FilterView
            totalCount={totalCount}
            resetFiltersEvent={() => resetFiltersEvent?.()}
            onModalClosedEvent={close}
          >
            {children}
          </FilterView>
        </RenderModalView>
      ) : null}
    </>
  );
}
