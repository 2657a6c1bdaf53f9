/*
 * Adds the company's features, its global settings, one setting per user, an app version and two
 * announcements. Setting values are stored as text: booleans as the words true or false,
 * structured values as JSON. Two of the global settings follow sample.isStrict, and the timer
 * configuration depends on the tenant.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { FeatureSettingsID, GlobalSettings, UserSettings } from '@/app/constants/seededIDs';
import type { TimerConfiguration } from '@/app/constants/timerConfiguration';
import { tenants } from '@/devserver/people';
import type { Sample } from './Sample';

const features = [
  ['Reliability', FeatureSettingsID.RELIABILITY],
  ['Production', FeatureSettingsID.PRODUCTION],
  ['Forms', FeatureSettingsID.FORMS],
  ['File manager', FeatureSettingsID.FILE_MANAGER],
  ['Reporting', FeatureSettingsID.REPORTING],
] as const;

/**
 * Shared by most timer fields: shown, optional and open to several entries. Work orders and jobs
 * spread it and override allowMultiples, so a timer takes at most one of each.
 */
const several = { visible: true, required: false, allowMultiples: true };

/** The plant punches in and out; everybody else enters spans. */
const timerConfiguration = (sample: Sample): TimerConfiguration => ({
  timeEntryOptions: {
    entryType: sample.shardID === tenants.plant ? 'clockin' : 'manual',
    requirePunchLocation: false,
    editable: true,
  },
  alwaysRequireAssociation: false,
  associations: {
    [EntityTypeID.WORK_ORDER]: { ...several, allowMultiples: false },
    [EntityTypeID.TASKS]: several,
    [EntityTypeID.JOBS]: { ...several, allowMultiples: false },
    [EntityTypeID.ASSIGNMENTS]: several,
    [EntityTypeID.assets]: several,
  },
  submissionInformation: {
    timerTags: several,
    costCodes: several,
    note: { visible: true, required: false, minimumCharacterLimit: 0 },
  },
  additionalFields: { [EntityTypeID.assets]: several },
});

/** What the company has switched on, what it announces, and the version of the app that it offers. */
export function addSettings(sample: Sample): void {
  const { seed } = sample;
  const stamps = sample.stamps(-380);
  // The feature's fixed identifier becomes the identifier of the row itself.
  for (const [name, featureID] of features) {
    sample.addWithID('featureSettings', featureID, {
      name,
      enabled: true,
      enabledMobile: true,
      resources: null,
    });
  }
  // Pairs of setting and value. Anything that isn't a string has to be converted here, as the
  // value goes into the row unchanged.
  const values: [string, string][] = [
    [GlobalSettings.DAY_START_ID, 'Monday'],
    [GlobalSettings.AUTO_SUBMIT_TIMERS_ON_SERVICE_TICKET_ID, String(sample.isStrict)],
    [GlobalSettings.JOB_STATUS_REFERENCE_NUMBER, 'true'],
    [GlobalSettings.ASSET_HEALTH_SETTING_ID, 'true'],
    [GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID, String(sample.isStrict)],
    [GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID, JSON.stringify(timerConfiguration(sample))],
  ];
  for (const [settingID, value] of values) {
    sample.add('globalSettings', settingID, { settingID, value, ...stamps });
  }
  // The setting is the same for each user, so the row's identifier is derived from the user
  // instead. An empty JSON array means that nothing is pinned.
  for (const { userID } of sample.users) {
    const settingID = UserSettings.PINNED_ASSET_HEADER_INFO_SETTINGS;
    sample.addFor(userID, 'userSettings', sample.id('userSettings', userID), {
      userID,
      settingID,
      value: JSON.stringify([]),
      ...stamps,
    });
  }
  sample.add('mobileAppVersions', '1.0.0', {
    appID: 'com.korvane.client',
    version: '1.0.0',
    platform: 'android',
    force: false,
    updatedOn: stamps.updatedOn,
  });

  // Spread into both announcements, which gives them the same seven-day span, from yesterday until
  // six days ahead.
  const announcement = {
    published: true,
    publishDateStart: seed.at(-1),
    publishDateEnd: seed.at(6),
    global: true,
    dismissed: false,
    createdOn: seed.at(-1),
    updatedOn: seed.at(-1),
  };
  sample.add('webAppNotifications', 'barbecue', {
    title: "Summer barbecue at Miller's Crossing",
    description: 'Friday at noon. Bring your family & your appetite.',
    useModal: false,
    ...announcement,
  });
  // The modal texts and the link go with useModal; the barbecue has it off and leaves them out.
  sample.add('webAppNotifications', 'gloves', {
    title: 'New gloves',
    description: 'Class "C" gloves are in the stockroom.',
    useModal: true,
    modalHeader: 'Safety',
    modalTitle: 'New gloves from today',
    modalDescription: 'Use class "C" gloves for all work on belts. The old ones go back to the stockroom.',
    externalLink: 'https://alder-ridge.test/gloves',
    linkText: 'Read the data sheet',
    ...announcement,
  });
}
