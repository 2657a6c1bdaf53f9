import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { FilterNameWithValue } from '@/app/kit/controls/FilterNameWithValue';
import { CustomSearchBar } from '@/app/kit/inputs/CustomSearchBar';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { DispatchHomeFilter } from './DispatchHomeFilter';
import { filterChips } from './filterGroups';

/** The board's search field, the way to its filters, and a chip for each that is set. */
export function DispatchSearchRow({ onSearch }: { onSearch: (text: string) => void }) {
  const dispatch = useAppDispatch();
  const chips = filterChips(useAppSelector((state) => state.dispatchJobFilter));
  const [isFiltering, setFiltering] = useState(false);
  return (
    <>
      <View testID="page" style={styles.row}>
        <CustomSearchBar onTextChanged={onSearch} style={globalSS.flex1} />
        <Button
          testID="Dispatch Filter"
          text={String(chips.length)}
          iconName={Images.FILTER_VARIENT}
          iconOnLeft={false}
          buttonType={ButtonTypes.SECONDARY}
          onPress={() => setFiltering(true)}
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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginHorizontal: 16, marginTop: 8 },
});
