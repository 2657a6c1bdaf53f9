/*
 * Checks an asset before it is saved and stops at the first problem, so one alert is shown at a
 * time. The required texts come first, then the upper limits, and the custom fields are looked at
 * only when both have passed.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetProfile } from './AssetProfile';

/**
 * The limits are inclusive, and the order here decides which one is reported: 365 days pass, 366
 * don't.
 */
const limits = [
  { column: 'operationalDaysPerYear', label: 'operationaldaysperyear', most: 365 },
  { column: 'operationalHoursPerDay', label: 'operationalhoursperday', most: 24 },
  { column: 'registrationMonth', label: 'registrationmonth', most: 12 },
] as const;

/** Whether an asset can be saved as it is. The person is told of the first field that can't. */
export function validateAssetFields(profile: Partial<AssetProfile>, gapAfterMonth = '\n      '): boolean {
  const isBlank = (text: string | null | undefined) => !text?.trim();
  if (isBlank(profile.unitID) || isBlank(profile.description)) {
    // When both texts are blank, the unit id is the one reported.
    const missing = isBlank(profile.unitID) ? 'unitid' : 'description';
    const fieldName = translator(`scenes.common.addasset.${missing}`);
    const entityType = translator('scenes.common.addasset.asset');
    showAutoDismissAlert(
      translator('utils.alerts.title.missingfieldtitle', { fieldName }),
      translator('utils.alerts.messages.requiredfieldmissingmsg', { fieldName, entityType }),
    );
    return false;
  }
  // Null counts as 0 and a missing value as NaN. Neither is greater than a limit, so an unfilled
  // field passes.
  const passed = limits.find(({ column, most }) => Number(profile[column]) > most);
  if (passed) {
    const gap = passed.column === 'registrationMonth' ? gapAfterMonth : ' ';
    const tooLarge = translator('utils.alerts.messages.greaterthan', { count: passed.most });
    showAutoDismissAlert(
      translator('utils.alerts.title.invalidvalue'),
      `${translator(`scenes.common.addasset.${passed.label}`)}${gap}${tooLarge}`,
    );
    return false;
  }
  // Null is the only answer that counts as passed.
  return tables.CustomFields.validateCustomFieldViewsWithValues(profile.customFields) === null;
}
