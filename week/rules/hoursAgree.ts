import dayjs from 'dayjs';

import { APPROVED, REJECTED, SUBMITTED } from '@/app/constants/timers';
import type { Week } from '@/week/Week';

const statuses = { submitted: SUBMITTED, approved: APPROVED, rejected: REJECTED };

const minuteOf = (time: unknown): number => Math.floor(Date.parse(String(time)) / 60_000);

/** The hours on a person's home are those that the office has of this week, each entry once. */
export async function hoursAgree({ phones, office }: Week): Promise<string[]> {
  const counted = phones.map(async ({ app, owner }) => {
    const { employeeID, hours } = await app.readWeeklyHours();
    const own = office.company
      .rows('timers')
      .filter((timer) => timer.employeeID === employeeID && !timer.deleted)
      // What was planned stands in for what nobody has entered.
      .map(({ start, end, plannedStart, plannedEnd, status }) => ({
        start: start ?? plannedStart,
        end: end ?? plannedEnd,
        status,
      }))
      .filter(({ end }) => end)
      .filter(({ start }) => dayjs(String(start)).isSame(dayjs(), 'week'));
    return Object.entries(statuses).flatMap(([name, status]) => {
      // By the times that people read, which have no seconds.
      const minutes = own
        .filter((timer) => timer.status === status)
        .reduce((total, { start, end }) => total + minuteOf(end) - minuteOf(start), 0);
      const shown = Number(hours[name as keyof typeof statuses]);
      return Math.abs(shown - minutes / 60) < 0.01
        ? []
        : [`${owner} reads ${shown} hours ${name}, and the office has ${minutes / 60}`];
    });
  });
  return (await Promise.all(counted)).flat();
}
