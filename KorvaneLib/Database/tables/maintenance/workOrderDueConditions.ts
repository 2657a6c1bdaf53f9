import { FrequencyIDs } from '@/app/constants/seededIDs';
import type { SharedWorkOrderFilters } from '@/app/store/workOrderFilters';
import { empty, join, sql, type Sql } from '@/platform/database/sql';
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

/** An asset without a reading counts as one at 0, and a work order that says no value falls due at any reading. */
function byReading(
  column: 'hours' | 'mileage',
  threshold: number,
  showOverdue: boolean,
  showMissing: boolean,
): DueClauses {
  // Readings are kept as text, and an emptied one as empty text.
  const reading = column === 'hours' ? sql`NULLIF(woAsset.hours, '')` : sql`NULLIF(woAsset.mileage, '')`;
  const dueAtData = sql`IFNULL(W.dueAt - ${reading}, W.dueAt)`;
  const conditions = [sql`(W.dueAt IS NULL OR ${dueAtData} <= ${threshold})`];
  if (!showOverdue) conditions.push(sql`(W.dueAt IS NULL OR ${dueAtData} >= 0)`);
  if (!showMissing) conditions.push(sql`W.dueAt IS NOT NULL AND ${reading} IS NOT NULL`);
  return {
    condition: join(conditions, ' AND '),
    dueAtData,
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
