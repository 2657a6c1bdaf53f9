import { type ReactElement, useMemo, useState } from 'react';

import type { Reading } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { searchData } from '@/app/kit/lists/searchData';

interface SearchedListProps<Row> {
  source: Reading<Row[]>;
  /** Where the words are looked for. */
  fields: readonly (keyof Row)[];
  keyOf: (row: Row) => string;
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
  const shown = useMemo(() => searchData(searchText, rows ?? [], fields), [searchText, rows, fields]);
  if (error) return <ReadFailure again={again} />;
  return (
    <>
      <SearchBar initialText={searchText} onTextChanged={setSearchText} />
      <FlatListBase
        key={searchText}
        data={shown}
        extraData={renderRow}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderRow(item)}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={rows ? ListEmptyComponent : null}
        ListFooterComponent={<ListFooterComponent loading={!rows} count={shown.length} />}
        keyboardDismissMode="on-drag"
      />
    </>
  );
}
