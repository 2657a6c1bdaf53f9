/*
 * Reduces chosen filter entries to counts. One part makes chips from pairs of title and entries
 * and drops the pairs in which nothing is chosen; the other shows the count in a row and opens a
 * picker on a press. The chosen entries belong to the caller, and the component keeps no more than
 * whether its picker is open.
 */
import { useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import type { PickedItem } from '@/app/store/Row';
import type { SelectionListProps } from '@/app/widgets/pickers/SelectionList';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import type { FilterLabel } from './FilterTemplate';

/** A chip for each filter that is set, with how much is chosen in it. */
export const countLabels = (
  filters: readonly (readonly [title: string, chosen: readonly unknown[]])[],
): FilterLabel[] =>
  filters
    .filter(([, chosen]) => chosen.length > 0)
    .map(([title, chosen]) => ({ id: title, value: `${title}: ${chosen.length}` }));

interface CountedFilterProps extends Pick<SelectionListProps, 'entityType' | 'filter' | 'isMultiSelect'> {
  title: string;
  chosen: readonly PickedItem[];
  /**
   * Gets the picked entries cut down to id and name, so further columns of a row do not reach the
   * caller's state.
   */
  onChosen: (chosen: PickedItem[]) => void;
}

/** A row of a filter screen that shows how much is chosen, with its picker. */
export function CountedFilter({ title, chosen, onChosen, ...list }: CountedFilterProps) {
  // The picker is mounted only while this is true, so an opening starts from the entries chosen at
  // that moment.
  const [isPicking, setIsPicking] = useState(false);
  return (
    <>
      <DetailSection
        title={title}
        value={{ name: String(chosen.length) }}
        isRightIcon
        onPress={() => setIsPicking(true)}
      />
      {isPicking ? (
        <SelectionListModal
          {...list}
          offersGone
          title={title}
          selectedItems={chosen.map(({ id, name }) => ({ id, name: name ?? '' }))}
          onClose={() => setIsPicking(false)}
          onChosen={(entries) => onChosen(entries.map(({ id, name }) => ({ id, name })))}
        />
      ) : null}
    </>
  );
}
