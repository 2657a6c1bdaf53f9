import { spanOfJob } from '@/app/jobs/create/jobForm';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { diff, isTrue } from '@/KorvaneLib/Database/conversions';
import { utcTime } from '@/KorvaneLib/Database/serverTime';
import { WEEKDAYS } from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import {
  countStarts,
  daysOf,
  type Named,
  type Phase,
  type PlannedLineItem,
  timeOfDay,
  type Weekday,
  WORKING_DAYS,
} from './plan';

/** A bill-as type in one of its units. */
export type BillAsChoice = Named & {
  columns: Pick<
    PlannedLineItem,
    'billAsTypeID' | 'assignmentTypeID' | 'billingUnitOfMeasureID' | 'billingUnitOfMeasureName'
  >;
  /** Only such work has dates. */
  isScheduled: boolean;
};

/** What the editor of a planned line item holds. */
export interface LineItemDraft {
  billAs: BillAsChoice | null;
  rate: string;
  quantity: string;
  phase: Phase | null;
  employee: Named | null;
  /** With its class and type when it was picked here. */
  asset: (Named & Partial<Pick<PlannedLineItem, 'assetClassID' | 'assetTypeID'>>) | null;
  specialInstructions: string;
  dates: TimeSpan;
  /** As somebody has chosen them: see `plannedDays`. */
  days: readonly Weekday[];
}

export const isTypedAmount = (text: string): boolean => /^\d*(\.\d{0,2})?$/.test(text);

/** A point alone is no amount. */
export const isAmount = (text: string): boolean => /\d/.test(text);

/** The days on which work begins, of two weeks at most. The office makes a line item for each that is chosen. */
const startDays = (dates: TimeSpan): Weekday[] =>
  Array.from(
    { length: Math.min(countStarts(dates), 14) },
    (_, day) => WEEKDAYS[(dates.start.day() + 6 + day) % 7]!,
  );

export const isMultiDay = ({ billAs, dates }: LineItemDraft): boolean =>
  Boolean(billAs?.isScheduled) && startDays(dates).length > 1;

/** The weekdays of work that takes several: the chosen ones, else the working days. One at least lies in the planned time. */
export function plannedDays({ dates, days }: LineItemDraft): readonly Weekday[] {
  const starts = startDays(dates);
  return [days, WORKING_DAYS, starts].find((some) => some.some((day) => starts.includes(day)))!;
}

export const makesSeveral = (draft: LineItemDraft): boolean =>
  isMultiDay(draft) && startDays(draft.dates).filter((day) => plannedDays(draft).includes(day)).length > 1;

export const newDraft = (job: JobRow, phase: Phase | null = null): LineItemDraft => ({
  billAs: null,
  rate: '0',
  quantity: '',
  phase,
  employee: null,
  asset: null,
  specialInstructions: '',
  dates: spanOfJob(job),
  days: [],
});

export function draftOf(item: PlannedLineItem, job: JobRow): LineItemDraft {
  const {
    billAsTypeID,
    assignmentTypeID,
    billingUnitOfMeasureID,
    billingUnitOfMeasureName,
    startDate,
    endDate,
  } = item;
  const isScheduled = isTrue(item.includeInProductionSchedule);
  const dates = spanOfJob(isScheduled && startDate ? { startDate, estimatedEndDate: endDate } : job);
  return {
    billAs: {
      id: [billAsTypeID, billingUnitOfMeasureID].filter(Boolean).join('_'),
      name: item.billAsTypeDisplay ?? '',
      columns: { billAsTypeID, assignmentTypeID, billingUnitOfMeasureID, billingUnitOfMeasureName },
      isScheduled,
    },
    rate: String(item.rate ?? 0),
    quantity: String(item.quantity ?? ''),
    phase: item.phase,
    employee: item.employee,
    asset: item.asset,
    specialInstructions: item.specialInstructions ?? '',
    dates,
    // Nobody has chosen those of a single day.
    days: isScheduled && countStarts(dates) > 1 ? daysOf(item) : [],
  };
}

type Columns = Partial<PlannedLineItem>;

/** An end that stays where it was keeps its time of day and its zone, wherever the device is now. */
export function scheduleOf(
  item: PlannedLineItem,
  draft: LineItemDraft,
  { timeZone, job }: { timeZone: string; job: JobRow },
): Columns {
  const { start, end } = draft.dates;
  const columns: Columns = {
    ...(!start.isSame(item.startDate) && {
      startDate: utcTime(start),
      startTime: timeOfDay(start),
      startTimeZoneIANA: timeZone,
    }),
    ...(!end.isSame(item.endDate) && {
      endDate: utcTime(end),
      endTime: timeOfDay(end),
      endTimeZoneIANA: timeZone,
    }),
  };
  // Days that were chosen for a longer time could leave out the very day to which the work has moved.
  const hasMoved = Object.keys(columns).length > 0;
  if (hasMoved) columns.datedFor = job;
  const days = isMultiDay(draft) ? plannedDays(draft) : hasMoved ? WEEKDAYS : null;
  if (days) for (const day of WEEKDAYS) columns[day] = Number(days.includes(day));
  return columns;
}

/** Only those that the person has changed: one whose row isn't on the device shows as none, and must stay. */
function referencesOf(item: PlannedLineItem, { phase, employee, asset }: LineItemDraft): Columns {
  return {
    ...(phase?.id !== item.phase?.id && { phase, jobPhaseID: phase?.id ?? null }),
    ...(employee?.id !== item.employee?.id && { employee, employeeID: employee?.id ?? null }),
    ...(asset?.id !== item.asset?.id && {
      asset,
      assetID: asset?.id ?? null,
      assetClassID: asset?.assetClassID ?? null,
      assetTypeID: asset?.assetTypeID ?? null,
    }),
  };
}

/** The line item as the draft has it; the same one where nothing was changed. Null while the draft lacks something. */
export function processItem(
  item: PlannedLineItem,
  draft: LineItemDraft,
  { userID, ...place }: { userID: string | null; timeZone: string; job: JobRow },
): PlannedLineItem | null {
  const { billAs, rate, quantity, specialInstructions } = draft;
  if (!billAs || !isAmount(rate) || !isAmount(quantity)) return null;
  const built: PlannedLineItem = {
    ...item,
    ...billAs.columns,
    billAsTypeDisplay: billAs.name || item.billAsTypeDisplay,
    includeInProductionSchedule: Number(billAs.isScheduled),
    rate: Number(rate),
    quantity: Number(quantity),
    ...(specialInstructions !== (item.specialInstructions ?? '') && {
      specialInstructions: specialInstructions || null,
    }),
    ...(billAs.isScheduled && scheduleOf(item, draft, place)),
    ...referencesOf(item, draft),
  };
  if (Object.keys(diff(item, built)).length === 0) return item;
  return { ...built, edited: true, updatedByID: userID, updatedOn: utcTime() };
}
