/*
 * Shows a search over jobs and hands the one that is pressed to the caller. Each change of the
 * search text starts two independent reads, one of the device and one of the server, and their
 * results are merged into a single list. Device rows appear as soon as their read ends, while a
 * spinner at the foot stands for whatever is still being read. Nothing is stored here; the caller
 * gets the job and decides what happens with it.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomSearchBar } from '@/app/kit/inputs/CustomSearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { rowsGiven } from '@/KorvaneLib/server/onlineRequests';
import { type BookedJob, dayRange } from './AssetJobTimerViewManager';

const text = textsOf('scenes.common.addassettojob');

/** Those that a search finds at the server. */
async function findOnline(searchText: string): Promise<BookedJob[]> {
  // With an empty search the server isn't asked, so the list then holds just what the device gives
  // for an empty text.
  if (!searchText) return [];
  const found = rowsGiven(await Korvane.getOnlineJobsBySearchText(searchText), 'jobs');
  // Cancelled jobs are dropped here, as the search request itself passes nothing but the text.
  return found.filter(({ cancelled }) => !isSet(cancelled));
}

/** The jobs of the device, which wait for nobody, and behind them those that the server alone has. */
function useFoundJobs(searchText: string) {
  // Both reads start together and neither waits for the other, so a slow or failing server doesn't
  // hold back the stored jobs.
  const stored = useRead(() => tables.Jobs.getJobViews(searchText), [searchText]);
  const online = useRead(() => findOnline(searchText), [searchText]);
  // If both reads fail, the stored one is reported, and its again is what the retry calls.
  const failed = [stored, online].find(({ error }) => error);
  // Rows count once the read for the current text has ended; until then the device is taken to
  // have none.
  const own = (!stored.reading && stored.value) || [];
  // IDs are compared in lower case, since the two sides may write them differently: a stored 'AB1'
  // hides an online 'ab1'. Without this the same job would be listed twice, and the device's row
  // is the one kept.
  const known = new Set(own.map(({ jobID }) => jobID?.toLowerCase()));
  const others = (!online.reading && !online.error && online.value) || [];
  return {
    jobs: [...own, ...others.filter(({ jobID }) => !known.has(jobID?.toLowerCase()))],
    reading: stored.reading || online.reading,
    failed,
  };
}

interface AddAssetToJobScreenProps {
  /**
   * Gets a list of exactly one job.
   */
  onDone: (jobs: [BookedJob]) => void;
  onClose: () => void;
}

/** A window in which the job is picked that an asset is to be booked on. */
export function AddAssetToJobScreen({ onDone, onClose }: AddAssetToJobScreenProps) {
  // Chooses the wording and colour of the hint below the search bar. The reads don't depend on it.
  const isOnline = useHookInternetReachable();
  const [searchText, setSearchText] = useState('');
  const { jobs, reading, failed } = useFoundJobs(searchText);

  // A failure takes the footer before the spinner does, and the notice for an empty list waits
  // until both reads have ended without an error. Otherwise it would claim that there are no jobs
  // while the server is still searching.
  return (
    <RenderSaveHeaderFlatListPage
      isModal
      title={text('title')}
      formModalHeaderProps={{ labelRight: undefined }}
      onCancelPressed={onClose}
      topContainerChildren={
        <View style={[globalSS.ph16, globalSS.pt8]}>
          <CustomSearchBar
            value={searchText}
            onTextChanged={setSearchText}
            placeHolderTxt={translator('global.search')}
            style={globalSS.mb8}
          />
          <Text style={[globalSS.fs2, globalSS.color_label_secondary]}>{text('searchlabel')}</Text>
          <Text style={[globalSS.fs2, isOnline ? globalSS.color_label_secondary : globalSS.color_error]}>
            {text(isOnline ? 'searchlabelonline' : 'searchlabeloffline')}
          </Text>
        </View>
      }
      flatListProps={{
        data: jobs,
        keyExtractor: ({ jobID }) => jobID ?? '',
        // The guard against double taps keeps a quick second press from reporting the job twice.
        // The subtitle leaves out a missing date, so a job with just a start shows that one day
        // without a dash.
        renderItem: ({ item: job, index }) => (
          <CardListCell index={index} length={jobs.length}>
            <Pressable
              onPress={preventDoubleTap(() => onDone([job]))}
              style={[globalSS.flex_row, globalSS.ph16, globalSS.pv8]}
            >
              <DetailSectionLabel
                title={job.name ?? ''}
                subtitle={dayRange(job.startDate, job.estimatedEndDate)}
              />
            </Pressable>
          </CardListCell>
        ),
        ItemSeparatorComponent: Divider,
        ListEmptyComponent: reading || failed ? null : ListEmptyComponent,
        ListFooterComponent: failed ? (
          <ReadFailure again={failed.again} />
        ) : reading ? (
          <ListActivityIndicator />
        ) : null,
      }}
    />
  );
}
