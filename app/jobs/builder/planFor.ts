import dayjs, { type Dayjs } from 'dayjs';

import { spanOfJob } from '@/app/jobs/create/jobForm';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { type Plan, type PlannedLineItem, timeOfDay } from './plan';

const secondOfDay = (time: Dayjs) => time.hour() * 3600 + time.minute() * 60 + time.second();

/** What began with the job still does; any other time of day was chosen, and stays. The length stays as well. */
function moveAlong({ startDate, endDate }: PlannedLineItem, from: Dayjs, to: Dayjs) {
  if (!startDate || !endDate) return null;
  const days = to.startOf('day').diff(from.startOf('day'), 'day');
  const seconds = from.isSame(startDate) ? secondOfDay(to) - secondOfDay(from) : 0;
  const [start, end] = [startDate, endDate].map((time) =>
    dayjs(time).add(days, 'day').add(seconds, 'second'),
  ) as [Dayjs, Dayjs];
  return {
    startDate: serverTime(start.toDate()),
    endDate: serverTime(end.toDate()),
    startTime: timeOfDay(start),
    endTime: timeOfDay(end),
  };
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
 * What was planned before the job's form was changed: new line items move along with the job's start, and cost what its
 * client pays. Stored ones may have been worked on, and stay.
 */
export async function planFor(plan: Plan, before: JobRow, after: JobRow): Promise<Plan> {
  if (plan.lineItems.length === 0) return plan;
  const [from, to] = [spanOfJob(before).start, spanOfJob(after).start];
  const priceOf = isSameID(before.clientID, after.clientID)
    ? null
    : await priceChange(before.clientID, after.clientID);
  return {
    ...plan,
    lineItems: plan.lineItems.map((item) =>
      item.stored
        ? item
        : {
            ...item,
            ...(from.isSame(to) ? null : moveAlong(item, from, to)),
            ...(priceOf && { rate: priceOf(item) }),
          },
    ),
  };
}
