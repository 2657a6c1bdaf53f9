/*
 * Lists the assets of a program under the header it is given, and lets the user search, add and
 * remove them. Adding opens a picker and passes the chosen assets on for the program to be
 * applied; removing first asks whether the asset's data should be kept. Neither path edits the
 * list itself: the list is read again when the tables it watches change. One saving window covers
 * both kinds of work.
 */
import { type ReactElement, useState } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { Button } from '@/app/kit/controls/Button';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadState } from '@/app/kit/lists/ReadState';
import { searchRows } from '@/app/kit/lists/searchData';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useApplyTemplates } from '@/app/pmcharts/chart/useApplyTemplates';
import { useChartChange } from '@/app/pmcharts/chart/useChartChange';
import { textsOf, translator } from '@/app/strings/translator';
import { AssetListCell } from '@/app/widgets/assets/AssetListCell';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { getProgramAssetSelectionListQuery } from '@/KorvaneLib/Database/tables/assets/assetPickerQueries';
import type { Sql } from '@/platform/database/sql';

const text = textsOf('scenes.pmcharts.associatedassets');

/**
 * Asks which kind of removal is wanted and starts it through change. The work is passed as a
 * function, so nothing touches the database until one of the two buttons is pressed. Cancelling
 * has no handler and leaves everything as it was.
 */
function askToRemove(programID: string, assetID: string, change: (work: () => Promise<void>) => void): void {
  showAlertWithMultipleActions(
    translator('utils.alerts.title.removeassociatedassetfromprogram'),
    translator('utils.alerts.messages.removeassociatedassetprogrammsg'),
    [
      {
        text: text('unlinkandkeepdata'),
        // Takes the asset off the program and keeps its data.
        onPress: () => change(() => tables.ProgramAssets.unlinkFromProgram(programID, assetID)),
      },
      {
        text: text('unlinkAndDeleteData'),
        style: 'destructive',
        // Takes the asset off together with its data, hence the destructive style.
        onPress: () => change(() => tables.ProgramAssets.deleteFromProgram(programID, assetID)),
      },
      { text: translator('global.cancel'), style: 'cancel' },
    ],
  );
}

/** The assets that follow a program: to add to, and to take off it. `header` scrolls with them. */
export function AssociateAssetsScreen({ programID, header }: { programID: string; header: ReactElement }) {
  // The result of useChanges is one of the dependencies, so a change in one of the four tables
  // leads to a new read. Until the first read succeeds, assets has no value.
  const {
    value: assets,
    error,
    again,
  } = useRead(
    () => tables.Programs.getProgramAssetViews(programID),
    [programID, useChanges('ProgramAssets', 'Asset', 'File', 'Location')],
  );
  const [searchText, setSearchText] = useState('');
  // Holds the picker's query while it is open, and null when it is closed. It is built from the
  // assets known when the button is pressed, so a later read of the list doesn't alter what the
  // open picker offers.
  const [offered, setOffered] = useState<Sql | null>(null);
  // Each hook reports its own progress; the saving window shows while either is busy.
  const [applyTemplates, isApplying] = useApplyTemplates();
  const [change, isRemoving] = useChartChange();
  // The search runs over all assets and the limit is applied afterwards. The other way round, a
  // match beyond the limit could never be found. The footer counts the rows left after both steps.
  const shown = searchRows(assets ?? [], searchText, ({ description, unitID }) => [
    description,
    unitID,
  ]).slice(0, LIST_MAX_LIMIT);

  // The add button has no handler until the assets are read, because the picker's query is built
  // from them. With no rows to show, ReadState gets the value, the error and the retry, and so can
  // tell a failed read from an empty list. Each picked asset becomes its own pair with this
  // program: two picked assets give two pairs in one call.
  return (
    <>
      <FlatListBase
        data={shown}
        keyExtractor={({ programAssetID }) => programAssetID!}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={
          <>
            {header}
            <Button
              text={translator('global.add')}
              showCardStyle={false}
              onPress={assets && (() => setOffered(getProgramAssetSelectionListQuery(assets)))}
              style={globalSS.as_flex_end}
            />
            <SearchBar placeHolderTxt={translator('global.searchbar')} onTextChanged={setSearchText} />
          </>
        }
        ListEmptyComponent={<ReadState value={assets} error={error} again={again} />}
        ListFooterComponent={<ListFooterComponent count={shown.length} />}
        renderItem={({ item }) => (
          <AssetListCell
            item={item}
            hasLink={false}
            selectable={false}
            photoClickable={false}
            showRemoveButton
            onRemoveBtnPressed={() => askToRemove(programID, item.assetID!, change)}
          />
        )}
      />
      {offered ? (
        <SelectionListModal
          isMultiSelect
          title={text('associateassets')}
          entityType={tables.Asset}
          query={offered}
          labelHeaderRightBtn={translator('global.done')}
          onClose={() => setOffered(null)}
          onChosen={(picked) => applyTemplates(picked.map(({ id }) => ({ assetID: id, programID })))}
        />
      ) : null}
      <SaveModal saving={isApplying || isRemoving} />
    </>
  );
}
