/*
 * Checks the store as a whole, by dispatching real actions and reading the resulting state. The
 * first test pins the state at launch, the middle ones follow single slices through short
 * sequences of actions, and the last one checks what is left after a user is forgotten. They share
 * the one store and nothing resets it between them, so a test sees what earlier ones left behind.
 * The clock is faked because the work-order filters hold dates.
 */
import {
  ADD_ASSIGNMENT,
  CLEAR_DOWNLOADING,
  DATA_RESYNC,
  IS_DOWNLOADING,
  IS_POST_PENDING,
  SET_TAB_COUNT,
  UPDATE_APP_DATA_BACKUP_BUTTON,
  UPDATE_FLOATING_BUTTON,
  UPDATE_TASK_DETAILS_ASSET_IMAGE,
} from '@/app/constants/actionTypes';
import { getTimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { setAppAnnouncementData, setAppAnnouncementDismiss } from './appAnnouncements';
import { logoutUser, setCurrentUser, setCurrentUserPermissions } from './currentUser';
import { forgetUser } from './forgetUser';
import { setGlobalSettingsActionCreator } from './globalSettings';
import { createMobileAppVersionData } from './mobileAppVersion';
import { rootReducer, type AppThunk } from './rootReducer';
import { setUserSettingsReducer } from './setUserSettingsReducer';
import { store } from './store';

/**
 * Both functions can be taken off the store because Redux's don't rely on `this`.
 */
const { dispatch, getState } = store;
/**
 * Reduces from an undefined state, so that each slice falls back to its initial value, and leaves
 * the real store alone. The cast is needed because the type isn't one of the app's actions. The
 * state is worked out anew at each call, so its dates follow the faked clock.
 */
const atLaunch = () => rootReducer(undefined, { type: 'launch' } as never);

// Months count from zero, so this is 31 May 2024, 14:07 local time. The hook runs after the
// imports, when the store already exists: its own first dates come from the real clock, which is
// why the launch test reads `atLaunch()` and not `getState()`.
beforeAll(() => jest.useFakeTimers({ now: new Date(2024, 4, 31, 14, 7) }));

/**
 * A window of one day starts and ends on the same date, and it has to agree with the faked clock.
 */
const day = { start: '2024-05-31', end: '2024-05-31' };
/**
 * The part that both work-order filter slices have in common at launch; the test adds what is
 * particular to each. The keys must be spelled exactly as in the state.
 */
const filters = {
  dueDate: { value: 'utils.duedatefiltervalue.today', ...day },
  dueHrs: { value: 'utils.dueathrsfiltervalue.fiftyhrs', filterValue: 50 },
  dueMilesKm: { value: 'utils.dueatkmmilesfiltervalue.twofiftykm', filterValue: 250 },
  showOverDue: true,
  showMissingHrsDue: true,
  showOverDueHrs: true,
  showMissigMilesKmDue: true,
  showOverDueMiles: true,
  assets: [],
  assetSections: [],
  assignees: [],
  role: [],
  region: [],
  location: [],
  tags: [],
  source: [],
  integrationType: [],
  completed: false,
  completedOnDate: { value: 'utils.completeddatefiltervalue.today', ...day },
};
/**
 * In the launch state this id stands both as `globalSettingID` and as `settingID`. The last test
 * stores a row with the same `settingID` to override that default.
 */
const timerSetting = '141624c6-4e07-4d53-bc20-ef2821f9c9ad';

// The strict comparison covers the whole state and also fails on an extra key whose value is
// undefined. A slice or field that is added, removed or given another initial value therefore has
// to be changed here too.
test('the state right after launch', () => {
  expect(atLaunch()).toStrictEqual({
    dataChanges: {},
    uiChanges: {},
    form: {},
    currentUser: { permissions: null, UserResourceGroupPermissions: null },
    globalSettings: {
      dayStartSetting: { value: 'Sunday' },
      autoSubmitTimerOnServiceTicket: null,
      useJobStatusReferenceNumber: null,
      useHealthScores: null,
      requirePartCheckout: null,
      timerConfigurationModal: {
        globalSettingID: timerSetting,
        settingID: timerSetting,
        value: {
          associations: {},
          submissionInformation: {},
          alwaysRequireAssociation: false,
          additionalFields: {},
          timeEntryOptions: { entryType: 'manual', requirePunchLocation: false, editable: true },
        },
        deleted: 0,
      },
    },
    taskCellLayout: {},
    taskCompletion: {},
    downloading: {
      isDownloading: false,
      isDelta: false,
      num: 0,
      count: 0,
      downloadedObjects: [],
      downloadingCategoryList: [],
    },
    globalBannerStateReducer: { hasPosts: false, isPostInProgress: false, num: 0, count: 0 },
    workOrderListObj: { selectedWorkOrder: {} },
    workOrderFiltersReducer: { ...filters, assetGroups: [], taskListFilters: { dueDate: filters.dueDate } },
    assetWorkOrderFiltersReducer: { ...filters, showComplete: true },
    job: {},
    shareStatus: {
      showShareModal: false,
      jobID: '',
      formsToShare: {},
      selectedEmployees: [],
      selectedEmployeeRoles: [],
    },
    qrModelStatus: {},
    taskDetailsReducer: { taskID: '', boardID: '', taskDetails: {}, dri: [], taskFiles: [] },
    assetDetails: { duration: 30 },
    serviceTicket: {
      serviceTicketID: '',
      job: {},
      currentPage: 1,
      laborAndEquipAssignment: [],
      partsAssignment: [],
      preworkAuthorization: [],
      numLaborAndEquip: 0,
      numOfParts: 0,
      laborAssigHasEmptyQuantity: false,
      laborAssigTimerHasEmptyTag: false,
      partAssigHasEmptyQuantity: false,
      notes: '',
      attachments: [],
      signatureName: '',
      signatureImage: '',
      isReviewAndSign: false,
      purchaseOrderRequests: [],
      showBreakdown: false,
      includeTimeOnTicket: false,
    },
    laborAndPartsFilterReducer: {
      laborFilter: {
        timeFrame: {
          value: 'All Time',
          start: null,
          end: null,
        },
        laborHideCompleted: false,
        laborAssets: [],
        laborAssignees: [],
      },
      partsFilter: { partsHideCompleted: false, partsAssets: [], partsAssignees: [] },
      laborFilterResultCount: 0,
      partsFilterResultCount: 0,
    },
    purchaseOrderReqReducer: {
      status: { seededID: 0, displayValue: '' },
      requestedDate: {
        seededID: 'allTime',
        displayValue: 'scenes.jobs.filters.alltime',
        start: null,
        end: null,
      },
      sortBy: {
        seededID: 'createdOn',
        displayValue: 'scenes.tools.purchaseorderrequests.filter.datereq',
      },
      association: { seededID: 0, displayValue: 'scenes.tools.purchaseorderrequests.all' },
    },
    dispatchJobFilter: {
      selectedStatuses: [],
      selectedClients: [],
      selectedAssignees: [],
      selectedAssets: [],
      hideComplete: false,
      jobsCount: 0,
    },
    appAnnouncements: [],
    menuSettings: { menuItems: [], tabCount: 0, initialRouteName: null },
    mobileAppVersion: null,
    partLocationFilterReducer: { region: [], stockRoom: [] },
    userSettingsReducer: { userSettings: {} },
  });
});

// The thunk middleware calls the function with the store's dispatch and getState and returns its
// result. Dispatching is synchronous, so the second read already sees the new count: 0 at launch
// becomes 1. This holds as long as no earlier test changes `tabCount`.
test('a deferred action works with the store and hands back its result', () => {
  const addTab: AppThunk<number> = (send, read) => {
    send({ type: SET_TAB_COUNT, payload: read().menuSettings.tabCount + 1 });
    return read().menuSettings.tabCount;
  };
  expect(dispatch(addTab)).toBe(1);
});

// The second signal replaces the first instead of joining it. With the strict comparison, the
// earlier key has to be gone and not merely undefined.
test('signals go with the next one', () => {
  dispatch({ type: UPDATE_APP_DATA_BACKUP_BUTTON, payload: true });
  dispatch({ type: UPDATE_FLOATING_BUTTON, payload: true });
  expect(getState().uiChanges).toStrictEqual({ isFloatingButtonActive: true });

  dispatch({ type: ADD_ASSIGNMENT, payload: { assignmentID: 'a' } });
  dispatch({ type: DATA_RESYNC, payload: 5 });
  expect(getState().dataChanges).toStrictEqual({ syncDate: 5 });
});

test('progress of a download and of an upload', () => {
  // Leaving out the name reports numbers alone, which must not add an entry to the downloaded
  // objects.
  const report = (modelObjectName?: string) =>
    dispatch({ type: IS_DOWNLOADING, payload: { isDelta: true, num: 1, count: 2, modelObjectName } });
  report();
  report('assets');
  report('tasks');
  // Clearing while the download goes on resets the numbers and `isDelta` but keeps the names:
  // three reports, of which two had a name, leave two entries. Without a payload, as further down,
  // the names go as well and the download counts as ended.
  dispatch({ type: CLEAR_DOWNLOADING, payload: { isDownloading: true } });
  expect(getState().downloading).toMatchObject({
    isDownloading: true,
    isDelta: false,
    count: 0,
    downloadedObjects: ['assets', 'tasks'],
  });
  report();
  dispatch({ type: CLEAR_DOWNLOADING });
  expect(getState().downloading).toMatchObject({ isDownloading: false, downloadedObjects: [] });

  // Without numbers the banner shows none, where 0 would read "0/0".
  dispatch({ type: IS_POST_PENDING, payload: { hasPosts: false } });
  expect(getState().globalBannerStateReducer.num).toBeUndefined();
});

// The task details are still empty here, so there is no asset to copy from. Spreading undefined
// adds nothing, and the asset is made with the image id as its single field.
test("a new image reaches the open task's asset, also before the task was read", () => {
  dispatch({ type: UPDATE_TASK_DETAILS_ASSET_IMAGE, payload: 'file' });
  expect(getState().taskDetailsReducer.taskDetails).toEqual({ asset: { assetImageID: 'file' } });
});

// The second row for `s` turns 'a' into ['a', 'b'] and the third appends 'c', in the order of the
// rows, even with `t` in between. A setting with one row keeps its plain value. The empty list
// then shows that a call replaces the settings and doesn't merge them.
test('a setting with several rows holds the list of their values', () => {
  const row = (settingID: string, value: string) => ({ settingID, value });
  setUserSettingsReducer([row('s', 'a'), row('t', 'x'), row('s', 'b'), row('s', 'c')]);
  expect(getState().userSettingsReducer.userSettings).toEqual({ s: ['a', 'b', 'c'], t: 'x' });
  setUserSettingsReducer([]);
  expect(getState().userSettingsReducer.userSettings).toEqual({});
});

test('a dismissed announcement stays dismissed when the announcements are read again', () => {
  const rows = ['one', 'two'].map((webAppNotificationID) => ({ webAppNotificationID, dismissed: 0 }));
  const dismissed = () => getState().appAnnouncements.map((item) => item.dismissed);
  dispatch(setAppAnnouncementData(rows.slice(0, 1)));
  // An id that isn't held must change nothing, neither adding an entry nor touching the one that
  // is there.
  dispatch(setAppAnnouncementDismiss({ webAppNotificationID: 'gone', dismissed: 0 }));
  expect(dismissed()).toEqual([0]);
  // The row passed in still says 0, so the 1 expected below comes from dismissing and not from the
  // payload. Reading the rows again, both with 0, must not undo it, while the newly arrived second
  // one starts undismissed.
  dispatch(setAppAnnouncementDismiss(rows[0]!));
  dispatch(setAppAnnouncementData(rows));
  expect(dismissed()).toEqual([1, 0]);
});

// The second `setCurrentUser` has no `userID`, yet the first one's must remain, as must the
// permissions that were set before either. Logging out then brings the slice back to its launch
// value.
test('the user: details are merged, logging out clears them and the rights alone', () => {
  dispatch(
    setCurrentUserPermissions([
      { featureID: 'c6e2f024-8b7a-4faa-9353-7a3e856146cb', enabledMobile: 0 },
      { featureID: '7996c8b3-4ff3-41e7-b95e-d021373cf74b', enabledMobile: 1 },
    ]),
  );
  dispatch(setCurrentUser({ userID: 'u', firstName: 'Ann' }));
  dispatch(setCurrentUser({ firstName: 'Anne' }));
  expect(getState().currentUser).toMatchObject({
    userID: 'u',
    firstName: 'Anne',
    permissions: { hasAccessToReliability: false, hasAccessToForms: true, hasAccessToAssets: true },
  });
  // Taken before logging out, so that `toBe` can compare identity: the other slice has to be the
  // very same object, not an equal copy.
  const { appAnnouncements } = getState();
  dispatch(logoutUser());
  expect(getState().currentUser).toStrictEqual(atLaunch().currentUser);
  expect(getState().appAnnouncements).toBe(appAnnouncements);
});

// Besides what is set here, the slices still hold what the earlier tests left, so the comparison
// with the launch state covers those leftovers too.
test('another user finds nothing of the last one, on a later day too', () => {
  // The value is JSON text, as a setting's row holds it. Its 'clockin' takes the place of the
  // launch default 'manual', so the helper answers true until the user is forgotten.
  setGlobalSettingsActionCreator(store, [
    {
      globalSettingID: 'g',
      settingID: timerSetting,
      value: '{"timeEntryOptions":{"entryType":"clockin"}}',
      deleted: 0,
    },
  ]);
  expect(getTimerConfigurationModalHelper().isClockinClockOut()).toBe(true);
  dispatch(setAppAnnouncementData([{ webAppNotificationID: 'one', dismissed: 1 }]));
  dispatch(createMobileAppVersionData({ version: '2.0.0' }));
  // Remembered because the download's progress is expected to outlive the user.
  const { downloading } = getState();

  // The day moves on to 1 June before the user is forgotten, so dates remembered from an earlier
  // start would show up as a difference.
  jest.setSystemTime(new Date(2024, 5, 1, 8));
  dispatch(forgetUser());

  expect(getTimerConfigurationModalHelper().isClockinClockOut()).toBe(false);
  expect(getState()).toEqual({
    ...atLaunch(),
    downloading,
    // The splash screen would wait for it again.
    mobileAppVersion: { version: '2.0.0' },
  });
  // The comparison above works out its expected dates with the same code, so it would also pass if
  // both sides held the wrong day. This line pins the day itself.
  expect(getState().workOrderFiltersReducer.dueDate.start).toBe('2024-06-01');
});
