import { type ReactElement, useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { SelectionListAdvanced, type SelectionListSettings } from './SelectionListAdvanced';

export interface SelectionListBaseProps<Row, Filters = unknown> extends SelectionListSettings<Row> {
  /** Reads the rows in their order. The text is null at first, and later that of the search bar. */
  getData: (searchText: string | null, filters: Filters) => Promise<readonly Row[]>;
  /** Handed to every `getData`. */
  filters?: Filters;
  renderListItem: (row: { item: Row }) => ReactElement | null;
  onItemsSelected: (rows: Row[]) => void;
  onCancel: () => void;
}

/** A list to pick from that reads its rows, and again for each search. */
export function SelectionListBase<Row, Filters = unknown>({
  getData,
  filters,
  renderListItem,
  ...list
}: SelectionListBaseProps<Row, Filters>) {
  const [searchText, setSearchText] = useState<string | null>(null);
  const { value, reading, error, again } = useRead(
    () => getData(searchText, filters as Filters),
    // eslint-disable-next-line own/read-inputs -- callers make `getData` and `filters` anew at every drawing
    [searchText],
  );
  return (
    <SelectionListAdvanced
      {...list}
      data={value ?? []}
      loading={reading && !value}
      onRetry={error ? again : null}
      renderItem={renderListItem}
      onSearchStringChanged={setSearchText}
    />
  );
}
