/*
 * Draws the landing page of the jobs: a strip of recently viewed jobs above one row with a count
 * for each job type. Two separate reads feed it, so the strip and the counts can arrive in either
 * order. Both run again after a visit or a change in the job tables, and the counts also follow
 * the person, the region and the day. Pressing a card opens that job, and pressing a row opens the
 * list with the same jobType.
 */
import { StyleSheet, Text, View } from 'react-native';

import { numberText } from '@/app/constants/numberText';
import { JobsRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { useVisits } from '@/app/kit/hooks/useVisits';
import { Page } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { jobCardStyle, JobSummary } from '@/app/widgets/jobs/JobCell';
import { capitalize, jobDays, useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { getRecentJobs, type RecentJob } from '@/app/widgets/jobs/recentJobs';
import { tables } from '@/KorvaneLib/Database/registry';
import { JobType } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { CardStrip } from './CardStrip';
import { jobListTitle, useJobListChanges } from './JobsListScreen';

declare global {
  interface RouteParams {
    [JobsRoute.LANDING]: undefined;
  }
}

const text = textsOf('scenes.jobs.jobsscreen');

/**
 * Promise.all keeps the order of its input, so the result lines up with Object.values(JobType).
 * The page relies on that when it picks counts[index] for its rows; both must go through the types
 * in the same order. If one of the queries fails, the whole promise fails.
 */
const countJobs = (employeeID: string | null | undefined, regionID: string | null | undefined) =>
  Promise.all(
    Object.values(JobType).map((type) => tables.Jobs.getJobsByType(type, employeeID, regionID, '', true)),
  );

/** The jobs that were viewed last, and how many there are on each of a person's lists. */
export function JobsScreen({ navigation }: ScreenProps<typeof JobsRoute.LANDING>) {
  const { employeeID, regionID } = useAppSelector((state) => state.currentUser);
  // Taken once and shared by both reads below, so they are renewed together.
  const [visits, changes] = [useVisits(), useJobListChanges()];
  // The recent jobs are found through a storage key. A change counter for tables does not cover
  // that, which is why visits is a dependency as well. Until the read is done the list is empty
  // and the whole section is left out.
  const { value: recentJobs = [] } = useRead(
    () => getRecentJobs(AsyncStorageKeys.recentRegularJobIDs),
    [visits, changes],
  );
  const { value: counts } = useRead(
    () => countJobs(employeeID, regionID),
    [employeeID, regionID, visits, changes, useToday()],
  );

  // The rows of "my jobs" are drawn at once and do not wait for their counts. The ?? leaves a
  // badge blank while counts has no value, yet shows a real 0 as "0"; with || a list without jobs
  // would look as if it were still loading.
  return (
    <Page>
      <ScrollViewBase contentContainerStyle={globalSS.pv16}>
        {recentJobs.length > 0 ? (
          <>
            <View style={globalSS.ph16}>
              <SectionHeader sectionHeaderTitle={text('lastviewed')} />
            </View>
            {/* Begins anew with the job that was viewed last. */}
            <CardStrip key={recentJobs[0]?.jobID} name="lastViewedScrollview">
              {recentJobs.map((job) => (
                <LastViewedCard
                  key={job.jobID}
                  job={job}
                  onPress={() => navigation.navigate(JobsRoute.JOB_INFO, { job })}
                />
              ))}
            </CardStrip>
          </>
        ) : null}
        <View style={globalSS.ph16}>
          <SectionHeader sectionHeaderTitle={text('myjobs')} />
          {Object.values(JobType).map((jobType, index) => (
            <MyJobCell
              key={jobType}
              title={jobListTitle(jobType)}
              num={String(counts?.[index] ?? '')}
              onPress={() => navigation.navigate(JobsRoute.JOBS_LIST, { jobType })}
            />
          ))}
        </View>
      </ScrollViewBase>
    </Page>
  );
}

/**
 * One card of the strip. The hooks for the job number and the page width make it a component of
 * its own, since they could not be called inside the map over the jobs.
 */
function LastViewedCard({ job, onPress }: { job: RecentJob; onPress: () => void }) {
  const jobNum = useJobNumber()(job);
  // Three quarters of the page up to 300, so that part of the next card shows on a narrow page: a
  // width of 360 gives 270, while 800 would give 600 and is held at 300.
  const width = Math.min(usePageWidth() * 0.75, 300);
  // Uses || so that an empty description is replaced too, not just a missing one.
  const description = job.description || translator('scenes.jobs.jobcell.nodescription');
  // The spoken value joins number and description; filter drops an empty number text, so no stray
  // comma is left in front. With "12" and "Roof" it is "12, Roof". The title is capitalized for
  // display, while titleID keeps the description as it is.
  return (
    <Pressable
      {...testProps('lastViewed')}
      accessibilityValue={{ text: [numberText(jobNum), description].filter(Boolean).join(', ') }}
      onPress={preventDoubleTap(onPress)}
      style={[jobCardStyle, { width }]}
    >
      <JobSummary
        job={job}
        jobNum={jobNum}
        clientName={job.clientName}
        title={capitalize(description)}
        titleID={description}
        days={jobDays(job)}
      />
    </Pressable>
  );
}

const MyJobCell = ({ title, num, onPress }: { title: string; num: string; onPress: () => void }) => (
  <Pressable onPress={preventDoubleTap(onPress)} style={styles.counter}>
    <View style={styles.badge}>
      <Text {...testProps(num)} style={[globalSS.fs3, globalSS.fw_bold, globalSS.color_white]}>
        {num}
      </Text>
    </View>
    <Text {...testProps(title)} style={[globalSS.fs3, globalSS.fw_bold, globalSS.flex1]}>
      {title}
    </Text>
  </Pressable>
);

/**
 * The badge has minimum sizes instead of fixed ones: a short number sits in a circle of 48 with a
 * radius of 24, and a long one widens it into a pill. In counter, the spread comes first so that
 * the values after it win over those of the card.
 */
const styles = StyleSheet.create({
  counter: { ...globalSS.card, flexDirection: 'row', alignItems: 'center', gap: 16, marginBottom: 12 },
  badge: {
    ...globalSS.bg_color_action,
    minWidth: 48,
    minHeight: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
