/*
 * Reads the menu options, narrows them by the search text and lays them out as a grid of tiles.
 * Pressing a tile pushes the list of files and hands over the whole option, so the next screen
 * need not read it again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { FileManagerRoute } from '@/app/constants/routes';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { foundOrFirstRows, nameAlone } from '@/app/kit/lists/searchData';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { TileGrid } from '@/app/tools/documents/TileGrid';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import {
  type FileMenuOption,
  getFileMenuOptions,
} from '@/KorvaneLib/Database/tables/files/fileManagerQueries';

declare global {
  interface RouteParams {
    [FileManagerRoute.FILE_MANAGER]: undefined;
  }
}

/**
 * Width and height of a tile. With 12 added, the grid reckons with 172 a column: a page 360 wide
 * leaves 344 after the grid's padding, which is exactly two columns. At that width, even 161 here
 * would leave room for only one.
 */
const TILE = 160;

/**
 * The press area carries the name as its label, so the picture is hidden from screen readers, and
 * it takes no touches of its own.
 */
const AppMenuOptionListCell = ({ item, onPress }: { item: FileMenuOption; onPress: () => void }) => (
  <Pressable aria-label={item.name ?? ''} onPress={preventDoubleTap(onPress)} style={styles.tile}>
    <View aria-hidden pointerEvents="none">
      <ImageView imageID={item.iconFileID} imageSize={ImageSizes.smallMedium} />
    </View>
    <Text numberOfLines={2} style={[globalSS.fs3, globalSS.text_center, globalSS.mt8]}>
      {item.name}
    </Text>
  </Pressable>
);

/** The tags that the company has chosen as ways into its files. */
export function FileManagerScreen({ navigation }: ScreenProps<typeof FileManagerRoute.FILE_MANAGER>) {
  const [search, setSearch] = useState('');
  // A new value from either hook makes the menu be read again. File is among the tables because an
  // option's icon is a row there.
  const menu = useRead(getFileMenuOptions, [useVisits(), useChanges('AppMenuOptions', 'FileTags', 'File')]);
  // Stays undefined until the menu has been read. The footer's isEmpty is therefore false while
  // reading, and true only when there is a result without rows.
  const shown = menu.value && foundOrFirstRows(menu.value, search, nameAlone);
  return (
    <Page>
      <SearchBar onTextChanged={setSearch} />
      <TileGrid
        data={shown}
        // Two fit on the narrowest phone.
        leastWidth={TILE + 12}
        keyExtractor={({ appMenuOptionID }) => appMenuOptionID!}
        renderTile={(menuOptionItem) => (
          <AppMenuOptionListCell
            item={menuOptionItem}
            onPress={() => navigation.push(FileManagerRoute.FILE_MANAGER_LIST_VIEW, { menuOptionItem })}
          />
        )}
        ListFooterComponent={<ReadState {...menu} isEmpty={shown?.length === 0} />}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  tile: { ...globalSS.card, width: TILE, height: TILE, alignItems: 'center', marginBottom: 16, padding: 8 },
});
