/*
 * Reads the files that carry one tag and shows them under a search row, the applied filters and,
 * when there are any, section headers with counts. This component owns the search text and the
 * filters, and the sections are worked out from both on each render, so there is no second list to
 * keep in step. The filter screen is drawn on top from the same state and only reports changes.
 * Filters split the files first; the search then narrows both halves.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { FileManagerRoute } from '@/app/constants/routes';
import { FilterNameWithValue } from '@/app/kit/controls/FilterNameWithValue';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { memoRow } from '@/app/kit/lists/memoRow';
import { ReadState } from '@/app/kit/lists/ReadState';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { Tag } from '@/app/kit/rows/Tag';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';
import { useDocumentOpening } from '@/app/widgets/attachments/useDocumentOpening';
import { SearchRow } from '@/app/widgets/filters/SearchRow';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import {
  type FileMenuOption,
  getDocumentFileList,
  type TaggedFile,
} from '@/KorvaneLib/Database/tables/files/fileManagerQueries';
import { type AppliedFilter, passesFilters, searchFiles, shownTags, withFilter } from './fileFilters';
import { FileManagerFilterScreen } from './FileManagerFilterScreen';

declare global {
  // The whole menu option travels in the params: its fileTagID picks the files, and its name
  // serves as the screen's title and ranks the tags in each row.
  interface RouteParams {
    [FileManagerRoute.FILE_MANAGER_LIST_VIEW]: { menuOptionItem: FileMenuOption };
  }
}

const text = textsOf('scenes.tools.filemanager');

interface FileManagerListCellProps {
  itemData: TaggedFile;
  /**
   * Moves the tag of this name to the front of the row's tags; with null the order is by name
   * alone.
   */
  menuOptionName: string | null;
  onPress: () => void;
}

/**
 * Tag names can serve as keys because shownTags drops repeated names, and tags without an id.
 */
const FileManagerListCell = memoRow(({ itemData, menuOptionName, onPress }: FileManagerListCellProps) => (
  <Pressable onPress={preventDoubleTap(() => onPress())} style={globalSS.listRow}>
    <View style={globalSS.flex1}>
      <Text style={globalSS.fs3}>{itemData.name}</Text>
      <Row style={styles.tags}>
        {shownTags(itemData, menuOptionName).map((name) => (
          <Tag key={name}>{name}</Tag>
        ))}
      </Row>
    </View>
    <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
  </Pressable>
));

/** The files of one tag. Filters hide none of them: those that pass come first, in a section of their own. */
export function FileManagerListView({ route }: ScreenProps<typeof FileManagerRoute.FILE_MANAGER_LIST_VIEW>) {
  const { fileTagID, name } = route.params.menuOptionItem;
  // What useChanges returns is a dependency of the read, so the files are read again when it gives
  // a new value. The three tables named are those of the files, the tags and the links between
  // them.
  const reading = useRead(
    () => getDocumentFileList(fileTagID),
    [fileTagID, useChanges('FileTagInstances', 'FileTags', 'File')],
  );
  const [search, setSearch] = useState('');
  // Holds at most one entry per column, since additions go through withFilter. The filterID can
  // therefore be the key of each filter shown below.
  const [filters, setFilters] = useState<AppliedFilter[]>([]);
  const [isFiltering, setIsFiltering] = useState(false);
  // The overlay has to stay in the tree below, as it belongs to the same hook as the function that
  // opens a file.
  const [open, overlay] = useDocumentOpening();

  const files = reading.value ?? [];
  // Goes by the filters alone: a search without filters shows no headers or counts.
  const isFiltered = filters.length > 0;
  // Without filters each file passes, so this holds them all and the other half is empty. With a
  // filter that 2 of 5 files pass, it holds 2 and the other 3.
  const passing = files.filter((file) => passesFilters(file, filters));
  const others = files.filter((file) => !passesFilters(file, filters));
  // The limit in searchFiles applies to each section apart. A section left empty by the filters or
  // the search is dropped, so that no header stands over nothing; if the search finds only files
  // that fail the filters, just the second section remains. The key doubles as the title of the
  // header.
  const sections = [
    { key: text('endlinedoclabel'), data: searchFiles(passing, search) },
    { key: text('inlinedoclabel'), data: searchFiles(others, search) },
  ].filter(({ data }) => data.length > 0);

  // The filter screen gets the count of passing files before search and limit, while a section's
  // footer counts the rows really listed, so the two can differ. That screen exists only while
  // isFiltering is true: closing it discards its picked column, but the filters live here and
  // stay. Rows are keyed by the link between file and tag, not by the file.
  return (
    <Page>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchRow
          accessibilityLabel="File Filters"
          searchOnTextChangedEvent={setSearch}
          filterButton={{ onPress: () => setIsFiltering(true), count: filters.length }}
        />
      </View>
      <View>
        <ScrollViewBase horizontal showsHorizontalScrollIndicator={false}>
          {filters.map((filter) => (
            <FilterNameWithValue
              key={filter.filterID}
              filterName={filter.displayName}
              value={filter.name}
              onResetFilterOption={(header) =>
                setFilters(filters.filter(({ displayName }) => displayName !== header))
              }
            />
          ))}
        </ScrollViewBase>
      </View>
      <SectionListBase
        sections={sections}
        keyExtractor={({ fileTagInstanceID }) => fileTagInstanceID!}
        renderItem={({ item }) => (
          <FileManagerListCell
            itemData={item}
            menuOptionName={name}
            onPress={() => item.fileID && open(item.fileID)}
          />
        )}
        renderSectionHeader={({ section }) => (isFiltered ? <ListTitle title={section.key} /> : null)}
        renderSectionFooter={({ section }) =>
          isFiltered ? <ListFooterComponent count={section.data.length} /> : null
        }
        ItemSeparatorComponent={Divider}
        ListFooterComponent={<ReadState {...reading} isEmpty={sections.length === 0} />}
        keyboardDismissMode="on-drag"
      />
      {isFiltering ? (
        <FileManagerFilterScreen
          fileTagID={fileTagID}
          selectedFilters={filters}
          resultCount={passing.length}
          onFilterChanged={(change) => setFilters(withFilter(filters, change))}
          onFilterReset={() => setFilters([])}
          onModalCancel={() => setIsFiltering(false)}
        />
      ) : null}
      {overlay}
    </Page>
  );
}

const styles = StyleSheet.create({
  tags: { flexWrap: 'wrap', gap: 6, marginTop: 6 },
});
