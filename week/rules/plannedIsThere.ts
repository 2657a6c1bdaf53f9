import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Phone } from '@/week/Phone';
import type { Week } from '@/week/Week';

/** Milliseconds in which a plan has gone up and its line items have come, whatever else is on the line. */
const PATIENCE = 10 * 60_000;

async function findMissing(phone: Phone, { entries, office, clock }: Week): Promise<string[]> {
  const { app, line, statementsLeft } = phone;
  if (!phone.isRunning || !app.isInUse() || phone.isLocked || !line.isUp || !line.isTaking) return [];
  const person = app.whoIsIn();
  // Each change of a plan may make others. Those that come of another phone's are told by a download.
  const isChanging = (planID: unknown) =>
    entries.some(
      ({ id, who, storedAt = 0 }) =>
        isSameID(id, planID) && (who !== phone.owner || clock.now - storedAt <= PATIENCE),
    );
  const plans = entries.filter(
    ({ id, tableName, isStored, who, person: author, storedAt = 0 }) =>
      tableName === 'AssignmentCollections' &&
      isStored &&
      who === phone.owner &&
      author === person &&
      storedAt >= line.soundSince &&
      !isChanging(id),
  );
  const made = office.company
    .rows('assignments')
    .filter((item) => !item.cancelled && isSameID(item.createdByID, person))
    .filter((item) => plans.some(({ id }) => isSameID(id, item.assignmentCollectionID)));
  const missing: string[] = [];
  // To look is no work of the app.
  phone.statementsLeft = Infinity;
  for (const { assignmentID } of made) {
    const isHere = await app.hasRow('Assignments', String(assignmentID)).catch(() => true);
    if (!isHere) missing.push(`${phone.owner}'s phone lacks the line item ${String(assignmentID)}`);
  }
  phone.statementsLeft = statementsLeft;
  return missing;
}

/** Whoever doesn't find what he has just planned plans it again. The next download would hide that. */
export const plannedIsThere = async (week: Week): Promise<string[]> =>
  (await Promise.all(week.phones.map((phone) => findMissing(phone, week)))).flat();
