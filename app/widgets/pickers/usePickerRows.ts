import { useMemo, useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { type PickerSource, readFirstRows, readPickerRows } from './pickerRows';
import type { Selection } from './pushSelectionsToTop';
import { searchPickerRows } from './searchPickerRows';

/**
 * The rows of a picker. A long table opens with those that are shown; all others are read when the user first searches.
 * What is given at the opening holds.
 */
export function usePickerRows(
  source: PickerSource,
  selections: readonly Selection[],
  searchText: string,
  alsoID?: string,
) {
  const [opening] = useState({ source, selections, alsoID });
  const first = useRead(() => readFirstRows(opening.source, opening.selections, opening.alsoID), [opening]);

  const searches = searchText.trim() !== '' && first.value?.areAll === false;
  const [hasSearched, setHasSearched] = useState(false);
  if (searches && !hasSearched) setHasSearched(true);
  const all = useRead(
    async () => (hasSearched ? readPickerRows(opening.source, opening.selections) : undefined),
    [hasSearched, opening],
  );

  const rows = first.value?.rows;
  const searched = searches ? all.value : rows;
  const { entityType } = opening.source;
  const found = useMemo(
    () => searched && searchPickerRows(searched, searchText, entityType),
    [searched, searchText, entityType],
  );
  const { error, again } = searches ? all : first;
  return {
    /** Those of the opening, the chosen ones first. */
    rows,
    /** What the list shows; undefined while that is being read, or can't be. */
    found,
    /** Every row that the user may have picked so far. */
    listed: (): AnyRow[] => [...(rows ?? []), ...(all.value ?? [])],
    error,
    again,
  };
}
