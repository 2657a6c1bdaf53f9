/*
 * Lists the places of a part by region and hands the one that is pressed to its opener. Two things
 * narrow the list: the filter in the store, which takes a new read of the database, and the search
 * text, which is applied in memory to what was read. The filter window opens on top and changes
 * the store, from where the change comes back here as a new read. A failed read puts a retry in
 * place of the list.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { useState } from 'react';
import { View } from 'react-native';

import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { countLabels } from '@/app/widgets/filters/CountedFilter';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import { availableAt } from '@/app/widgets/parts/quantities';
import type { PartLocation } from '@/KorvaneLib/Database/tables/inventory/getStockroomPartLocationsQuery';
import {
  type LocationChoice,
  type LocationSection,
  readLocationSections,
  searchLocations,
} from './locationSections';
import { PartLocationFilters } from './PartLocationFilters';

interface PartLocationSelectionListProps {
  partID: string;
  /**
   * Marks the current place in the list. Its `id` is compared exactly with each `stockroomPartID`;
   * without one no row is marked.
   */
  selectedLocation?: { id?: string | null };
  /**
   * Gets the whole row besides id and name, so the opener can use the place without reading it
   * again.
   */
  onLocationSelected: (choice: LocationChoice) => void;
  onCancelPressed: () => void;
}

const text = textsOf('scenes.tools.partfilters');

/** Chooses among the places where a part lies. Its opener closes it. */
export function PartLocationSelectionList({
  partID,
  selectedLocation,
  onLocationSelected,
  onCancelPressed,
}: PartLocationSelectionListProps) {
  // The same state that `PartLocationFilters` changes. It is used for the read and for the labels
  // beside the search field, so both tell of the same choice.
  const filter = useAppSelector((state) => state.partLocationFilterReducer);
  // Reads again when the filter or the part changes, not while somebody types. `sections` is
  // empty-handed until the first read is done, and the list tells the two cases apart: no value
  // shows the activity indicator, an empty array the message that there is nothing.
  const {
    value: sections,
    error,
    again,
  } = useRead(() => readLocationSections(filter, partID), [filter, partID]);
  const [searchText, setSearchText] = useState('');
  // The filter window is rendered beside the list and not instead of it, so the list stays
  // mounted, keeps its search text and goes on reading while filters are picked.
  const [isFiltering, setIsFiltering] = useState(false);
  // Worked out on each render from the sections and the search text, so it can't fall behind
  // either. Its length is the number of regions, not of places: two regions with five places each
  // give 2, in the footer as well as in the filter window.
  const shown = searchLocations(sections ?? [], searchText);

  return (
    <RenderHeaderPage
      formModalHeaderProps={{
        label: text('locationtitle'),
        labelLeft: translator('global.cancel'),
        isLeftEnabled: true,
        onCancel: onCancelPressed,
      }}
    >
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponent
          searchOnTextChangedEvent={setSearchText}
          filterLabels={countLabels([
            [text('region'), filter.region],
            [text('location'), filter.stockRoom],
          ])}
          showAllFilters={() => setIsFiltering(true)}
        />
      </View>
      <Divider />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <SectionListBase<PartLocation, LocationSection>
          sections={shown}
          keyExtractor={({ stockroomPartID }) => stockroomPartID}
          renderSectionHeader={({ section }) => <ListTitle title={section.title} />}
          renderItem={({ item }) => (
            <ChoiceRow
              name={item.name}
              lines={[
                item.sublocation,
                `${shownNumber(availableAt(item))} ${translator('scenes.tools.purchaseorderrequests.available')}`,
              ]}
              isChosen={item.stockroomPartID === selectedLocation?.id}
              onPress={() => onLocationSelected({ id: item.stockroomPartID, name: item.name, entity: item })}
            />
          )}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={sections ? ListEmptyComponent : ListActivityIndicator}
          ListFooterComponent={<ListFooterComponent count={shown.length} />}
          keyboardDismissMode="on-drag"
        />
      )}
      {isFiltering ? (
        <RenderModalView onBackPressed={() => setIsFiltering(false)}>
          <PartLocationFilters count={shown.length} onModalCancel={() => setIsFiltering(false)} />
        </RenderModalView>
      ) : null}
    </RenderHeaderPage>
  );
}
