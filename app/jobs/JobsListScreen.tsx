/*
 * Shows one of a person's job lists, chosen by the jobType in the route params, with a search bar
 * and pull to refresh. The search text is state of the screen and goes into the database query
 * itself, so the rows that arrive are already filtered. The query runs anew when the person, the
 * region, the text, the day or one of the watched tables changes. The title texts and the change
 * counter are exported, as JobsScreen and JobsNavigator need them to agree with this list.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { JobsRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { type TextIn, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { JobCell } from '@/app/widgets/jobs/JobCell';
import { jobDays, useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobType } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/**
 * jobType is required, since the query here and the header title in JobsNavigator are both worked
 * out from it.
 */
declare global {
  interface RouteParams {
    [JobsRoute.JOBS_LIST]: { jobType: JobType };
  }
}

/**
 * The satisfies clause makes the compiler reject a JobType without a title, while "as const" keeps
 * the literal texts from which jobListTitle builds a valid translation key. For open_jobs the key
 * ends in "openjobs".
 */
const titles = {
  todays_jobs: 'todaysjobs',
  open_jobs: 'openjobs',
  completed_jobs: 'completedjobs',
} as const satisfies Record<JobType, TextIn<'scenes.jobs.jobsscreen'>>;

export const jobListTitle = (type: JobType): string => translator(`scenes.jobs.jobsscreen.${titles[type]}`);

/** Changes with all that decides on which of a person's lists a job stands. */
export const useJobListChanges = (): number =>
  useChanges('Jobs', 'Client', 'Assignments', 'Timers', 'TimerAssociations');

/** A person's jobs of today, the open ones, or the completed ones. */
export function JobsListScreen({ navigation, route }: ScreenProps<typeof JobsRoute.JOBS_LIST>) {
  const { jobType } = route.params;
  const { employeeID, regionID } = useAppSelector((state) => state.currentUser);
  const numberOf = useJobNumber();
  const [searchString, setSearchString] = useState('');
  // The false asks for the rows; JobsScreen passes true to the same method to get a number for its
  // badges. useToday is a dependency because what belongs to today's jobs changes with the date
  // even when no table does. The two hooks in the dependency list run at every render, so they
  // must not be made conditional.
  const {
    value: jobs,
    error,
    again,
  } = useRead(
    () => tables.Jobs.getJobsByType(jobType, employeeID, regionID, searchString, false, LIST_MAX_LIMIT),
    [jobType, employeeID, regionID, searchString, useJobListChanges(), useToday()],
  );
  // These tables are for the pull gesture. They are listed apart from the ones in
  // useJobListChanges, so a table added to one is not added to the other.
  const { Jobs, ServiceTickets, Assignments, Employee, JobLocations, File } = tables;
  const refreshControl = usePullToRefresh([Jobs, ServiceTickets, Assignments, Employee, JobLocations, File]);

  // The search bar stays outside the choice between failure and list, so it keeps its text when a
  // read fails. Using searchString as the key mounts a new list for each text, which then starts
  // at the top rather than at the old scroll position. Until there are jobs the empty message is
  // held back and the footer shows the loading state.
  return (
    <Page>
      <View testID="page" style={globalSS.flex1}>
        <SearchBar onTextChanged={setSearchString} />
        {error ? (
          <ReadFailure again={again} />
        ) : (
          <FlatListBase
            key={searchString}
            {...testProps('list')}
            data={jobs}
            keyExtractor={({ jobID }) => jobID ?? ''}
            renderItem={({ item: job }) => (
              <JobCell
                item={job}
                jobNum={numberOf(job)}
                clientName={job.clientName}
                days={jobDays(job, 'M/D/YYYY')}
                onPress={() => navigation.navigate(JobsRoute.JOB_INFO, { job })}
              />
            )}
            ListEmptyComponent={jobs ? ListEmptyComponent : null}
            ListFooterComponent={<ListFooterComponent loading={!jobs} count={jobs?.length} />}
            refreshControl={refreshControl}
            keyboardDismissMode="on-drag"
          />
        )}
      </View>
    </Page>
  );
}
