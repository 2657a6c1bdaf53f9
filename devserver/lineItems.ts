import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { DATE_FORMAT, SERVER_TIME_FORMAT } from '@/app/constants/formats';
import type { SampleRow } from './sample/Sample';
import { identifierOf } from './sample/Seed';

dayjs.extend(utc);
dayjs.extend(timezone);

type Collection = SampleRow<'assignmentCollections'>;
type LineItem = SampleRow<'assignments'> & { assignmentID: string };

const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;
/** No plan reaches further; a mistyped year must not make a hundred thousand rows. */
const MAX_DAYS = 400;

type Shift = Required<Pick<LineItem, 'start' | 'end'>> & { date: string };

const shifts = new Map<string, Shift[]>();

/** The days that a plan covers. Many plans have the same ones, and reckoning with time zones is slow. */
function shiftsOf(plan: Collection, zone: string): Shift[] {
  const { startDate, endDate, startTime, endTime } = plan;
  const key = JSON.stringify([
    zone,
    startDate,
    endDate,
    startTime,
    endTime,
    weekdays.map((day) => plan[day]),
  ]);
  let found = shifts.get(key);
  if (!found) shifts.set(key, (found = reckonShifts(plan, zone)));
  return found;
}

function reckonShifts(plan: Collection, zone: string): Shift[] {
  const first = dayjs(plan.startDate).tz(zone);
  const last = plan.endDate ? dayjs(plan.endDate).tz(zone) : first;
  const found: Shift[] = [];
  for (let offset = 0; offset < MAX_DAYS; offset += 1) {
    const date = first.add(offset, 'day').format(DATE_FORMAT);
    if (date > last.format(DATE_FORMAT)) break;
    if (!(plan[weekdays[dayjs.utc(date).day()]!] ?? true)) continue;
    const start = dayjs.tz(`${date} ${plan.startTime || first.format('HH:mm:ss')}`, zone);
    // The morning on which a night's work ends begins no other.
    if (offset > 0 && start.isAfter(last)) break;
    const end = dayjs.tz(`${date} ${plan.endTime || last.format('HH:mm:ss')}`, zone);
    found.push({
      date,
      start: start.format(SERVER_TIME_FORMAT),
      // Night work ends on the next day.
      end: (end.isAfter(start) ? end : end.add(1, 'day')).format(SERVER_TIME_FORMAT),
    });
  }
  return found;
}

/**
 * The line items that follow from one planned line of a job: scheduled work gives one for each weekday that it covers,
 * everything else a single one. The same plan and day always give the same identifier, so a changed plan changes its
 * line items.
 */
export function lineItemsOf(plan: Collection, clientID: string | null): LineItem[] {
  const zone = plan.startTimeZoneIANA || 'UTC';
  const item = (key: string, own: SampleRow<'assignments'>): LineItem => ({
    assignmentCollectionID: plan.assignmentCollectionID ?? null,
    jobID: plan.jobID ?? null,
    clientID,
    employeeID: plan.employeeID ?? null,
    assetID: plan.assetID ?? null,
    assetClassID: plan.assetClassID ?? null,
    assetTypeID: plan.assetTypeID ?? null,
    assignmentTypeID: plan.assignmentTypeID ?? null,
    billAsTypeID: plan.billAsTypeID ?? null,
    billingUnitOfMeasureID: plan.billingUnitOfMeasureID ?? null,
    rate: plan.rate ?? 0,
    costPerUnit: plan.costPerUnit ?? 0,
    specialInstructions: plan.specialInstructions ?? null,
    includeInProductionSchedule: Boolean(plan.includeInProductionSchedule),
    startTimeZoneIANA: zone,
    endTimeZoneIANA: plan.endTimeZoneIANA || zone,
    cancelled: Boolean(plan.cancelled),
    completed: false,
    requiredFormIDs: [],
    completedFormIDs: [],
    completedFormTemplateIDs: [],
    requiredForms: [],
    completedForms: [],
    fileIDs: [],
    userModifiedQuantity: false,
    ...own,
    assignmentID: identifierOf(`line item ${plan.assignmentCollectionID} ${key}`.toLowerCase()),
  });
  if (!plan.includeInProductionSchedule || !plan.startDate)
    return [item('', { quantity: plan.quantity ?? 0 })];

  return shiftsOf(plan, zone).map(({ date, ...times }) => item(date, times));
}

/** The planned time entry of the person who does a line item, and its link; null when there is nothing to plan. */
export function timerOf(item: SampleRow<'assignments'>): {
  timer: SampleRow<'timers'>;
  association: SampleRow<'timerAssociations'>;
} | null {
  if (!item.employeeID || !item.start || !item.end || !item.includeInProductionSchedule) return null;
  const timerID = identifierOf(`timer ${item.assignmentID}`.toLowerCase());
  const zones = {
    startTimeZoneIANA: item.startTimeZoneIANA ?? null,
    endTimeZoneIANA: item.endTimeZoneIANA ?? null,
  };
  return {
    timer: {
      timerID,
      id: timerID,
      employeeID: item.employeeID,
      plannedStart: item.start,
      plannedEnd: item.end,
      start: null,
      end: null,
      status: 0,
      deleted: Boolean(item.cancelled),
      ...zones,
    },
    association: {
      timerAssociationID: identifierOf(`link ${timerID}`),
      timerID,
      entityTypeID: EntityTypeID.ASSIGNMENTS,
      entityID: item.assignmentID ?? null,
      customFieldID: null,
      deleted: false,
    },
  };
}
