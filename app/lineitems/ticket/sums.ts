import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import { toHundredths } from '@/app/kit/inputs/numbers';
import { isLive } from '@/app/lineitems/timers/timerEdits';
import { shownNumber } from '@/app/strings/decimalMark';
import {
  type BillAsTypeRecord,
  type LaborEntry,
  type LineItem,
  partOf,
  recordOf,
  type UnitRecord,
} from '@/app/widgets/lineitems/records';
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';

export interface SummaryRow {
  key: string;
  batName: string;
  uomName: string;
  sum: number;
}

/** Labour is added up for each bill-as type and unit; every part has a row of its own. */
export function summaryRows(labor: readonly LaborEntry[], parts: readonly LineItem[]): SummaryRow[] {
  const laborRows = new Map<string, SummaryRow>();
  for (const { lineItem, billAsType, billingUnitsOfMeasure: unit } of labor) {
    const kind = `${billAsType.billAsTypeID}_${unit.billingUnitOfMeasureID}`;
    const row = laborRows.get(kind) ?? {
      key: `${kind}${lineItem.assignmentID}`,
      batName: billAsType.name ?? '',
      uomName: unit.name ?? '',
      sum: 0,
    };
    laborRows.set(kind, { ...row, sum: row.sum + (toNumber(lineItem.quantity) ?? 0) });
  }
  const partRows = parts.map((item) => {
    const billAsType = recordOf<BillAsTypeRecord>(item.billAsType);
    return {
      key: `${item.billAsTypeID}_${item.billingUnitOfMeasureID}${item.assignmentID}`,
      batName:
        (billAsType.billAsTypeID === BILL_AS_TYPE_ID_DEFAULT_PART ? partOf(item).name : billAsType.name) ??
        '',
      uomName: recordOf<UnitRecord>(item.billingUnitsOfMeasure).name ?? '',
      sum: toNumber(item.quantity) ?? 0,
    };
  });
  return [...laborRows.values(), ...partRows].map((row) => ({ ...row, sum: toHundredths(row.sum) }));
}

/** What a line item shows of its timers: not those that were deleted in the wizard, or moved elsewhere. */
export const liveTimers = ({ timers = [], lineItem }: LaborEntry): EditedTimer[] =>
  timers.filter(
    (timer) =>
      isLive(timer) &&
      (timer.newTimerAssociations ?? []).some(({ entityID }) => isSameID(entityID, lineItem.assignmentID)),
  );

/** By whole minutes. A timer that still runs has none yet. */
const hoursOf = (timer: EditedTimer): number =>
  toHundredths(tables.Timers.getTotalDurationInMinutes([timer]) / 60);

export function hoursText(timer: EditedTimer): string {
  const hours = hoursOf(timer);
  return Number.isInteger(hours) ? String(hours) : shownNumber(hours.toFixed(2));
}

/** What is billed by the hour adds up its timers as they are shown, so that the customer can check the sum. */
export function billedAmount(entry: LaborEntry): string {
  const unit = entry.billingUnitsOfMeasure.name ?? '';
  const amount =
    unit === 'hours'
      ? toHundredths(liveTimers(entry).reduce((sum, timer) => sum + hoursOf(timer), 0))
      : entry.lineItem.quantity;
  return `${shownNumber(amount ?? 0)} ${unit}`;
}
