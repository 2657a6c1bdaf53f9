/*
 * Shows one summary list with a search field and filters, and hands a tapped row to the caller.
 * Search text and filters are state of this component, and the rows are read again when either
 * changes or when one of the watched tables does. The filter window writes to the same state, so
 * the rows behind it follow each choice without a step to apply them. While that window is open, a
 * second read counts the matches.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { memoRow } from '@/app/kit/lists/memoRow';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf } from '@/app/strings/translator';
import { getFilterLabels } from '@/app/widgets/filters/filterOperations';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { FilterViewChild } from '@/app/widgets/filters/FilterViewChild';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { HOLDER_TABLES } from './holders';
import type { Summary, SummaryList } from './summaryLists';

const text = textsOf('scenes.certifications');

/**
 * Counts of zero are left out. With a total of 12, 3 expiring soon and none expired, the second
 * line reads 12 and the counted name, then " - 3" and its text, and nothing stands at the right
 * but the chevron.
 */
const SummaryRow = memoRow(
  ({ row, isSelected, onPress }: { row: Summary; isSelected: boolean; onPress: () => void }) => (
    <Pressable
      testID={row.certificationCellName}
      onPress={onPress}
      style={[globalSS.listRow, isSelected && globalSS.selected]}
    >
      <View style={globalSS.flex1}>
        <Text style={globalSS.fs3}>{row.certificationCellName}</Text>
        <Text style={globalSS.color_label_secondary}>
          {row.totalCount} {row.countedName}
          {row.expiringSoonCount > 0 ? ` - ${row.expiringSoonCount} ${text('expiringsoon')}` : ''}
        </Text>
      </View>
      {row.expiredCount > 0 ? (
        <Text style={[globalSS.color_error, globalSS.ml6]}>
          {row.expiredCount} {text('certification.expired')}
        </Text>
      ) : null}
      <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
    </Pressable>
  ),
);

interface CertificationTypeListProps {
  list: SummaryList;
  /**
   * Undefined while no row has been opened, and then no row is marked.
   */
  selectedID: string | undefined;
  onClickEvent: (row: Summary) => void;
}

/** A tab of the landing, with its own search and filters. */
export function CertificationTypeList({ list, selectedID, onClickEvent }: CertificationTypeListProps) {
  // The initial filters are taken once, when the component mounts. Handing another list to a
  // mounted component would keep the old filters, so each list needs its own instance, as the tabs
  // of the landing give it.
  const [filters, setFilters] = useState(list.initialFilters);
  const [searchText, setSearchText] = useState('');
  const [isFiltering, setIsFiltering] = useState(false);
  // Part of the dependencies of both reads below, so that a changed certification or holder
  // refreshes the rows as well as the count.
  const changes = useChanges('CertificationInstances', 'Certifications', ...HOLDER_TABLES);
  // The limit caps what is read, so the count in the footer is that of the loaded rows and not
  // necessarily of all matches.
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () => list.read(filters, { searchText, limit: LIST_MAX_LIMIT }),
    [list, filters, searchText, changes],
  );
  // Counting costs a query, so it waits until the filter window is open and gives undefined before
  // that. It goes by the filters alone: the search text and the limit play no part, and the number
  // can be higher than that of the rows listed.
  const { value: totalCount } = useRead(
    async () => (isFiltering ? list.count(filters) : undefined),
    [isFiltering, list, filters, changes],
  );
  // Closing keeps the chosen filters, since they took effect when they were chosen.
  const closeFilters = () => setIsFiltering(false);

  // The search text is the key of the list, so a new search mounts a new list that starts at the
  // top instead of keeping the old scroll position. An empty list hands over the rows and the
  // error too, because no rows can also mean that the read is still running or has failed.
  return (
    <Page>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent
          searchOnTextChangedEvent={setSearchText}
          filterLabels={getFilterLabels(list.filterTemplate, filters)}
          showAllFilters={() => setIsFiltering(true)}
        />
      </View>
      <FlatListBase
        key={searchText}
        data={rows}
        keyExtractor={(row) => row.certificationCellID}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<ReadState value={rows} error={error} again={again} />}
        ListFooterComponent={<ListFooterComponent count={rows?.length} />}
        renderItem={({ item }) => (
          <SummaryRow
            row={item}
            isSelected={item.certificationCellID === selectedID}
            onPress={() => onClickEvent(item)}
          />
        )}
      />
      {isFiltering ? (
        <RenderModalView onBackPressed={closeFilters}>
          <FilterView
            totalCount={totalCount}
            resetFiltersEvent={() => setFilters(list.initialFilters)}
            onModalClosedEvent={closeFilters}
          >
            <FilterViewChild
              filterTemplate={list.filterTemplate}
              filters={filters}
              onFilterUpdated={(property, chosen) => {
                // Booleans are ignored. Anything else replaces the one property in a copy, and
                // that new object is what sets off the reads.
                if (typeof chosen !== 'boolean') setFilters({ ...filters, [property]: chosen });
              }}
            />
          </FilterView>
        </RenderModalView>
      ) : null}
    </Page>
  );
}
