/*
 * Decides whether a time entry that is just being submitted covers hours that the same employee
 * has in another submitted or approved entry. Candidates come from the company's timers, and the
 * links in timerAssociations then settle whether an overlap counts.
 */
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
  // Each has to start before the other ends: 8 to 12 and 11 to 15 overlap, since 8 is before 15
  // and 11 before 12.
  const [[start, end], [from, to]] = [spanOf(one), spanOf(other)];
  return isMinuteBefore(start, to) && isMinuteBefore(from, end);
}

const lineItemsOf = (company: Company, { timerID }: Row): unknown[] =>
  company
    .rows('timerAssociations')
    .filter((link) => isSameID(link.timerID, timerID) && !link.deleted)
    .flatMap(({ entityTypeID, entityID }) => (entityTypeID === EntityTypeID.ASSIGNMENTS ? [entityID] : []));

/** Whoever stands on several line items at once does so on purpose. */
function standApart(company: Company, one: Row, other: Row): boolean {
  const [lineItems, others] = [lineItemsOf(company, one), lineItemsOf(company, other)];
  const isShared = others.some((id) => lineItems.some((lineItem) => isSameID(lineItem, id)));
  // An entry without a linked assignment never stands apart, so an overlap with it counts.
  return lineItems.length > 0 && others.length > 0 && !isShared;
}

/** Whether hours are being submitted that their person has handed in already, in another entry. */
export function isSubmittedTwice(company: Company, before: Row | undefined, after: Row): boolean {
  // Only the step into submitted is examined; later edits of an entry already handed in pass.
  if (!before || isHandedIn(before) || after.status !== SUBMITTED) return false;
  return company
    .rows('timers')
    .some(
      (other) =>
        !isSameID(other.timerID, after.timerID) &&
        isSameID(other.employeeID, after.employeeID) &&
        !other.deleted &&
        isHandedIn(other) &&
        overlap(other, after) &&
        !standApart(company, other, after),
    );
}
