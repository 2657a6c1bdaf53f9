/*
 * Lists the line items that link an asset with jobs, seen from either end: `side` names an asset
 * or a job, and the database query, the row titles and the search all follow from it. Typing in
 * the search bar changes the text that the read depends on, so the rows are fetched again.
 * Pressing a row keeps it in state, which lays the detail screen over the list until that screen
 * closes.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SearchAndFilterComponentView } from '@/app/widgets/filters/SearchAndFilterComponentView';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type {
  AssetOrJob,
  JobAssetAssignmentCollectionView,
} from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import { AssetJobLineItemsScreen } from './AssetJobLineItemsScreen';
import { bookedAssetTitle, dayRange } from './AssetJobTimerViewManager';

/** The planned line items that use the asset, or the assets that those of the job use. */
export function JobsOnAssetLineItemTabView({ side }: { side: AssetOrJob }) {
  // Filtering happens in the query and not here, so a change of this text leads to a new read.
  const [searchText, setSearchText] = useState('');
  // The pressed row itself, from which the detail screen takes its three ids. Null means that no
  // such screen is open.
  const [opened, open] = useState<JobAssetAssignmentCollectionView | null>(null);
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () => tables.Asset.getJobAssetAssignmentCollectionViews(side, searchText),
    [side, searchText, useChanges('Assignments', 'AssignmentCollections', 'Jobs', 'Asset')],
  );

  // A row's key joins the collection's id and the asset's, so one collection can be listed for
  // several assets without keys that clash.
  return (
    <View style={[globalSS.flex1, globalSS.bg_color_primary]}>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponentView
          searchText={searchText}
          searchTextChangedEvent={setSearchText}
          showFilterButton={false}
        />
      </View>
      <Divider />
      <FlatListBase
        data={rows}
        keyExtractor={({ assignmentCollectionID, assetID }) => `${assignmentCollectionID} ${assetID}`}
        renderItem={({ item }) => (
          <DetailSection
            title={side.assetID ? (item.name ?? '') : bookedAssetTitle(item)}
            subtitle={dayRange(item.assignmentCollectionStartDate, item.assignmentCollectionEndDate)}
            leftFlex
            isRightIcon
            showDefaultValue={false}
            onPress={() => open(item)}
            style={globalSS.ph16}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<ReadState value={rows} error={error} again={again} />}
      />
      {opened ? (
        <AssetJobLineItemsScreen
          assetID={opened.assetID}
          jobID={opened.jobID!}
          assignmentCollectionID={opened.assignmentCollectionID}
          onClose={() => open(null)}
        />
      ) : null}
    </View>
  );
}
