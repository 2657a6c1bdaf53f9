import { EntityTypeID } from '@/app/constants/entityTypes';
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import type { Row } from '@/devserver/Company';
import { OFFICE, type Week } from '@/week/Week';

const isHandedIn = ({ status }: Row): boolean => status === SUBMITTED || status === APPROVED;

const timeOf = (time: unknown): number => Date.parse(String(time));

const overlap = (one: Row, other: Row): boolean =>
  timeOf(one.start) < timeOf(other.end) && timeOf(other.start) < timeOf(one.end);

/**
 * Two people may have entered the hours of one person on a line item. Both stay, and she reads of the conflict; but only one
 * of them is handed in, or she would be paid twice. What the office moves itself is its own affair.
 */
export async function hoursCountOnce({ entries, office: { company } }: Week): Promise<string[]> {
  const moved = new Set(
    entries.filter(({ who, values }) => who === OFFICE && 'start' in values).map(({ id }) => id),
  );
  const worked = company
    .rows('timerAssociations')
    .filter(({ deleted, entityTypeID }) => !deleted && entityTypeID === EntityTypeID.ASSIGNMENTS)
    .flatMap(({ timerID, entityID }) => {
      const timer = company.find('timers', timerID);
      return timer?.start && timer.end && !timer.deleted ? [{ ...timer, lineItem: entityID }] : [];
    }) as Row[];
  const isPaidTwice = (one: Row, other: Row) =>
    overlap(one, other) && [one, other].every((row) => isHandedIn(row) && !moved.has(String(row.timerID)));
  return worked.flatMap((one, at) =>
    worked
      .slice(0, at)
      .filter((other) => other.lineItem === one.lineItem && other.employeeID === one.employeeID)
      .filter((other) => other.timerID !== one.timerID && isPaidTwice(one, other))
      .map((other) => `${String(one.timerID)} and ${String(other.timerID)} are the same hours`),
  );
}
