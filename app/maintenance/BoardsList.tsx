import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import { useState } from 'react';

import { DatabaseBase } from '../../KorvaneLib/Database/DatabaseBase';
import { Filter } from '../../KorvaneLib/Database/Filter';
import { tables } from '../../KorvaneLib/Database/registry';
import type { BoardRow } from '../../KorvaneLib/Database/tables/maintenance/BoardsTable';
import { chooseMaintenanceBoard } from '../../KorvaneLib/server/maintenanceBoard';
import { Divider } from '../kit/dividers/Divider';
import { preventDoubleTap } from '../kit/hooks/preventDoubleTap';
import { useDataRequest } from '../kit/hooks/useDataRequest';
import { useRead } from '../kit/hooks/useRead';
import { SearchBar } from '../kit/inputs/SearchBar';
import { Page } from '../kit/layouts/Page';
import { FlatListBase } from '../kit/lists/FlatListBase';
import { ListActivityIndicator } from '../kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '../kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '../kit/lists/ListFooterComponent';
import { ReadFailure } from '../kit/lists/ReadFailure';
import { usePullToRefresh } from '../kit/lists/usePullToRefresh';
import { searchPickerRows } from '../kit/pickers/searchPickerRows';
import { SimpleSelectorCell } from '../kit/pickers/SimpleSelectorCell';
import { testProps } from '../kit/tokens/testProps';

const readBoards = () =>
  DatabaseBase.getFilteredData<BoardRow>({
    table: tables.Boards,
    filter: new Filter('deleted', 0),
    orderBy: { terms: [{ property: 'name' }] },
  });

/** Chooses the board that the maintenance home shows. */
export function BoardsList({ navigation }: NativeStackScreenProps<Record<string, undefined>>) {
  const { value: boards, error, again } = useRead(readBoards, [useDataRequest('Boards')]);
  const [searchText, setSearchText] = useState('');
  const refreshControl = usePullToRefresh([tables.Boards]);
  const shown = searchPickerRows(boards ?? [], searchText, tables.Boards) as BoardRow[];
  const choose = async (board: BoardRow) => {
    try {
      await chooseMaintenanceBoard(board);
    } finally {
      navigation.goBack();
    }
  };
  return (
    <Page>
      <SearchBar onTextChanged={setSearchText} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          // A search shows its first finds, however far the list was scrolled.
          key={searchText}
          {...testProps('boardslist')}
          data={shown}
          keyExtractor={({ boardID }) => boardID!}
          renderItem={({ item }) => (
            <SimpleSelectorCell item={item} text={item.name ?? ''} onPress={preventDoubleTap(choose)} />
          )}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={boards ? ListEmptyComponent : ListActivityIndicator}
          ListFooterComponent={<ListFooterComponent count={shown.length} />}
          refreshControl={refreshControl}
          keyboardDismissMode="on-drag"
        />
      )}
    </Page>
  );
}
