import { EntityTypeID } from '@/app/constants/entityTypes';
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import type { Row } from '@/devserver/Company';
import { OFFICE, type Week } from '@/week/Week';

const isHandedIn = ({ status }: Row): boolean => status === SUBMITTED || status === APPROVED;

const timeOf = (time: unknown): number => Date.parse(String(time));

const overlap = (one: Row, other: Row): boolean =>
  timeOf(one.start) < timeOf(other.end) && timeOf(other.start) < timeOf(one.end);

/**
 * Two people may have entered the hours of one person. Both stay, and she reads of the conflict; but only one of them is
 * handed in, or she would be paid twice. On different line items she stands on purpose. What the office moves itself is its
 * own affair.
 */
export async function hoursCountOnce({ entries, office: { company } }: Week): Promise<string[]> {
  const moved = new Set(
    entries.filter(({ who, values }) => who === OFFICE && 'start' in values).map(({ id }) => id),
  );
  const links = company
    .rows('timerAssociations')
    .filter(({ deleted, entityTypeID }) => !deleted && entityTypeID === EntityTypeID.ASSIGNMENTS);
  const lineItemsOf = ({ timerID }: Row) =>
    links.filter((link) => link.timerID === timerID).map(({ entityID }) => entityID);
  const standApart = (one: Row, other: Row) => {
    const [lineItems, others] = [lineItemsOf(one), lineItemsOf(other)];
    return lineItems.length > 0 && others.length > 0 && !lineItems.some((id) => others.includes(id));
  };
  const handedIn = company
    .rows('timers')
    .filter((timer) => timer.start && timer.end && !timer.deleted && isHandedIn(timer))
    .filter(({ timerID }) => !moved.has(String(timerID)));
  return handedIn.flatMap((one, at) =>
    handedIn
      .slice(0, at)
      .filter((other) => other.employeeID === one.employeeID && overlap(one, other))
      .filter((other) => !standApart(one, other))
      .map((other) => `${String(one.timerID)} and ${String(other.timerID)} are the same hours`),
  );
}
