/*
 * Combines the board's search field with its filter button and the chips of the filters in force.
 * Search text goes up to the caller, while filters live in the store, where both the chips and the
 * filter window read them. Removing a chip dispatches its own reset action, and the chips are then
 * derived anew.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { FilterNameWithValue } from '@/app/kit/controls/FilterNameWithValue';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { SearchRow } from '@/app/widgets/filters/SearchRow';
import { DispatchHomeFilter } from './DispatchHomeFilter';
import { filterChips } from './filterGroups';

/** The board's search field, the way to its filters, and a chip for each that is set. */
export function DispatchSearchRow({ onSearch }: { onSearch: (text: string) => void }) {
  const dispatch = useAppDispatch();
  // The button's count is the number of these chips, so the two cannot disagree.
  const chips = filterChips(useAppSelector((state) => state.dispatchJobFilter));
  const [isFiltering, setFiltering] = useState(false);
  // `reset` is taken out of each chip because it is an action to dispatch, while the rest are
  // props of the chip's view. Names serve as keys and so must differ. The filter window is mounted
  // only while open, so it starts without a picked group each time.
  return (
    <>
      <View testID="page" style={styles.row}>
        <SearchRow
          accessibilityLabel="Dispatch Filter"
          searchOnTextChangedEvent={onSearch}
          filterButton={{ count: chips.length, onPress: () => setFiltering(true) }}
        />
      </View>
      <View>
        <ScrollViewBase
          {...testProps('Dispatch filter scroll view')}
          horizontal
          showsHorizontalScrollIndicator={false}
        >
          {chips.map(({ reset, ...chip }) => (
            <FilterNameWithValue
              key={chip.filterName}
              {...chip}
              onResetFilterOption={() => dispatch(reset)}
            />
          ))}
        </ScrollViewBase>
      </View>
      {isFiltering ? <DispatchHomeFilter onSubmit={() => setFiltering(false)} /> : null}
    </>
  );
}

/**
 * Only the search field is inset; the chips may scroll across the full width.
 */
const styles = StyleSheet.create({
  row: { marginHorizontal: 16, marginTop: 8 },
});
