import type { Reading } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase, type FlatListBaseProps } from './FlatListBase';
import { ListActivityIndicator } from './ListActivityIndicator';
import { ListEmptyComponent } from './ListEmptyComponent';
import { ReadFailure } from './ReadFailure';

interface SearchResultListProps<Item>
  extends FlatListBaseProps<Item>, Pick<Reading<unknown>, 'error' | 'again'> {
  /** Each search shows its first finds, however far the list was scrolled. */
  searchText: string;
}

/** The rows under a search field, with a line between them: a spinner until there is `data`, a failure in their place. */
export function SearchResultList<Item>({ searchText, error, again, ...list }: SearchResultListProps<Item>) {
  if (error) return <ReadFailure again={again} />;
  return (
    <FlatListBase
      key={searchText}
      ItemSeparatorComponent={Divider}
      ListEmptyComponent={list.data ? ListEmptyComponent : ListActivityIndicator}
      keyboardDismissMode="on-drag"
      {...list}
    />
  );
}
