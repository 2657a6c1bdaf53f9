import dayjs, { type Dayjs } from 'dayjs';

import { spanOfJob } from '@/app/jobs/create/jobForm';
import { daysBetween } from '@/app/kit/dates/timeSpan';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { utcTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { draftOf, scheduleOf } from './lineItemDraft';
import type { Plan, PlannedLineItem } from './plan';

const secondOfDay = (time: Dayjs) => time.hour() * 3600 + time.minute() * 60 + time.second();

/** What began with the job still does; any other time of day was chosen, and stays. The length stays as well. */
function moveAlong(item: PlannedLineItem, from: Dayjs, job: JobRow, timeZone: string): PlannedLineItem {
  const { startDate, endDate } = item;
  if (!startDate || !endDate) return item;
  const to = spanOfJob(job).start;
  const days = daysBetween(from, to);
  const seconds = from.isSame(startDate) ? secondOfDay(to) - secondOfDay(from) : 0;
  const [start, end] = [startDate, endDate].map((time) =>
    dayjs(time).add(days, 'day').add(seconds, 'second'),
  ) as [Dayjs, Dayjs];
  if (start.isSame(startDate)) return item;
  const draft = { ...draftOf(item, job), dates: { start, end } };
  return { ...item, ...scheduleOf(item, draft, { timeZone, job }), edited: true };
}

/** Tells a line item's price for another client. One that isn't on the former client's list was typed, and stays. */
async function priceChange(from: string | null, to: string | null) {
  const [before, after] = await Promise.all(
    [from, to].map((clientID) => tables.BillAsTypes.getClientPrices(clientID)),
  );
  const rates = new Map(after!.map(({ billAsTypeRateID, rate }) => [billAsTypeRateID, rate ?? 0]));
  return ({ billAsTypeID, billingUnitOfMeasureID, rate }: PlannedLineItem) => {
    const listed = before!.find(
      (price) =>
        isSameID(price.billAsTypeID, billAsTypeID) &&
        isSameID(price.billingUnitOfMeasureID, billingUnitOfMeasureID) &&
        (price.rate ?? 0) === rate,
    );
    return (listed && rates.get(listed.billAsTypeRateID)) ?? rate;
  };
}

/**
 * The plan of a job whose form was changed. New line items move along with the job's start, and cost what its client pays.
 * Stored ones move where the whole job does, unless people have begun with them.
 */
export async function planFor(
  plan: Plan,
  stored: JobRow,
  before: JobRow,
  after: JobRow,
  userID: string | null,
): Promise<Plan> {
  if (plan.lineItems.length === 0) return plan;
  const to = spanOfJob(after);
  const hasMovedFrom = (job: JobRow) => {
    const from = spanOfJob(job);
    return to.start.diff(from.start, 'day', true) === to.end.diff(from.end, 'day', true);
  };
  const timeZone = await KorvaneNative.getTimezoneName();
  const priceOf = isSameID(before.clientID, after.clientID)
    ? null
    : await priceChange(before.clientID, after.clientID);
  const lineItems = plan.lineItems.map(async (item) => {
    // Its start and its end may have been picked in two visits, or its end alone in the former one.
    const from = item.stored ? [item.datedFor ?? stored, before].find(hasMovedFrom) : before;
    const moved = from ? moveAlong(item, spanOfJob(from).start, after, timeZone) : item;
    if (!item.stored) return { ...moved, ...(priceOf && { rate: priceOf(item) }) };
    const stays =
      moved === item || (await tables.AssignmentCollections.isBegun(item.assignmentCollectionID!));
    return stays ? item : { ...moved, updatedByID: userID, updatedOn: utcTime() };
  });
  return { ...plan, lineItems: await Promise.all(lineItems) };
}
