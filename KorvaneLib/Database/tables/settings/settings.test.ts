/*
 * Tests that saved settings reach the store in the form the app reads, and that announcements and
 * app versions are picked correctly. Each test has a fresh database file, but the store is shared
 * by all of them and isn't reset in between. The tests save rows and then call the hook of the
 * table themselves, or query it directly.
 */
import dayjs from 'dayjs';

import { FeatureSettingsID, GlobalSettings, ResourceGroupIDs } from '@/app/constants/seededIDs';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { settings } from '@/platform/settings';

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'settings.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'settings.db' });
});

const appID = settings.APPLICATION_ID;
/**
 * Takes the local calendar day and stamps it as noon with a zero offset. DATE() therefore gives
 * back that same day, which matches the local day that the query uses.
 */
const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD[T12:00:00+00:00]');

test('the store takes what the server steers', async () => {
  // The two flags are set against each other in both rows, so the expected permissions prove that
  // enabledMobile decides.
  await tables.FeatureSettings.saveData([
    { featureID: FeatureSettingsID.FORMS, enabled: 1, enabledMobile: 0 },
    { featureID: FeatureSettingsID.PRODUCTION, enabled: 0, enabledMobile: 1 },
  ]);
  await tables.UserResourceGroupsTable.saveData([{ resourceGroupID: ResourceGroupIDs.Assets, read: 1 }]);
  // The capital in 'True' must still read as true, and the deleted row must end as false although
  // its value says 'true'.
  await tables.GlobalSettings.saveData([
    { globalSettingID: 'a', settingID: GlobalSettings.ASSET_HEALTH_SETTING_ID, value: 'True' },
    {
      globalSettingID: 'b',
      settingID: GlobalSettings.JOB_STATUS_REFERENCE_NUMBER,
      value: 'true',
      deleted: 1,
    },
  ]);
  // The quote inside the value checks that it survives being written and read. The second row is
  // deleted and must not show up.
  await tables.UserSetting.saveData([
    { userSettingID: 'a', settingID: 'pins', value: '["it\'s"]' },
    { userSettingID: 'b', settingID: 'gone', value: 'x', deleted: 1 },
  ]);
  for (const name of ['FeatureSettings', 'UserResourceGroupsTable', 'GlobalSettings', 'UserSetting'] as const)
    await tables[name].handleModelObjectSaveComplete();

  const state = store.getState();
  // Only read is granted for the assets group, so viewing is allowed and creating isn't.
  expect(state.currentUser).toMatchObject({
    permissions: { hasAccessToForms: false, hasAccessToProduction: true, hasAccessToAssets: true },
    UserResourceGroupPermissions: { canViewAssets: true, canCreateAssets: false },
  });
  expect(state.globalSettings).toMatchObject({
    useHealthScores: { value: true },
    useJobStatusReferenceNumber: { value: false },
  });
  // The settings are keyed by settingID. Comparing the whole object also proves that 'gone' is
  // absent.
  expect(state.userSettingsReducer.userSettings).toEqual({ pins: '["it\'s"]' });
});

test('announcements show from their first day to their last, without an end on the first only', async () => {
  // Covers both edges of the period and both sides of a missing end date.
  await tables.WebAppNotifications.saveData([
    { webAppNotificationID: 'last day', publishDateStart: day(-3), publishDateEnd: day(0) },
    { webAppNotificationID: 'first day', publishDateStart: day(0), publishDateEnd: day(3) },
    { webAppNotificationID: 'today only', publishDateStart: day(0) },
    { webAppNotificationID: 'yesterday only', publishDateStart: day(-1) },
    { webAppNotificationID: 'over', publishDateStart: day(-3), publishDateEnd: day(-1) },
  ]);
  const rows = await tables.WebAppNotifications.getWebAppNotifications();
  // The one that began three days ago comes first, followed by the two that start today.
  expect(rows.map((row) => row.webAppNotificationID)).toEqual(['last day', 'first day', 'today only']);
});

test('the newest version is that of this app, and there is an answer without any', async () => {
  const { MobileAppVersionsTable } = tables;
  // With the database closed the table can't be read, yet the hook has to finish and leave a null
  // version. The store has no version at this point, which is what lets the fallback run.
  await databaseService.closeDatabaseConnection({});
  await MobileAppVersionsTable.handleModelObjectSaveComplete();
  expect(store.getState().mobileAppVersion).toEqual({ version: null });

  // Opened again for the rows below.
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'settings.db' });
  // As text '9.0.0' would beat '10.0.0'. The two higher versions belong to another platform and
  // another app, and 'Android' with a capital has to count as well.
  await MobileAppVersionsTable.saveData([
    { mobileAppVersionID: 'a', appID, platform: 'android', version: '9.0.0' },
    { mobileAppVersionID: 'b', appID, platform: 'Android', version: '10.0.0', force: 1 },
    { mobileAppVersionID: 'c', appID, platform: 'ios', version: '11.0.0' },
    { mobileAppVersionID: 'd', appID: 'another', platform: 'android', version: '12.0.0' },
  ]);
  await MobileAppVersionsTable.handleModelObjectSaveComplete();
  expect(store.getState().mobileAppVersion).toMatchObject({ version: '10.0.0', force: 1 });
});
