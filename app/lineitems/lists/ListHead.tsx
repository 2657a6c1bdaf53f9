/*
 * Draws the search row above a list and, while any filter is set on that side, a horizontally
 * scrolling strip of tags below it. The search text goes straight to the parent through onSearch
 * and isn't kept here, whereas the filters are read from the store by side. The filter window is
 * mounted only while isFiltering is true.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { SearchRow } from '@/app/widgets/filters/SearchRow';
import { LaborAndPartsFilters } from './LaborAndPartsFilters';
import { filterTags, type Side, sides, useSideFilter } from './sides';

/** Stands over each of a job's lists: the search, the way to the filters, and those that are set. */
export function ListHead({ side, onSearch }: { side: Side; onSearch: (searchText: string) => void }) {
  // The one array gives both the number on the filter button and the tags in the strip, so the two
  // can't disagree. Each text also serves as its React key.
  const tags = filterTags(useSideFilter(side));
  const [isFiltering, setIsFiltering] = useState(false);
  const { name } = sides[side];
  return (
    <View style={[globalSS.mh16, globalSS.mv8]}>
      <SearchRow
        searchPlaceholder={translator('components.searchbar.search')}
        searchOnTextChangedEvent={onSearch}
        accessibilityLabel={`${name} Filter`}
        filterButton={{ count: tags.length, onPress: () => setIsFiltering(true) }}
      />
      {tags.length > 0 ? (
        <ScrollViewBase
          horizontal
          testID={`${name} Filters scroll view`}
          showsHorizontalScrollIndicator={false}
          style={globalSS.mt8}
        >
          {tags.map((tag) => (
            <Text
              key={tag}
              testID="Filter Tag"
              style={[globalSS.bg_color_tertiary, globalSS.b_radius5, globalSS.p6, globalSS.mr6]}
            >
              {tag}
            </Text>
          ))}
        </ScrollViewBase>
      ) : null}
      {isFiltering ? <LaborAndPartsFilters side={side} onClose={() => setIsFiltering(false)} /> : null}
    </View>
  );
}
