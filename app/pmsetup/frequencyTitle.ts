import { frequencyText } from '@/app/kit/dates/frequency';
import { shownNumber } from '@/app/strings/decimalMark';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import type { TaskFrequency } from '@/KorvaneLib/Database/tables/pm/scheduleQueries';

const METERED_UNITS = { miles: 'Miles', hours: 'Hours' };

/** The name under which a group's tasks of one frequency are offered as a route: "North Yard 3 Months". */
export function frequencyTitle({ description }: AssetGroupRow, { unit, amount }: TaskFrequency): string {
  const frequency = unit === 'days' ? frequencyText(amount) : `${shownNumber(amount)} ${METERED_UNITS[unit]}`;
  return description ? `${description} ${frequency}` : frequency;
}
