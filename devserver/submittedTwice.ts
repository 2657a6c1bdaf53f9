import { isMinuteBefore } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { APPROVED, SUBMITTED } from '@/app/constants/timers';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Company, Row } from './Company';

const isHandedIn = ({ status }: Row): boolean => status === SUBMITTED || status === APPROVED;

/** Planned times stand in for what nobody has entered. */
const spanOf = ({ start, end, plannedStart, plannedEnd }: Row) =>
  [start ?? plannedStart, end ?? plannedEnd] as [string, string];

function overlap(one: Row, other: Row): boolean {
  const [[start, end], [from, to]] = [spanOf(one), spanOf(other)];
  return isMinuteBefore(start, to) && isMinuteBefore(from, end);
}

/**
 * Whether hours are being submitted that their person has handed in already, in another entry of the same line item. Those on
 * several line items are so on purpose.
 */
export function isSubmittedTwice(company: Company, before: Row | undefined, after: Row): boolean {
  if (!before || isHandedIn(before) || after.status !== SUBMITTED) return false;
  const links = company
    .rows('timerAssociations')
    .filter(({ entityTypeID, deleted }) => entityTypeID === EntityTypeID.ASSIGNMENTS && !deleted);
  const lineItems = links.flatMap((link) => (isSameID(link.timerID, after.timerID) ? [link.entityID] : []));
  return links
    .filter(({ entityID }) => lineItems.some((lineItem) => isSameID(lineItem, entityID)))
    .map(({ timerID }) => company.find('timers', timerID))
    .some(
      (other) =>
        other &&
        !isSameID(other.timerID, after.timerID) &&
        isSameID(other.employeeID, after.employeeID) &&
        !other.deleted &&
        isHandedIn(other) &&
        overlap(other, after),
    );
}
