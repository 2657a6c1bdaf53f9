import type { Reading } from '@/app/kit/hooks/useRead';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';

/** Under a list: that its rows could not be read, are on their way, or that none are shown. */
export function ListEnd({
  of: { value, error, again },
  isEmpty,
}: {
  of: Reading<unknown>;
  isEmpty: boolean;
}) {
  if (error) return <ReadFailure again={again} />;
  if (value === undefined) return <ListActivityIndicator />;
  return isEmpty ? <ListEmptyComponent /> : null;
}
