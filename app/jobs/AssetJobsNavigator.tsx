/*
 * Shows the jobs that use one asset as a stack of its own: first the list, then the info of a job
 * and the screens that lead on from there. The navigator hands its own params unchanged to the
 * list, which reads the jobs by the ID of the asset and closes the stack through onModalClose. A
 * pressed row passes its job on to the info screen. Most further screens are registered under
 * JobsRoute names that JobsNavigator uses too, so the components shared by both stacks can
 * navigate by the same names.
 */
import dayjs from 'dayjs';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { type AssetDetailsRoute, AssetJobsRoute, JobsRoute } from '@/app/constants/routes';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { Row } from '@/app/kit/layouts/boxes';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { LineItemsAndParts } from '@/app/lineitems/LineItemsAndParts';
import { ReliabilityNavigator } from '@/app/maintenance/ReliabilityNavigator';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { AssignmentDetail } from './assignment/AssignmentDetail';
import { JobInfo } from './info/JobInfo';
import { PreworkAuthDetails } from './prework/PreworkAuthDetails';

/**
 * Made once, outside the component. A stack made during a render would be a new component type
 * each time, and React would throw away the open screens with their state.
 */
const { Navigator, Screen } = createStack();

/**
 * Both routes below share this shape, because the navigator passes route.params straight to the
 * list as its initialParams. A field added here reaches the list without further work.
 */
interface AssetJobs {
  asset: { assetID: string | null };
  /** Closes the whole stack. */
  onModalClose: () => void;
}

/**
 * Merged into the global RouteParams, from which ScreenProps types the params of a route. The keys
 * have to match the names given to the screens.
 */
declare global {
  interface RouteParams {
    [AssetDetailsRoute.ASSET_JOBS_NAVIGATOR]: AssetJobs;
    [AssetJobsRoute.JOBS_LIST]: AssetJobs;
  }
}

/** The jobs that have an asset on one of their line items. */
export const AssetJobsNavigator = ({ route }: ScreenProps<typeof AssetDetailsRoute.ASSET_JOBS_NAVIGATOR>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={AssetJobsRoute.JOBS_LIST}
      component={JobsList}
      initialParams={route.params}
      options={noHeader}
    />
    <Screen name={AssetJobsRoute.JOB_INFO} getComponent={() => JobInfo} />
    <Screen name={JobsRoute.LINE_ITEMS_AND_PARTS} getComponent={() => LineItemsAndParts} />
    <Screen name={JobsRoute.ASSIGNMENT_DETAILS} getComponent={() => AssignmentDetail} />
    <Screen name={JobsRoute.WORK_ORDERS} getComponent={() => ReliabilityNavigator} options={noHeader} />
    <Screen name={JobsRoute.PREWORKAUTH_DETAILS} getComponent={() => PreworkAuthDetails} />
  </Navigator>
);

/**
 * Reads and shows the list. As a function declaration it is hoisted, so the navigator above can
 * refer to it.
 */
function JobsList({ navigation, route }: ScreenProps<typeof AssetJobsRoute.JOBS_LIST>) {
  const { asset, onModalClose } = route.params;
  // A null ID becomes an empty string, so the query and the dependency list below are given a
  // string in either case.
  const assetID = asset.assetID ?? '';
  const {
    value: jobs,
    error,
    again,
  } = useRead(() => tables.Jobs.getJobsAssociatedWithAsset(assetID), [assetID]);
  // There are three outcomes. An error replaces the list with ReadFailure, which can start the
  // read again; while jobs has no value the list shows the activity indicator; an empty array that
  // has been read shows ListEmptyComponent. The count of 2 in the header is fixed and does not
  // follow the number of jobs.
  return (
    <RenderHeaderPage
      formModalHeaderProps={{
        label: translator('global.done'),
        labelLeft: translator('global.entities.jobs', { count: 2 }),
        isLeftEnabled: true,
        onCancel: onModalClose,
      }}
    >
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          data={jobs}
          keyExtractor={({ jobID }) => jobID ?? ''}
          renderItem={({ item }) => (
            <JobsCell
              job={item}
              onJobCellPress={(job) => navigation.push(AssetJobsRoute.JOB_INFO, { job })}
            />
          )}
          ListEmptyComponent={jobs ? ListEmptyComponent : ListActivityIndicator}
          contentContainerStyle={globalSS.pv8}
        />
      )}
    </RenderHeaderPage>
  );
}

/**
 * The guard against double taps matters here because the press ends in navigation.push, which adds
 * another info screen at each call. The end date is shown without its year, so 2024-05-03 reads
 * "May 03"; a job without one has no second line.
 */
const JobsCell = ({ job, onJobCellPress }: { job: JobRow; onJobCellPress: (job: JobRow) => void }) => (
  <Pressable
    onPress={preventDoubleTap(() => onJobCellPress(job))}
    style={[globalSS.card, globalSS.mh16, globalSS.mv8]}
  >
    <Row>
      <Text style={[globalSS.f_size18, globalSS.flex1]}>{job.name}</Text>
      <Icon name={Images.CHEVRON_RIGHT} size={22} color={globalStyles.colorIconSecondary} />
    </Row>
    {job.estimatedEndDate ? (
      <Text style={[globalSS.text_center, globalSS.color_label_secondary]}>
        {dayjs(job.estimatedEndDate).format('MMM DD')}
      </Text>
    ) : null}
  </Pressable>
);
