import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Company, Row } from '@/devserver/Company';
import { lineItemsOf, timerOf } from '@/devserver/lineItems';
import { added, numbered, now, type Change, type Effect } from './Change';
import { notify, usersAmong } from './hub';

/** A job that somebody has asked for is part of the downloads from now on, with all that belongs to it. */
export const releaseForced: Effect = (company, { after }) => company.release(String(after.objectID));

/** A device sends "0" as the company's own number of a new job. Runs after the job has got its `displayID`. */
export const numberJob: Effect = (company, { after }) => {
  if (after.jobNumber !== '0') return;
  const { displayID } = company.find('jobs', after.jobID)!;
  company.change('jobs', after.jobID, { jobNumber: String(displayID) });
};

export const tellCrew: Effect = (company, change) => {
  const { after, userID } = change;
  for (const user of usersAmong(company, added(change, 'assignedCrewIDs'))) {
    if (user.userID === userID) continue;
    notify(
      company,
      String(user.userID),
      userID,
      'jobCrew',
      after.jobID,
      `put you on the crew of ${String(after.name)}`,
    );
  }
};

export const tellAssignee: Effect = (company, change) => {
  const { after, userID } = change;
  for (const user of usersAmong(company, added(change, 'employeeID'))) {
    if (user.userID === userID) continue;
    notify(company, String(user.userID), userID, 'lineItem', after.assignmentID, 'gave you a line item');
  }
};

const isOpen = (item: Row | undefined) => !item?.completed && !item?.serviceTicketID;

const numberLineItem = numbered('displayID');

/** Whether somebody has entered this time or handed it in: from then on it's theirs. What was handed in as planned has no start. */
const isEntered = (timer: Row | undefined) => Boolean(timer?.start || timer?.status);

const linksOf = (company: Company, column: 'timerID' | 'entityID', id: unknown) =>
  company
    .rows('timerAssociations')
    .filter((link) => link[column] === id && link.entityTypeID === EntityTypeID.ASSIGNMENTS && !link.deleted);

const hasHours = (company: Company, assignmentID: unknown) =>
  linksOf(company, 'entityID', assignmentID).some(({ timerID }) => {
    const timer = company.find('timers', timerID);
    return isEntered(timer) && !timer?.deleted;
  });

/** Who has worked when stays so, whatever the plan says afterwards. */
const WORKED = ['employeeID', 'start', 'end'];

/** Keeps the line items of a planned line as the plan says, but for those that are done. No plan takes anybody's hours. */
export const planLineItems: Effect = (company, { before, after, userID }) => {
  const clientID = (company.find('jobs', after.jobID)?.clientID ?? null) as string | null;
  const planned = (plan: Row | undefined) =>
    new Map(
      (plan?.shouldCreateAssignments ? lineItemsOf(plan, clientID) : []).map((item) => [
        item.assignmentID,
        item,
      ]),
    );
  const old = planned(before);
  const wanted = after.cancelled ? new Map<string, never>() : planned(after);
  const stamps = { updatedOn: now(), updatedByID: userID };

  for (const [id, item] of wanted) {
    const row = company.find('assignments', id) as Row | undefined;
    if (!isOpen(row)) continue;
    // Of a line item that people may have changed meanwhile, only what the plan itself changes.
    const was: Row = (row && old.get(id)) ?? {};
    const kept = hasHours(company, id) ? WORKED : [];
    const changes = Object.entries(item).filter(
      ([column, value]) => !row || (value !== was[column] && !kept.includes(column)),
    );
    const next: Row = { ...row, ...Object.fromEntries(changes), assignmentID: id, ...stamps };
    company.put('assignments', row ? next : { createdOn: now(), createdByID: userID, ...next });
    numberLineItem(company, { list: 'assignments', before: row, after: next, userID });
    if (after.createTimersAutomatically && !next.cancelled) planTimer(company, next, !row || row.cancelled);
  }
  for (const item of company.rows('assignments')) {
    if (item.assignmentCollectionID !== after.assignmentCollectionID) continue;
    const dropped =
      after.cancelled || (old.has(String(item.assignmentID)) && !wanted.has(String(item.assignmentID)));
    if (!dropped || item.cancelled || !isOpen(item) || hasHours(company, item.assignmentID)) continue;
    company.put('assignments', { ...item, cancelled: true, ...stamps });
    for (const { timerID } of linksOf(company, 'entityID', item.assignmentID))
      company.change('timers', timerID, { deleted: true, updatedOn: now() });
  }
};

/** What people have noted with planned hours stays, and hours that they have deleted come back only with their line item. */
function planTimer(company: Company, item: Row, isItemNew: unknown): void {
  const planned = timerOf(item);
  if (!planned) return;
  const { timer, association } = planned;
  const stored = company.find('timers', timer.timerID);
  const own = stored?.employeeID === item.employeeID ? stored : undefined;
  if (isEntered(stored) || (own?.deleted && !isItemNew)) return;
  const stamps = { createdOn: own?.createdOn ?? now(), updatedOn: now() };
  company.put('timers', { notes: null, ...own, ...timer, ...stamps });
  company.put('timerAssociations', { ...association, ...stamps });
}

/** Hours that arrive after a plan has dropped their day are there all the same, and so is their line item. */
export const keepHours: Effect = (company, { before, after }) => {
  const isDeletedNow = after.deleted && !before?.deleted;
  if (!isEntered(after) || isEntered(before) || isDeletedNow) return;
  if (after.deleted) company.change('timers', after.timerID, { deleted: false });
  for (const link of linksOf(company, 'timerID', after.timerID)) keepLineItem(company, link);
};

/** A link may come after its hours. */
export const keepLinked: Effect = (company, { before, after }) => {
  const isNew = before?.entityID !== after.entityID || before?.deleted;
  if (isNew && !after.deleted && hasHours(company, after.entityID)) keepLineItem(company, after);
};

function keepLineItem(company: Company, { entityID }: Row): void {
  if (company.find('assignments', entityID)?.cancelled)
    company.change('assignments', entityID, { cancelled: false, updatedOn: now() });
}

/** A ticket that was signed without a signal brings back what a plan has dropped meanwhile: also the planned hours on it. */
export const keepPlannedHours: Effect = (company, { before, after }) => {
  if (!before?.cancelled || after.cancelled) return;
  for (const { timerID } of linksOf(company, 'entityID', after.assignmentID))
    company.change('timers', timerID, { deleted: false, updatedOn: now() });
};

/** Parts taken, used, billed and brought back, in the figures of the place where they lie. They may come from another. */
export const moveStock: Effect = (company, { before, after }: Change) => {
  for (const id of new Set([before?.stockroomPartID, after.stockroomPartID])) {
    const part = company.find('stockroomParts', id);
    if (!part) continue;
    const value = (row: Row | undefined, ...columns: string[]) =>
      row && !row.deleted && row.stockroomPartID === id
        ? columns.reduce((sum, column) => sum + (Number(row[column]) || 0), 0)
        : 0;
    const used = value(after, 'consumed', 'billed') - value(before, 'consumed', 'billed');
    // Two people may have used the same parts, each without a connection: more than was taken then.
    const held = (row: Row | undefined) =>
      Math.max(value(row, 'taken') - value(row, 'consumed', 'billed', 'checkedIn'), 0);
    const reserved = held(after) - held(before);
    if (used === 0 && reserved === 0) continue;
    company.put('stockroomParts', {
      ...part,
      quantity: Number(part.quantity) - used,
      reserved: Math.max(Number(part.reserved) + reserved, 0),
      updatedOn: now(),
    });
  }
};
