/*
 * Filters rows by the typed words and shows them with a count below. The caller owns the reading
 * and the look of a row; only the search text is state here.
 */
import { type ReactElement, useMemo, useState } from 'react';

import type { Reading } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { searchData } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';

interface SearchedListProps<Row> {
  source: Reading<Row[]>;
  /** Where the words are looked for. */
  fields: readonly (keyof Row)[];
  keyOf: (row: Row) => string;
  /**
   * Also handed to the list as extraData, so a new function from the caller signals a redraw even
   * if the rows are unchanged. That is how a changed tick gets to the screen.
   */
  renderRow: (row: Row) => ReactElement;
}

/** Rows that are all in memory, under a search bar. */
export function SearchedList<Row extends object>({
  source,
  fields,
  keyOf,
  renderRow,
}: SearchedListProps<Row>) {
  const { value: rows, error, again } = source;
  const [searchText, setSearchText] = useState('');
  // Missing rows are searched as an empty list, which keeps the footer at 0, but the list's data
  // stays undefined then, so "not read yet" differs from "nothing found". With 40 rows and 3
  // matches the footer gets 3, not 40.
  const shown = useMemo(() => searchData(searchText, rows ?? [], fields), [searchText, rows, fields]);
  return (
    <>
      <SearchBar onTextChanged={setSearchText} />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        data={rows && shown}
        extraData={renderRow}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderRow(item)}
        ListFooterComponent={<ListFooterComponent count={shown.length} />}
      />
    </>
  );
}
