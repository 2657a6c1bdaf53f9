/*
 * Shows the dated bookings between assets and jobs from the end that `side` names, and lets new
 * ones be made or old ones changed. A new booking starts in a picker, whose choice `book` turns
 * into unsaved records; a pressed row is an existing record. Both ways end in the `edited` state,
 * and as long as that holds a booking the date range screen is open. The parent decides through
 * `isAdding` when the picker shows, so this view has to report back when it is done with it.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { useAction } from '@/app/kit/hooks/useAction';
import { useNotice } from '@/app/kit/hooks/useNotice';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { ToastCard } from '@/app/kit/windows/ToastCard';
import { useAppSelector } from '@/app/store/hooks';
import type { FilterState } from '@/app/widgets/filters/FilterTemplate';
import { AssetOnJobsFilterTemplate, AssetsOnJobFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import { SearchAndFilterComponentView } from '@/app/widgets/filters/SearchAndFilterComponentView';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { DefaultSelectionListModal } from '@/app/widgets/pickers/DefaultSelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetOrJob } from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import { AddAssetToJobScreen } from './AddAssetToJobScreen';
import { AssetJobDateRangeScreen } from './AssetJobDateRangeScreen';
import {
  AssetJobTimerViewManager,
  AssetJobTimerViewManagerTypes,
  type BookedAsset,
  type BookedJob,
  type Booking,
  dayRange,
} from './AssetJobTimerViewManager';

interface JobsOnAssetTimersTabViewProps {
  side: AssetOrJob;
  /** The picker of what is to be booked is open. */
  isAdding: boolean;
  /**
   * Called when the picker is cancelled and also as soon as something was picked. The parent is
   * expected to clear `isAdding` then, since nothing here can hide the picker.
   */
  onPickerClosed: () => void;
}

const { JOB, ASSET } = AssetJobTimerViewManagerTypes;

/** The days for which the asset is booked on jobs, or the job has booked assets. */
export function JobsOnAssetTimersTabView({ side, isAdding, onPickerClosed }: JobsOnAssetTimersTabViewProps) {
  // The user's id goes into new records, or an empty string if there is none. The rights decide
  // whether the asset picker offers to create an asset.
  const { userID, UserResourceGroupPermissions: rights } = useAppSelector((state) => state.currentUser);
  const [searchText, setSearchText] = useState('');
  const [filters, setFilters] = useState<FilterState>({});
  // The bookings in the date range screen, which is open exactly while this holds one. A pressed
  // row gives a list of one, while a picker can give several that are edited together.
  const [edited, setEdited] = useState<readonly Booking[]>([]);
  const [isSaved, showSaved, hideSaved] = useNotice();
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () => tables.Asset.getAssetJobTimers(side, searchText, filters),
    [
      side,
      searchText,
      filters,
      useChanges('Timers', 'TimerAssociations', 'Jobs', 'Asset', 'AssetGroupAsset', 'Assignments'),
    ],
  );
  // What the rows are titled by, which is the opposite end: an asset's tab names jobs and a job's
  // tab names assets. The date range screen gets the other of the two for its title.
  const type = side.assetID ? JOB : ASSET;

  // Takes either `job` or `assets`, depending on the picker, and fills in the end that wasn't
  // picked from `side`.
  const [book] = useAction(
    'JobsOnAsset.book',
    async (picked: { assets?: BookedAsset[]; job?: BookedJob }) => {
      // Comes before the lookups, so the picker needn't stay up while they run. The date range
      // screen follows only when the records are ready.
      onPickerClosed();
      // A job that isn't on the device is booked by its id alone.
      const job = picked.job ?? (await tables.Jobs.getEntity(side.jobID)) ?? { jobID: side.jobID };
      // On an asset's tab nothing was picked here, so the list holds just the tab's own asset, or
      // its bare id if the database has no entity for it.
      const assets = picked.assets ?? [
        (await tables.Asset.getEntity(side.assetID)) ?? { assetID: side.assetID },
      ];
      // One record for each asset, all with the same job: three picked assets give three records,
      // in the order picked. If one of them fails, `edited` stays as it was and no screen opens.
      setEdited(
        await Promise.all(
          assets.map((asset) => AssetJobTimerViewManager.getNewRecord(asset, job, userID ?? '')),
        ),
      );
    },
  );

  // An asset is booked on one job, of which only the first that the screen hands over is taken. A
  // job can get several assets at once. The element is made on each render but mounted only while
  // `isAdding` holds.
  const picker = side.assetID ? (
    <AddAssetToJobScreen onDone={([job]) => book({ job })} onClose={onPickerClosed} />
  ) : (
    <DefaultSelectionListModal
      entityType={tables.Asset}
      isMultiSelect
      createNewComponentScreen={
        rights?.canCreateAssets
          ? ({ onSave, onCancel }) => (
              <CreateNewAsset onSave={(asset) => onSave({ ...asset })} onCancel={onCancel} />
            )
          : null
      }
      onItemsSelected={(assets) => book({ assets })}
      onCancel={onPickerClosed}
    />
  );

  // A row's key needs both association ids, as a booking is a pair of them. The date range screen
  // takes its title from the first booking, though it may edit more than one.
  return (
    <View style={[globalSS.flex1, globalSS.bg_color_primary]}>
      <View style={[globalSS.ph16, globalSS.pv8]}>
        <SearchAndFilterComponentView
          filterTemplate={side.assetID ? AssetOnJobsFilterTemplate : AssetsOnJobFilterTemplate}
          filters={filters}
          onFilterUpdated={(property, value) => setFilters((now) => ({ ...now, [property]: value }))}
          resetFilterEvent={() => setFilters({})}
          searchText={searchText}
          searchTextChangedEvent={setSearchText}
          count={rows?.length}
        />
      </View>
      <Divider />
      {side.assetID ? (
        <Text style={[globalSS.fs2point5, globalSS.color_error, globalSS.text_center, globalSS.p8]}>
          Only Jobs available on your device will show here
        </Text>
      ) : null}
      <FlatListBase
        data={rows}
        keyExtractor={({ assetTimerAssociationID, jobTimerAssociationID }) =>
          `${assetTimerAssociationID} ${jobTimerAssociationID}`
        }
        renderItem={({ item }) => (
          <DetailSection
            title={AssetJobTimerViewManager.getTitle(item, type)}
            subtitle={dayRange(item.start, item.end)}
            leftFlex
            isRightIcon
            showDefaultValue={false}
            onPress={() => setEdited([item])}
            style={globalSS.ph16}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<ReadState value={rows} error={error} again={again} />}
        ListFooterComponent={<ListFooterComponent count={rows?.length} />}
      />
      {isAdding ? picker : null}
      {edited[0] ? (
        <AssetJobDateRangeScreen
          type={type}
          title={AssetJobTimerViewManager.getTitle(edited[0], type === JOB ? ASSET : JOB)}
          initialAssetJobTimerViews={edited}
          onCancel={() => setEdited([])}
          onSave={() => {
            // Unmounts the date range screen, so that the notice appears over the list.
            setEdited([]);
            showSaved();
          }}
        />
      ) : null}
      {isSaved ? <ToastCard icon={Images.CHECK_CIRCLE_OUTLINE} title="Saved" onClose={hideSaved} /> : null}
    </View>
  );
}
