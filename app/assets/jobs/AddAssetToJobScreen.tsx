import { useState } from 'react';
import { Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomSearchBar } from '@/app/kit/inputs/CustomSearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { ReadState } from '@/app/kit/lists/ReadState';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { tables } from '@/KorvaneLib/Database/registry';
import Korvane from '@/KorvaneLib/server/Korvane';
import { type BookedJob, dayRange } from './AssetJobTimerViewManager';

const text = textsOf('scenes.common.addassettojob');

/** The jobs of the device, and behind them those that a search finds at the server alone. */
async function findJobs(searchText: string): Promise<BookedJob[]> {
  const [stored, answer] = await Promise.all([
    tables.Jobs.getJobViews(searchText),
    searchText ? Korvane.getOnlineJobsBySearchText(searchText) : null,
  ]);
  const known = new Set(stored.map(({ jobID }) => jobID?.toLowerCase()));
  const online: BookedJob[] = answer?.jobs ?? [];
  return [...stored, ...online.filter(({ jobID }) => !known.has(jobID?.toLowerCase()))];
}

interface AddAssetToJobScreenProps {
  onDone: (jobs: [BookedJob]) => void;
  onClose: () => void;
}

/** A window in which the job is picked that an asset is to be booked on. */
export function AddAssetToJobScreen({ onDone, onClose }: AddAssetToJobScreenProps) {
  const isOnline = useHookInternetReachable();
  const [searchText, setSearchText] = useState('');
  const { value, reading, error, again } = useRead(() => findJobs(searchText), [searchText]);
  const jobs = (!reading && !error && value) || [];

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
        ListEmptyComponent: <ReadState value={reading ? undefined : value} error={error} again={again} />,
      }}
    />
  );
}
