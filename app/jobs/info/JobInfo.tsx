/*
 * Shows the screen of one job: it reads the job with its related records, sets the title and share
 * button in the header, and passes the records to the sections below. They are read again when the
 * route's job or one of the watched tables changes. Until the first read succeeds, the title comes
 * from the job in the route and the body shows only the state of the read. `opened` names the
 * single overlay that is mounted, be it sharing, adding a form, editing or assets, while line
 * items and work orders are pushed as screens.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { JobsOnAssetScreen } from '@/app/assets/JobsOnAssetScreen';
import { TrackEvent } from '@/app/constants/events';
import { WOListType } from '@/app/constants/filterValues';
import { Images } from '@/app/constants/images';
import { JobInfoFloatingButtonMenuList, type MenuEntry } from '@/app/constants/menus';
import { numberText } from '@/app/constants/numberText';
import { JobsRoute, ReliabilityRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { LABOR_EQUIP } from '@/app/constants/tabs';
import { AddFormFlow } from '@/app/forms/AddFormFlow';
import { CreateJobNavigator } from '@/app/jobs/create/CreateJobNavigator';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { FloatingButtonWithMenu } from '@/app/kit/menus/FloatingButtonWithMenu';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { ShareModal } from '@/app/lineitems/share/ShareModal';
import { useAppSelector } from '@/app/store/hooks';
import { workOrderFilterInitialState } from '@/app/store/workOrderFiltersReducer';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useSessionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { markRecentJobViewed } from '@/app/widgets/jobs/recentJobs';
import { tables } from '@/KorvaneLib/Database/registry';
import { updateFormSubmissionForJob } from '@/KorvaneLib/Database/tables/forms/linkFormSubmission';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { trackFailure } from '@/platform/analytics';
import { JobInfoSections } from './JobInfoSections';
import { readJobInfo } from './readJobInfo';

export interface JobInfoParams {
  /** Shown as it is only where the device has no such job. */
  job: JobRow;
  /** Whether the jobs tab remembers the job; it does unless this is false. */
  updateRecentJobs?: boolean;
  /**
   * Whether the job is also noted among the recent dispatch jobs; unlike the flag above, this is
   * off when left out.
   */
  updateDispatchRecentJob?: boolean;
}

declare global {
  // Declaration merging adds the params of this route to the shared interface, under the route's
  // own name.
  interface RouteParams {
    [JobsRoute.JOB_INFO]: JobInfoParams;
  }
}

/** Notes the visit: among the recent jobs, and for the server, which sends a requested job while it is in use. */
function useJobViewed({
  job,
  updateRecentJobs = true,
  updateDispatchRecentJob = false,
}: JobInfoParams): void {
  // The effect depends on the id and not on the job object, so a new object for the same job
  // doesn't note the visit again.
  const { jobID } = job;
  // A flag that is off puts a plain false in the list, which Promise.all accepts. The calls start
  // together, so one that fails doesn't keep the others from running; the failure is tracked and
  // the screen goes on.
  useEffect(() => {
    if (!jobID) return;
    Promise.all([
      updateRecentJobs && markRecentJobViewed(AsyncStorageKeys.recentRegularJobIDs, jobID),
      updateDispatchRecentJob && markRecentJobViewed(AsyncStorageKeys.recentDispatchJobIDs, jobID),
      tables.ForcedObjects.updateForcedObjectForJob(jobID),
    ]).catch((failure: unknown) => trackFailure(TrackEvent.ACTION_ERROR, 'JobInfo.viewed', failure));
  }, [jobID, updateRecentJobs, updateDispatchRecentJob]);
}

/** One job with all that belongs to it. */
export function JobInfo({ navigation, route }: ScreenProps<typeof JobsRoute.JOB_INFO>) {
  const given = route.params.job;
  const {
    value: records,
    error,
    again,
  } = useRead(
    () => readJobInfo(given),
    [
      given,
      useChanges(
        'Jobs',
        'Client',
        'Contacts',
        'JobLocations',
        'States',
        'Assignments',
        'ServiceTickets',
        'FormSubmission',
        'FormTemplate',
        'User',
        'File',
      ),
    ],
  );
  // This stands above the early return, as hooks must run in the same order on each render. So the
  // visit is noted even while the records are still being read, or when reading them fails.
  useJobViewed(route.params);
  // This is undefined when the user has no permission group, and then editing is left out of the
  // menu just as if it were refused.
  const mayEdit = useAppSelector(
    (state) => state.currentUser.UserResourceGroupPermissions?.canCreateProductionJobs,
  );
  const [opened, setOpened] = useState<'share' | 'addform' | 'editjob' | 'assets' | null>(null);
  const close = () => setOpened(null);

  const [{ connected }] = useSessionStatus();
  // Sharing needs a connection and at least one inspection or service ticket. Before the records
  // arrive both lengths are undefined, so the button starts out disabled.
  const canShare = connected && Boolean(records?.inspections.length || records?.serviceTickets.length);
  const shown = records?.job ?? given;
  // The name stands in where the job number gives no text, and the title is empty where there is
  // no name either.
  const title = numberText(useJobNumber()(shown)) || (shown.name ?? '');
  // A layout effect runs before the screen is painted, so the header doesn't first appear with an
  // older title. canShare is a dependency because the header button is built from it and would
  // otherwise keep its first state.
  useLayoutEffect(() => {
    navigation.setOptions({
      title,
      headerRight: () => (
        <HeaderRightLink
          accessibilityLabel="Job share button"
          icon={Images.SHARE_VARIANT}
          disabled={!canShare}
          onPress={() => setOpened('share')}
        />
      ),
    });
  }, [navigation, title, canShare]);

  if (!records)
    return (
      <Page>
        <ReadState error={error} again={again} />
      </Page>
    );

  const { job, clientName } = records;
  const jobID = job.jobID ?? '';
  // Both ways to the line items share these params: the row in the sections pushes them as they
  // are, and the menu adds showAddServiceTicketFlow.
  const lineItems = { job, clientName, focus: LABOR_EQUIP } as const;
  // Saving a job that is only borrowed would make it a second time.
  const menuList = JobInfoFloatingButtonMenuList.filter(
    (item) => item.accessibilityLabel !== 'editjob' || (mayEdit && records.isStored),
  );
  // Two entries open an overlay, and whatever else the menu holds goes to the line items with the
  // service ticket flow. A new menu entry needs its own case here, or it ends up there too.
  const onMenuItemPressed = ({ accessibilityLabel: item }: MenuEntry) => {
    if (item === 'addform' || item === 'editjob') setOpened(item);
    else navigation.push(JobsRoute.LINE_ITEMS_AND_PARTS, { ...lineItems, showAddServiceTicketFlow: true });
  };
  // The target is a screen inside a nested navigator, so its name and its params are wrapped in
  // the params of the outer route.
  const openWorkOrders = () =>
    navigation.push(JobsRoute.WORK_ORDERS, {
      screen: ReliabilityRoute.WORK_ORDERS,
      params: { jobID, filterType: WOListType.ALL, initialWorkOrderFilters: workOrderFilterInitialState },
    });

  // An overlay is mounted only while it is open, so it starts with fresh state each time.
  return (
    <Page>
      <View style={globalSS.flex1}>
        <JobInfoSections
          records={records}
          onLineItems={() => navigation.push(JobsRoute.LINE_ITEMS_AND_PARTS, lineItems)}
          onWorkOrders={openWorkOrders}
          onAssets={() => setOpened('assets')}
        />
        <FloatingButtonWithMenu
          buttonType={Images.DOTS_VERTICAL}
          menuList={menuList}
          onMenuItemPressed={preventDoubleTap(onMenuItemPressed)}
        />
      </View>
      {opened === 'share' ? (
        <ShareModal
          inspectionsList={records.inspections}
          serviceTickets={records.serviceTickets}
          onInspectionListClose={close}
        />
      ) : null}
      {opened === 'addform' ? (
        <AddFormFlow
          jobID={jobID}
          onClose={close}
          onRecentPress={(form) =>
            void attempt('JobInfo.linkForm', () => updateFormSubmissionForJob(form, jobID))
          }
        />
      ) : null}
      {opened === 'editjob' ? <CreateJobNavigator data={{ jobData: job }} onModalClose={close} /> : null}
      {opened === 'assets' ? <JobsOnAssetScreen jobID={jobID} onClosePressed={close} /> : null}
    </Page>
  );
}
