import { FeatureSettingsID, GlobalSettings } from '../../app/constants/seededIDs';
import type { Sample } from './Sample';

const features = [
  ['Reliability', FeatureSettingsID.RELIABILITY],
  ['Production', FeatureSettingsID.PRODUCTION],
  ['Forms', FeatureSettingsID.FORMS],
  ['File manager', FeatureSettingsID.FILE_MANAGER],
  ['Reporting', FeatureSettingsID.REPORTING],
] as const;

/** What the company has switched on, and the version of the app that it offers. */
export function addSettings(sample: Sample): void {
  const { seed } = sample;
  const createdOn = seed.at(-380);
  for (const [name, featureID] of features) {
    sample.addWithID('featureSettings', featureID, {
      name,
      enabled: true,
      enabledMobile: true,
      resources: null,
    });
  }
  const values: [string, string][] = [
    [GlobalSettings.DAY_START_ID, 'Monday'],
    [GlobalSettings.AUTO_SUBMIT_TIMERS_ON_SERVICE_TICKET_ID, 'false'],
    [GlobalSettings.JOB_STATUS_REFERENCE_NUMBER, 'true'],
    [GlobalSettings.ASSET_HEALTH_SETTING_ID, 'true'],
    [GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID, 'false'],
  ];
  for (const [settingID, value] of values) {
    sample.add('globalSettings', settingID, {
      settingID,
      value,
      createdOn,
      updatedOn: createdOn,
      deleted: false,
    });
  }
  sample.add('mobileAppVersions', '1.0.0', {
    appID: 'com.korvane.client',
    version: '1.0.0',
    platform: 'android',
    force: false,
    updatedOn: createdOn,
  });
}
