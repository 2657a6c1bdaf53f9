/*
 * Lists the boards from the database, narrowed by the search text, and makes the tapped one the
 * chosen board before it leaves the screen. The search works on the rows already read, so typing
 * reads nothing anew; a change marker of the Boards table is what the read depends on.
 */
import { useState } from 'react';

import type { ReliabilityRoute } from '@/app/constants/routes';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { nameAlone, searchRows } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { testProps } from '@/app/kit/tokens/testProps';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardRow } from '@/KorvaneLib/Database/tables/maintenance/BoardsTable';
import { chooseMaintenanceBoard } from '@/KorvaneLib/server/maintenanceBoard';

declare global {
  interface RouteParams {
    [ReliabilityRoute.BOARDS]: undefined;
  }
}

/** Chooses the board that the maintenance home shows. */
export function BoardsList({ navigation }: ScreenProps<typeof ReliabilityRoute.BOARDS>) {
  const { value: boards, error, again } = useRead(() => tables.Boards.getBoards(), [useChanges('Boards')]);
  const [searchText, setSearchText] = useState('');
  const refreshControl = usePullToRefresh([tables.Boards]);
  // Until the first read is through, `boards` is undefined. The empty array keeps the search and
  // the footer's count working meanwhile, while the list itself gets `boards && shown`: undefined
  // before the read, and an empty array when nothing matches.
  const shown = searchRows(boards ?? [], searchText, nameAlone);
  const [choose] = useAction('BoardsList.choose', async (board: BoardRow) => {
    // Awaited before going back: if the choice fails, the next line isn't reached and the person
    // stays on the list.
    await chooseMaintenanceBoard(board);
    navigation.goBack();
  });
  return (
    <Page>
      <SearchBar onTextChanged={setSearchText} />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        {...testProps('boardslist')}
        data={boards && shown}
        keyExtractor={({ boardID }) => boardID!}
        renderItem={({ item }) => <SimpleSelectorCell item={item} text={item.name ?? ''} onPress={choose} />}
        ListFooterComponent={<ListFooterComponent count={shown.length} />}
        refreshControl={refreshControl}
      />
    </Page>
  );
}
