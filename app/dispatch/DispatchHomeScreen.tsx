/*
 * Shows the dispatch board: the jobs of one day, with a search, filters, a day switcher and the
 * jobs viewed last. The chosen day goes into useDispatchDay, which gives the jobs, the loading and
 * error states and a download function; the search then narrows those jobs on the device. Pressing
 * a job either requests its download or opens it, depending on its state. The header menu creates
 * a job or downloads the day's jobs, and a newly created job joins the recent ones.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useLayoutEffect, useMemo, useState } from 'react';
import { View } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { DispatchJobHomeScreenMenuList } from '@/app/constants/menus';
import { type DispatchRoute, JobsRoute, ToolsRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { CreateJobNavigator } from '@/app/jobs/create/CreateJobNavigator';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { HorizontalPager } from '@/app/kit/lists/HorizontalPager';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { JobCell } from '@/app/widgets/jobs/JobCell';
import { jobDays, useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { OthersJobsMissing } from '@/app/widgets/jobs/OthersJobsMissing';
import { getRecentJobs, markRecentJobViewed, type RecentJob } from '@/app/widgets/jobs/recentJobs';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { trackFailure } from '@/platform/analytics';
import { DateCounter } from './DateCounter';
import { canBeRequested, type DispatchJob, searchJobs } from './dispatchJobs';
import { DispatchSearchRow } from './DispatchSearchRow';
import { useDispatchDay } from './useDispatchDay';

/**
 * Registers the route's parameters for the typed navigation; the board takes none.
 */
declare global {
  interface RouteParams {
    [DispatchRoute.LANDING]: undefined;
  }
}

/**
 * Gives the beginning of the device's local day as the server's time text. Days are compared as
 * these texts, so each one has to pass through here.
 */
const startOf = (day: Dayjs) => serverTime(day.startOf('day').toDate());

/** Everybody's jobs of one day, whether the device holds them or not. */
export function DispatchHomeScreen({ navigation }: ScreenProps<typeof DispatchRoute.LANDING>) {
  const numberOf = useJobNumber();
  const today = startOf(dayjs(useToday()));
  // Null stands for today, whichever that is by then: the board may stay open for days.
  const [chosenDay, setChosenDay] = useState<string | null>(null);
  // Worked out on each render, so a board without a chosen day moves on at midnight.
  const day = chosenDay ?? today;
  // Coming back to today stores null again. Say today is 14 May: one step back stores the 13th,
  // one forward stores null, and after midnight the board shows the 15th. Had the 14th been
  // stored, it would stay there.
  const chooseDay = (date: Dayjs) => setChosenDay(startOf(date) === today ? null : startOf(date));
  const [searchString, setSearchString] = useState('');
  const [isCreating, setCreating] = useState(false);
  // `error` concerns the list as a whole, `online.error` only the jobs asked of the server.
  // `download` may be missing, which the code below allows for.
  const { jobs, loading, online, error, again, download } = useDispatchDay(day);
  const shown = useMemo(() => searchJobs(jobs, searchString), [jobs, searchString]);
  // Read again on a new visit and when jobs or clients change. Both hooks stand in the dependency
  // list, so they run on every render as hooks must.
  const recent = useRead(
    () => getRecentJobs(AsyncStorageKeys.recentDispatchJobIDs),
    [useVisits(), useChanges('Jobs', 'Client')],
  );

  // The menu's handler closes over `download` and `jobs`, so the header is set again when either
  // changes; otherwise it would download the list of an earlier day. It passes all jobs of the
  // day, not just those the search has left. Any item other than 'createjob' means download.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <MenuButtonIcon
          accessibilityLabel="Header Ellipsis"
          iconName={Images.DOTS_VERTICAL}
          iconSize={25}
          menuList={DispatchJobHomeScreenMenuList}
          menuButtonLocation={MenuButtonLocations.BOTTOM}
          menuItemPressed={(item) =>
            item.accessibilityLabel === 'createjob' ? setCreating(true) : download?.(jobs)
          }
        />
      ),
    });
  }, [navigation, download, jobs]);

  // The visit is to count among the dispatch board's recent jobs, not among the general ones.
  const open = (job: JobRow) =>
    navigation.navigate(ToolsRoute.JOBS_NAVIGATOR, {
      screen: JobsRoute.JOB_INFO,
      params: { job, updateRecentJobs: false, updateDispatchRecentJob: true },
    });
  // Three cases: a lent job that nobody has requested is downloaded, one whose request is pending
  // (hasPost) ignores the press, and the rest open. Without `download` a lent job that has no
  // pending request opens as well.
  const press = (job: DispatchJob) => {
    if (download && canBeRequested(job)) download([job]);
    else if (!job.hasPost) open(job);
  };
  // Also runs when the window is closed without a job, and then only closes it. The recent list is
  // read again after the mark is stored, as an earlier read would miss the new job. A failure is
  // tracked and leaves the board usable.
  const created = (_edited: boolean, job?: JobRow) => {
    setCreating(false);
    if (!job?.jobID) return;
    markRecentJobViewed(AsyncStorageKeys.recentDispatchJobIDs, job.jobID).then(
      recent.again,
      (failure: unknown) => trackFailure(TrackEvent.ACTION_ERROR, 'DispatchHomeScreen.created', failure),
    );
  };

  // On an error the rows are emptied, so that the failure notice does not stand below jobs of
  // doubtful state. If only the online part failed, the rows stay and a notice is added under
  // them. The footer counts the day's jobs before the search.
  return (
    <Page>
      <FlatListBase
        {...testProps('Job List')}
        data={error ? [] : shown}
        keyExtractor={({ jobID }) => jobID ?? ''}
        // All of it scrolls: a small phone would have no room left for the jobs, and none at all under its keyboard.
        ListHeaderComponent={
          <>
            {recent.value?.length ? <RecentlyViewed jobs={recent.value} onPress={open} /> : null}
            <DispatchSearchRow onSearch={setSearchString} />
            <DateCounter date={day} onSelectDate={chooseDay} />
          </>
        }
        renderItem={({ item: job }) => (
          <JobCell
            item={job}
            jobNum={numberOf(job)}
            clientName={job.clientName}
            days={jobDays(job)}
            showDownloadIcon={canBeRequested(job)}
            showLoader={job.hasPost === 1}
            onPress={() => press(job)}
          />
        )}
        ListFooterComponent={
          error ? (
            <ReadFailure again={again} />
          ) : (
            <>
              <DayFooter loading={loading} count={jobs.length} />
              {online.error ? <OthersJobsMissing again={online.again} /> : null}
            </>
          )
        }
        keyboardDismissMode="on-drag"
      />
      {isCreating ? <CreateJobNavigator data={{}} onModalClose={created} /> : null}
    </Page>
  );
}

/**
 * The empty notice waits until loading is over, so it does not flash up while the first jobs are
 * on their way.
 */
const DayFooter = ({ loading, count }: { loading: boolean; count: number }) =>
  loading || count > 0 ? <ListFooterComponent loading={loading} count={count} /> : <ListEmptyComponent />;

/**
 * Shows one job per page, each as wide as the page. A press goes straight to onPress, without the
 * check for a download that the board's own list makes.
 */
function RecentlyViewed({ jobs, onPress }: { jobs: readonly RecentJob[]; onPress: (job: JobRow) => void }) {
  const numberOf = useJobNumber();
  const width = usePageWidth();
  const title = translator('scenes.tools.dispatch.recentlyviewed');
  return (
    <View {...testProps(`${title} Scroll View`)} style={globalSS.mt16}>
      <View style={globalSS.mh16}>
        <SectionHeader sectionHeaderTitle={title} />
      </View>
      <HorizontalPager
        // Begins anew with the job that was viewed last.
        key={jobs[0]?.jobID}
        dataList={jobs}
        width={width}
        keyExtractor={({ jobID }) => jobID ?? ''}
        renderItem={({ item: job }) => (
          <View style={{ width }}>
            <JobCell
              item={job}
              jobNum={numberOf(job)}
              clientName={job.clientName}
              days={jobDays(job)}
              showDownloadIcon={canBeRequested(job)}
              onPress={() => onPress(job)}
            />
          </View>
        )}
      />
    </View>
  );
}
