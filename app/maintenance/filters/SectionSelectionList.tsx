import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Images } from '../../constants/images';
import { Divider } from '../../kit/dividers/Divider';
import { useRead } from '../../kit/hooks/useRead';
import { SearchBar } from '../../kit/inputs/SearchBar';
import { Page } from '../../kit/layouts/Page';
import { SectionHeader } from '../../kit/layouts/SectionHeader';
import { ListActivityIndicator } from '../../kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '../../kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '../../kit/lists/ListFooterComponent';
import { ReadFailure } from '../../kit/lists/ReadFailure';
import { SectionListBase } from '../../kit/lists/SectionListBase';
import { type PickerSource, readPickerRows } from '../../kit/pickers/pickerRows';
import { searchPickerRows } from '../../kit/pickers/searchPickerRows';
import { SelectionListItem } from '../../kit/pickers/SelectionListItem';
import { SimpleSelectorCell } from '../../kit/pickers/SimpleSelectorCell';
import { globalSS } from '../../kit/tokens/globalSS';
import { FormModalHeader } from '../../kit/windows/FormModalHeader';
import type { PickedItem } from '../../store/Row';
import { translator } from '../../strings/translator';

export interface PickerSection extends PickerSource {
  /** Also what tells the sections apart. */
  title: string;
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
  const [chosen, setChosen] = useState(() => entityDetails.map(({ selectedItems }) => [...selectedItems]));
  const [searchText, setSearchText] = useState('');
  const { value, error, again } = useRead(
    () =>
      Promise.all(
        entityDetails.map((section) =>
          readPickerRows(
            section,
            section.selectedItems.map(({ id }) => id),
          ),
        ),
      ),
    [],
  );
  const sections = (value ?? [])
    .map((rows, place) => {
      const { title, entityType } = entityDetails[place]!;
      const data = searchPickerRows(rows, searchText, entityType).map((row) =>
        SelectionListItem.listItemMapper(row, entityType),
      );
      return { title, place, data };
    })
    .filter(({ data }) => data.length > 0);

  const toggle = (place: number, { id, name }: PickedItem) => {
    const isChosen = chosen[place]!.some((item) => item.id === id);
    const changed = isChosen
      ? chosen[place]!.filter((item) => item.id !== id)
      : [...chosen[place]!, { id, name }];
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
      {error ? (
        <ReadFailure again={again} />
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
              item={item}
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
