/*
 * Reads the rows of several sources, shows them as sections of one list, and collects ticks for
 * each source until they are saved. Reading goes in two steps: the first rows of all sources once,
 * then what the search text finds, starting from those rows. The arrays for sources, rows and
 * ticks are matched by position, called `place`, so the caller must keep the number and order of
 * `entityDetails` while the list is open. Ticks are kept apart from the rows, and a search
 * therefore can't drop one.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import type { PickedItem } from '@/app/store/Row';
import { translator } from '@/app/strings/translator';
import { findRows, type PickerSource, readFirstRows } from '@/app/widgets/pickers/pickerRows';
import { SelectionListItem } from '@/app/widgets/pickers/SelectionListItem';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';

export interface PickerSection extends PickerSource {
  /** Also what tells the sections apart. */
  title: string;
  /**
   * Used just when the list opens. Later changes to it don't reach the ticks.
   */
  selectedItems: readonly PickedItem[];
}

interface SectionSelectionListProps {
  selectionTitle: string;
  entityDetails: readonly PickerSection[];
  /** Gets what is chosen in each section, in their order. */
  onSave: (chosen: PickedItem[][]) => void;
  onClose: () => void;
}

/** Picks rows of several kinds at once. */
export function SectionSelectionList({
  selectionTitle,
  entityDetails,
  onSave,
  onClose,
}: SectionSelectionListProps) {
  // Fixed at opening, although the caller may pass a new array on each render. It is an input of
  // both reads, so a changing value would start them again, and ticks made since then don't affect
  // which rows are read.
  const [opening] = useState(() =>
    entityDetails.map((source) => ({ source, selections: source.selectedItems.map(({ id }) => id) })),
  );
  // One list for each source, in the order of `entityDetails`, which is also the order that
  // `onSave` gets. The inner arrays are copies.
  const [chosen, setChosen] = useState(() => entityDetails.map(({ selectedItems }) => [...selectedItems]));
  const [searchText, setSearchText] = useState('');
  // The sources are read together, and one that fails makes the whole read fail.
  const first = useRead(() => Promise.all(opening.map(readFirstRows)), [opening]);
  // Gives undefined until the first rows are there, which shows the activity indicator and keeps
  // saving disabled. A new search text repeats this step alone.
  const { value, error, again } = useRead(
    async () =>
      first.value &&
      Promise.all(first.value.map((rows, place) => findRows(opening[place]!, rows, searchText))),
    [opening, first.value, searchText],
  );
  // A failure of the first read comes before one of the search, because the search needs its rows.
  // Trying again repeats the read that failed.
  const failure = first.error ? first : error ? { again } : null;
  // The place is noted before empty sections are dropped. If the second of three finds nothing,
  // the third still has place 2 and its ticks go to the right list.
  const sections = (value ?? [])
    .map((rows, place) => {
      const { title, entityType } = entityDetails[place]!;
      const data = rows.map((row) => SelectionListItem.listItemMapper(row, entityType));
      return { key: title, title, place, data };
    })
    .filter(({ data }) => data.length > 0);

  // Rows are matched by id within one place, so equal ids in two sections don't affect each other.
  // A new tick goes to the end, with id and name only.
  const toggle = (place: number, { id, name }: PickedItem) => {
    const isChosen = chosen[place]!.some((item) => item.id === id);
    const changed = isChosen
      ? chosen[place]!.filter((item) => item.id !== id)
      : [...chosen[place]!, { id, name }];
    // Only the list at this place is replaced; the others are passed on as they are.
    setChosen(chosen.map((items, index) => (index === place ? changed : items)));
  };
  return (
    <Page>
      <FormModalHeader
        label={selectionTitle}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={onClose}
        labelRight={translator('components.selectionlist.save')}
        isRightEnabled={value !== undefined}
        onSubmit={() => onSave(chosen)}
      />
      <SearchBar onTextChanged={setSearchText} />
      {failure ? (
        <ReadFailure again={failure.again} />
      ) : (
        <SectionListBase
          // A search shows its first finds, however far the list was scrolled.
          key={searchText}
          sections={sections}
          keyExtractor={({ id }) => id}
          renderSectionHeader={({ section }) => (
            <View style={styles.heading}>
              <SectionHeader sectionHeaderTitle={section.title} />
            </View>
          )}
          renderItem={({ item, section }) => (
            <SimpleSelectorCell
              text={item.name}
              subtitleText={item.subtitleText}
              isMultiSelect
              isSelected={chosen[section.place]!.some(({ id }) => id === item.id)}
              onPress={() => toggle(section.place, item)}
            />
          )}
          renderSectionFooter={({ section }) => <ListFooterComponent count={section.data.length} />}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={value ? ListEmptyComponent : ListActivityIndicator}
          keyboardDismissMode="on-drag"
          stickySectionHeadersEnabled={false}
          contentContainerStyle={globalSS.pb16}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ heading: { paddingTop: 16, paddingHorizontal: 16 } });
