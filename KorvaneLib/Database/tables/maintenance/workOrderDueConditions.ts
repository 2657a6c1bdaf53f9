import { FrequencyIDs } from '@/app/constants/seededIDs';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';
import { empty, sql, type Sql } from '@/platform/database/sql';
import { isDueInWindow } from './isDueInWindow';

export type ReadingFilters = Pick<
  SharedWorkOrderFilters,
  | 'dueHrs'
  | 'showOverDueHrs'
  | 'showMissingHrsDue'
  | 'dueMilesKm'
  | 'showOverDueMiles'
  | 'showMissigMilesKmDue'
>;

export interface DueClauses {
  condition: Sql;
  /** What is left until due, on boards that go by a reading. */
  dueAtData: Sql | null;
  /** Joins the work order's asset, as `woAsset`, where the condition needs its reading. */
  assetJoin: Sql;
}

export const WHENEVER_DUE: DueClauses = { condition: sql`TRUE`, dueAtData: null, assetJoin: empty };

/** Without a reading, or a value at which it is due, nobody knows what is left of a work order. */
function byReading(
  column: 'hours' | 'mileage',
  threshold: number,
  showOverdue: boolean,
  showMissing: boolean,
): DueClauses {
  // Readings are kept as text, and an emptied one as empty text.
  const reading = column === 'hours' ? sql`NULLIF(woAsset.hours, '')` : sql`NULLIF(woAsset.mileage, '')`;
  const left = sql`W.dueAt - ${reading}`;
  const isDue = showOverdue ? sql`${left} <= ${threshold}` : sql`${left} BETWEEN 0 AND ${threshold}`;
  return {
    condition: showMissing ? sql`(${left} IS NULL OR ${isDue})` : isDue,
    dueAtData: sql`IFNULL(${left}, W.dueAt)`,
    assetJoin: sql`LEFT JOIN Asset woAsset ON woAsset.assetID = W.assetID`,
  };
}

/** When work is due on a board of the given frequency: by the asset's hours or distance, else by calendar days. */
export function getWODueAtQueryClauses(
  frequencyID: string | null | undefined,
  filter: SharedWorkOrderFilters,
): DueClauses {
  if (frequencyID === FrequencyIDs.FrequencyHours) {
    const { dueHrs, showOverDueHrs, showMissingHrsDue } = filter;
    return byReading('hours', dueHrs.filterValue, showOverDueHrs, showMissingHrsDue);
  }
  if (frequencyID === FrequencyIDs.FrequencyMilesKm) {
    const { dueMilesKm, showOverDueMiles, showMissigMilesKmDue } = filter;
    return byReading('mileage', dueMilesKm.filterValue, showOverDueMiles, showMissigMilesKmDue);
  }
  const { dueDate, showOverDue } = filter;
  // Stored times are in order to within two days, so an index leaves out what is due later.
  const mayBeDue = sql`W.nextDue < date(${dueDate.end}, '+2 days')`;
  const isDue = isDueInWindow(sql`W.nextDue`, dueDate, showOverDue);
  return { ...WHENEVER_DUE, condition: sql`${mayBeDue} AND ${isDue}` };
}
