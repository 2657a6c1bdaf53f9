import { useMemo, useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { findRows, type PickerOpening, readFirstRows } from './pickerRows';
import { searchPickerRows } from './searchPickerRows';

/** The rows of a picker: the first ones, or those that the search finds. Later changes of `given` aren't followed. */
export function usePickerRows(given: PickerOpening, searchText: string) {
  const [opening] = useState(given);
  const first = useRead(() => readFirstRows(opening), [opening]);
  const { value } = first;

  const searches = searchText.trim() !== '' && value?.areAll === false;
  const sought = searches ? searchText : null;
  const search = useRead(
    async () => (value && sought !== null ? findRows(opening, value, sought) : undefined),
    [opening, value, sought],
  );
  const here = useMemo(
    () => value && searchPickerRows(value.rows, searchText, opening.source.entityType),
    [value, searchText, opening],
  );
  const { error, again } = searches ? search : first;
  return {
    /** Those of the opening, the chosen ones first. */
    rows: value?.rows,
    /** What the list shows; undefined while that is being read, or can't be. */
    found: searches ? search.value : here,
    error,
    again,
  };
}
