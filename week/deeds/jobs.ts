/*
 * Plays out work on jobs: editing a job, moving or deleting planned lines, typing quantities,
 * planning and correcting crew hours, and signing tickets. A deed reads its records and prepares
 * the change when called, then returns the function that saves it, or undefined if nothing suits.
 * Hours pass from prepareTimer through finishCrew, which throws on anything that can't be saved,
 * to enterCrew and the save. enterJobs comes after the save, because it reads the stored links.
 * Tickets go through the one shared draft, which has to be filled before it is read or given
 * timers.
 */
import dayjs from 'dayjs';

import { Refusal } from '@/app/constants/refusal';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { APPROVED, UNSUBMITTED } from '@/app/constants/timers';
import { readAssignment } from '@/app/jobs/assignment/readAssignment';
import { EMPTY_PLAN } from '@/app/jobs/builder/plan';
import { readPlan, saveJob } from '@/app/jobs/builder/storedPlan';
import { changeJobForm, jobChanges, type JobForm, readJobForm } from '@/app/jobs/create/jobForm';
import { currentDraft, fillDraft, takeAllTimers } from '@/app/lineitems/ticket/draft';
import { OutdatedTicketError } from '@/app/lineitems/ticket/followStored';
import { saveServiceTicket, whatIsMissing } from '@/app/lineitems/ticket/saveServiceTicket';
import { createNewTimers, readCrew } from '@/app/lineitems/timers/crewPlan';
import { firstSegment, isLive, prepareTimer, timersForPeople } from '@/app/lineitems/timers/timerEdits';
import { timersToSave } from '@/app/lineitems/timers/timersToSave';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { getTimerData, withSelections } from '@/app/time/editor/timerEditorEntry';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { store } from '@/app/store/store';
import { holdsID, isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import { inList } from '@/KorvaneLib/Database/fragments';
import { deepCopy } from '@/KorvaneLib/Database/lists';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { EmployeeRow } from '@/KorvaneLib/Database/tables/people/EmployeeTable';
import type { TimerAssociationRow } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { sql } from '@/platform/database/sql';
import { people as owners } from '@/week/people';
import { shownTimes } from '@/week/story';
import type { Deeds, Hand } from './Deed';

const { ASSIGNMENTS, JOBS } = WORK_TYPES;

/** All work on the same three jobs, of which the last have no ticket yet. */
const pickJob = async ({ dice }: Hand): Promise<JobRow | undefined> =>
  dice.pick(
    await tables.Jobs.db.getData2<JobRow>(
      'Jobs',
      sql`SELECT * FROM Jobs WHERE IFNULL(cancelled, 0) = 0 ORDER BY displayID DESC LIMIT 1`,
    ),
  );

/** A line that the people on their phones have hours on, from the builder of its job. */
async function openPlannedLine({ dice }: Hand) {
  // DISTINCT keeps a line with several planned timers from counting more than once, and the fixed
  // order with LIMIT 3 lets picks meet on the same few lines.
  const planned = await tables.AssignmentCollections.db.getData2<{ assignmentCollectionID: string }>(
    'AssignmentCollections',
    sql`SELECT DISTINCT AC.assignmentCollectionID FROM Timers T
      JOIN TimerAssociations TA ON TA.timerID = T.timerID AND TA.entityTypeID = ${EntityTypeID.ASSIGNMENTS}
      JOIN Assignments A ON A.assignmentID = TA.entityID
      JOIN AssignmentCollections AC ON AC.assignmentCollectionID = A.assignmentCollectionID AND AC.cancelled = 0
      WHERE T.plannedStart IS NOT NULL ORDER BY AC.assignmentCollectionID LIMIT 3`,
  );
  // An empty list gives no id, and each step below then passes the missing value on until the
  // return, so callers check just for a falsy result.
  const id = dice.pick(planned)?.assignmentCollectionID;
  const stored = id ? await tables.AssignmentCollections.getEntity(id) : null;
  const job = stored && (await tables.Jobs.getEntity(stored.jobID));
  const plan = job && (await readPlan(job.jobID!, EMPTY_PLAN));
  // The line is taken from the plan as the builder reads it, not from the stored row. A line that
  // the plan doesn't show counts as not found.
  const item = plan?.lineItems.find((line) => line.assignmentCollectionID === id);
  return job && item && { job, item };
}

/** Those who have a phone. */
const readColleagues = () =>
  tables.Employee.db.getData2<EmployeeRow>(
    'Employee',
    sql`SELECT * FROM Employee WHERE firstName IN (${inList(Object.keys(owners))}) ORDER BY employeeID`,
  );

/**
 * Sorted, so that callers who take the first one or the first few get the same assignments
 * whatever order the query has.
 */
const unbilledOf = async ({ jobID }: JobRow) =>
  (await tables.Assignments.getUnbilled(jobID!)).map(({ assignmentID }) => assignmentID!).sort();

/** What a quantity says. */
const enterQuantity = (
  { enter }: Hand,
  { assignmentID, billAsTypeID, billingUnitOfMeasureID }: Partial<AssignmentRow>,
  quantity: number | null,
) => enter('Assignments', assignmentID!, { billAsTypeID, billingUnitOfMeasureID, quantity });

/** Opens the form of a job, and saves it as the builder does. */
async function editJob(hand: Hand, edit: (form: JobForm) => Partial<JobForm> | Promise<Partial<JobForm>>) {
  // The edit gives just the fields it changes. jobChanges compares the changed form with the one
  // that was read, and its result is laid over the stored job, so untouched fields keep their
  // stored values and the comparisons below find what really changed.
  const stored = await pickJob(hand);
  if (!stored) return undefined;
  const form = await readJobForm(stored);
  const job = { ...stored, ...jobChanges(changeJobForm(form, await edit(form)), form) };
  hand.say(`${stored.displayID}`);
  return async () => {
    const { clientID, contactIDs, description, startDate, estimatedEndDate } = job;
    if (description !== stored.description) hand.enter('Jobs', job.jobID!, { description });
    if (contactIDs !== stored.contactIDs) hand.enter('Jobs', job.jobID!, { clientID });
    // Start and end are told together, so that the two dates of a job stay a pair that somebody
    // chose.
    if (estimatedEndDate !== stored.estimatedEndDate)
      hand.enter('Jobs', job.jobID!, { startDate, estimatedEndDate });
    // The empty plan brings no line items into the save, so this is about the job itself.
    return saveJob(stored, job, EMPTY_PLAN);
  };
}

/**
 * The editor of a crew's time: the person joins, and "Edit All" gives everybody the same hours. What it gives makes ready
 * what is to be saved.
 */
async function planCrew(
  { ownDice, say }: Hand,
  timers: readonly (EditedTimer | TimerView)[],
  lineItem: LineItem,
): Promise<() => Promise<EditedTimer[]>> {
  // Works on every timer that isn't approved. The person is added just when none of these timers
  // is theirs, as joining twice would give them two entries.
  const { employeeID, firstName } = store.getState().currentUser;
  const open = timers.filter(({ status }) => status !== APPROVED);
  const own = await Promise.all(open.map((timer) => prepareTimer(timer, lineItem)));
  const isThere = own.some((timer) => isSameID(timer.employeeID, employeeID));
  const joining = isThere ? [] : [{ employeeID, employeeName: firstName }];
  const all = [...own, ...(await timersForPeople(lineItem, joining))];
  // Starts on a full hour of today. With 3 from the dice the hour is 6 + 3, so the crew works from
  // 09:00 to 10:00.
  const start = dayjs()
    .startOf('day')
    .hour(6 + ownDice.below(12));
  const times = { start: serverTime(start.toDate()), end: serverTime(start.add(1, 'hour').toDate()) };
  const crew = await readCrew(all, lineItem);
  // The new times are laid over the line item's first segment and win over its own, while its
  // other fields stay.
  const segment = { ...(await firstSegment(lineItem)), ...times };
  // Members without an open timer are left out here, though they are still counted in what is said
  // below.
  const planned = await createNewTimers(
    all,
    crew.filter((member) => member.open.length > 0),
    [segment],
    lineItem,
  );
  say(`${shownTimes(times)} for ${crew.length}`);
  // The planning is done by now, but the check for missing data waits until the person saves.
  return () => finishCrew(planned, lineItem);
}

/** The editor of a crew's time as it opens, for work that was planned for somebody. */
async function openCrew({ dice }: Hand) {
  // Skips deleted timers and deleted links, so that a crew can't be opened through work that was
  // taken away. The fixed order and the limit make people meet at the same three assignments.
  const planned = await tables.Timers.db.getData2<{ assignmentID: string }>(
    'Timers',
    sql`SELECT DISTINCT TA.entityID AS assignmentID FROM Timers T
      JOIN TimerAssociations TA ON TA.timerID = T.timerID AND TA.entityTypeID = ${EntityTypeID.ASSIGNMENTS}
      WHERE T.plannedStart IS NOT NULL AND T.deleted = 0 AND TA.deleted = 0 ORDER BY assignmentID LIMIT 3`,
  );
  const assignmentID = dice.pick(planned)?.assignmentID;
  const records = assignmentID ? await readAssignment({ assignmentID }) : null;
  if (!records) return null;
  const { lineItem } = records;
  // Approved hours are closed to editing and don't appear in the editor. The prepared timers are
  // new to the caller, who may find one of them again by identity.
  const open = records.timers.filter(({ status }) => status !== APPROVED);
  return { lineItem, timers: await Promise.all(open.map((timer) => prepareTimer(timer, lineItem))) };
}

/**
 * Turns the three outcomes of timersToSave into two: a list to save, or an error. Nothing at all
 * means that something is missing, and a refusal is thrown as it is, so callers needn't check the
 * result.
 */
async function finishCrew(timers: readonly EditedTimer[], lineItem: LineItem): Promise<EditedTimer[]> {
  const saved = await timersToSave(timers, lineItem);
  if (!saved) throw new Error('Something is missing');
  if ('refusal' in saved) throw saved.refusal;
  return saved;
}

/** People have to submit again what they change of their own. Nobody else takes it back. */
function enterChange({ enter }: Hand, { timerID, employeeID }: EditedTimer): void {
  if (isSameID(employeeID, store.getState().currentUser.employeeID))
    enter('Timers', timerID!, { status: UNSUBMITTED });
}

/**
 * Takes finished timers, before they are saved. A live timer is told with its hours and as not
 * deleted, which also covers one that somebody else has removed meanwhile. For the others just the
 * deletion matters, not their hours.
 */
function enterCrew(hand: Hand, timers: readonly EditedTimer[]): void {
  const { enter } = hand;
  for (const timer of timers)
    if (isLive(timer)) {
      enter('Timers', timer.timerID!, { start: timer.start, end: timer.end });
      enter('Timers', timer.timerID!, { deleted: false });
      // Unchanged hours keep their status, so saving a crew doesn't by itself make the person
      // submit again.
      if (tables.Timers.isChanged(timer)) enterChange(hand, timer);
    } else enter('Timers', timer.timerID!, { deleted: true });
}

/** What somebody has picked, or taken away, mustn't give way to a job that comes along with a line item. */
async function enterJobs({ enter }: Hand, timers: readonly EditedTimer[]): Promise<void> {
  // Has to run after the save, since it reads which job links are stored then. Deleted links are
  // read on purpose: a job that was taken away is told as deleted.
  const links = await tables.TimerAssociations.db.getData2<TimerAssociationRow>(
    'TimerAssociations',
    sql`SELECT * FROM TimerAssociations WHERE entityTypeID = ${EntityTypeID.JOBS}
      AND timerID IN (${inList(timers.map(({ timerID }) => timerID))})`,
  );
  for (const { timerAssociationID, entityID, deleted } of links)
    enter('TimerAssociations', timerAssociationID!, { entityID, deleted });
}

export const jobs: Deeds = {
  'makes a job longer': (hand) =>
    editJob(hand, ({ dates }) => ({
      dates: { ...dates, end: dates.end.add(1 + hand.ownDice.below(3), 'day') },
    })),

  'describes a job': (hand) => editJob(hand, () => ({ description: `Repair ${hand.ownDice.below(100)}` })),

  "picks the job's contacts": (hand) =>
    editJob(hand, async ({ client, contacts }) => {
      // Goes back and forth: a job with contacts loses them all, and a job without any gets all
      // those of its client.
      if (contacts.length > 0) return { contacts: [] };
      const all = await tables.Contacts.db.getData2<{ contactID: string; clientIDs: string; name: string }>(
        'Contacts',
        sql`SELECT * FROM Contacts`,
      );
      // A contact can belong to several clients, so its list of IDs is searched instead of
      // compared.
      const own = all.filter(({ clientIDs }) => holdsID(clientIDs, client?.id));
      return { contacts: own.map(({ contactID: id, name }) => ({ id, name })) };
    }),

  'moves a planned line': async (hand) => {
    const opened = await openPlannedLine(hand);
    if (!opened) return undefined;
    const { job, item } = opened;
    // Zero isn't among the choices, so the line does move.
    const by = hand.ownDice.pick([-2, -1, 1, 2])!;
    const moved = (time: string | null) => serverTime(dayjs(time).add(by, 'day').toDate());
    // Both ends move by the same number of days, which keeps the length: with -2, the 10th to the
    // 12th becomes the 8th to the 10th.
    const dates = { startDate: moved(item.startDate), endDate: moved(item.endDate) };
    hand.say(`${job.displayID} by ${by} days`);
    return async () => {
      hand.enter('AssignmentCollections', item.assignmentCollectionID!, dates);
      // The plan holds this one line, marked as edited, and the job is passed as both old and new,
      // so that the line is the one change in the save.
      const lineItems = [{ ...item, ...dates, edited: true }];
      const { refused } = await saveJob(job, job, { ...EMPTY_PLAN, lineItems });
      // saveJob reports refused lines in its result instead of throwing, so they are turned into
      // an error here.
      if (refused.length > 0) throw new Refusal('', refused.join());
    };
  },

  'deletes a planned line': async (hand) => {
    const opened = await openPlannedLine(hand);
    if (!opened) return undefined;
    const id = opened.item.assignmentCollectionID!;
    hand.say(`${opened.job.displayID}`);
    return () => {
      // Deleting a line shows in its cancelled field, so this is what is told.
      hand.enter('AssignmentCollections', id, { cancelled: true });
      return tables.AssignmentCollections.deleteAssignmentCollection(id);
    };
  },

  'types a quantity': async (hand) => {
    const job = await pickJob(hand);
    // One of the first three by ID, so that several people type into the same few quantities.
    const assignmentID = job && hand.dice.pick((await unbilledOf(job)).slice(0, 3));
    const records = assignmentID ? await readAssignment({ assignmentID }) : null;
    if (!records) return undefined;
    // At least 1, so a quantity is never typed as zero.
    const quantity = 1 + hand.ownDice.below(20);
    const { lineItem, billAsType, billingUnitsOfMeasure } = records;
    hand.say(`${quantity} ${billingUnitsOfMeasure?.name} of ${billAsType?.name}`);
    return async () => {
      // Type and unit are told along with the number, as they were when the line item was opened,
      // because a number means little without them.
      enterQuantity(hand, lineItem, quantity);
      return tables.Assignments.setQuantity(assignmentID!, quantity, lineItem);
    };
  },

  'plans the hours of a crew': async (hand) => {
    const job = await pickJob(hand);
    // Takes the first assignment without rolling, so that everybody plans the same crew.
    const assignmentID = job && (await unbilledOf(job))[0];
    const records = assignmentID ? await readAssignment({ assignmentID }) : null;
    if (!records) return undefined;
    const finish = await planCrew(hand, records.timers, records.lineItem);
    return async () => {
      const timers = await finish();
      enterCrew(hand, timers);
      await tables.Timers.saveTimerEmployeeAssociationViews(timers);
      // Follows the save, and leaves out timers that are not live, whose links no longer matter.
      await enterJobs(hand, timers.filter(isLive));
    };
  },

  'puts somebody on a line item, and thinks better of it': async (hand) => {
    const job = await pickJob(hand);
    const assignmentID = job && (await unbilledOf(job))[0];
    const records = assignmentID ? await readAssignment({ assignmentID }) : null;
    const person = hand.dice.pick(await readColleagues());
    if (!records || !person) return undefined;
    const { lineItem, timers } = records;
    // Who stands there already has hours that are somebody's.
    if (timers.some(({ employeeID }) => isSameID(employeeID, person.employeeID))) return undefined;
    hand.say(`${person.firstName}`);
    // Finished at once rather than at saving, because the timer's ID is needed for the check that
    // comes first in the returned function.
    const [timer] = await finishCrew(await timersForPeople(lineItem, [person]), lineItem);
    return async () => {
      // Hours that have come since would show, as somebody else's.
      if (await tables.Timers.getEntity(timer!.timerID)) return;
      // Saved and deleted in one go, with nothing told through enter: in the end it should look as
      // if nobody had been added.
      await tables.Timers.saveTimerEmployeeAssociationViews([timer!]);
      await tables.Timers.deleteTimer(timer!);
    };
  },

  'enters the hours of a colleague': async (hand) => {
    const job = await pickJob(hand);
    const assignmentID = job && (await unbilledOf(job))[0];
    const records = assignmentID ? await readAssignment({ assignmentID }) : null;
    const colleague = hand.dice.pick(await readColleagues());
    if (!records || !colleague) return undefined;
    // Prepared without hours of its own choosing. The times are laid over it just before it is
    // finished.
    const [added] = await timersForPeople(records.lineItem, [colleague]);
    const start = dayjs()
      .startOf('day')
      .hour(6 + hand.ownDice.below(12));
    // Longer than in planCrew, but still on the same day: with 11 and 3 from the dice it runs from
    // 17:00 to 21:00.
    const end = start.add(1 + hand.ownDice.below(4), 'hour');
    const times = { start: serverTime(start.toDate()), end: serverTime(end.toDate()) };
    hand.say(`${shownTimes(times)} for ${colleague.firstName}`);
    return async () => {
      const [timer] = await finishCrew([{ ...added!, ...times }], records.lineItem);
      // Told with make, not enter, since this timer is a new record and not a change to a stored
      // one.
      hand.make('Timers', timer!.timerID!, times);
      await tables.Timers.saveTimerEmployeeAssociationViews([timer!]);
    };
  },

  'corrects one entry of a crew': async (hand) => {
    const opened = await openCrew(hand);
    const corrected = hand.dice.pick(opened?.timers ?? []);
    if (!opened || !corrected) return undefined;
    // The start stays and just the end is new. From 08:00, with 2 from the dice, the entry ends at
    // 08:00 + 3 hours, at 11:00.
    const { start } = tables.Timers.spanOf(corrected);
    const times = {
      start: start!,
      end: serverTime(
        dayjs(start)
          .add(1 + hand.ownDice.below(8), 'hour')
          .toDate(),
      ),
    };
    hand.say(`${shownTimes(times)} for ${corrected.employeeName}`);
    return async () => {
      // The whole crew is finished and saved, as the editor does it, but just the corrected entry
      // differs. It is found by identity, which works because opened.timers still holds the very
      // object that was picked.
      const timers = await finishCrew(
        opened.timers.map((timer) => (timer === corrected ? { ...timer, ...times } : timer)),
        opened.lineItem,
      );
      // Just the planned hours are no correction.
      enterCrew(
        hand,
        timers.filter((timer) => timer.timerID === corrected.timerID && tables.Timers.isChanged(timer)),
      );
      return tables.Timers.saveTimerEmployeeAssociationViews(timers);
    };
  },

  'gives an hour of a crew another job, or none': async (hand) => {
    const opened = await openCrew(hand);
    // The empty object stands in when no crew was opened, so timerID is undefined and the deed
    // ends below.
    const { timerID } = hand.dice.pick(opened?.timers ?? []) ?? {};
    const jobs = await tables.Jobs.db.getData2<JobRow>(
      'Jobs',
      sql`SELECT * FROM Jobs WHERE IFNULL(cancelled, 0) = 0 ORDER BY displayID DESC LIMIT 4`,
    );
    if (!timerID) return undefined;
    const job = hand.ownDice.oneIn(3) ? undefined : hand.ownDice.pick(jobs);
    const { employeeID, userID } = store.getState().currentUser;
    const entry = await getTimerData({ timerID }, { employeeID, userID });
    // The line item has to go together with the old job, or it would bring its own job back. An
    // empty list means that nothing is selected.
    const chosen = withSelections(entry, {
      ...entry.associationTypes,
      [JOBS]: job ? [job] : [],
      [ASSIGNMENTS]: [],
    });
    hand.say(`${job?.displayID ?? 'none'} instead of ${entry.associationTypes[JOBS]?.[0]?.displayID}`);
    return async () => {
      // Tells a status just if the entry is the person's own. A colleague's entry keeps its
      // status.
      enterChange(hand, chosen.timerObject);
      await saveTimerEntries(chosen, [], { userID: userID!, autosave: true });
      // Reads the links after saving, so that "none" is told as a deleted link and not left out.
      await enterJobs(hand, [chosen.timerObject]);
    };
  },

  'signs a ticket': async (hand) => {
    // Two out of three times no job is picked, and the deed ends here.
    const job = hand.dice.oneIn(3) ? await pickJob(hand) : undefined;
    const picked = job ? (await unbilledOf(job)).slice(0, 2) : [];
    if (!job || picked.length === 0) return undefined;
    // Fills the shared draft, which currentDraft reads in the next line. A draft from an earlier
    // ticket is replaced.
    fillDraft(job, await readPicks(job.jobID!, picked));
    const [first] = currentDraft().laborAndEquipAssignment;
    if (first && hand.dice.oneIn(2)) {
      const finish = await planCrew(hand, first.timers ?? [], first.lineItem);
      // The finished hours go back into the draft, so the copy below must be made after this.
      takeAllTimers(first.lineItem, await finish());
    }
    const signed = { isReviewAndSign: true, signatureName: 'Lou', signatureImage: 'iVBORw0KGgo=' };
    // A deep copy, because the shared draft may be filled for another ticket before this one is
    // saved.
    const draft = { ...deepCopy(currentDraft()), ...signed };
    hand.say(`for ${picked.length} line items of ${job.displayID}`);
    return async () => {
      for (const { timers } of draft.laborAndEquipAssignment) enterCrew(hand, timers ?? []);
      // Where parts are missing, the wizard has them checked out first.
      const saved = await saveServiceTicket(draft, true)
        .catch(whatIsMissing)
        .catch((failure: Error) => {
          // What whatIsMissing doesn't turn into a result arrives here. An outdated ticket becomes
          // a refusal, and other failures go on unchanged.
          throw failure instanceof OutdatedTicketError
            ? Refusal.of('scenes.lineitems.ticketoutdated')
            : failure;
        });
      // A string means that the ticket was saved. Anything else is what is missing, and this deed
      // gives up instead of checking it out.
      if (typeof saved !== 'string') throw new Refusal('', 'Parts are missing');
      for (const { timers = [] } of draft.laborAndEquipAssignment)
        await enterJobs(hand, timers.filter(isLive));
      // Quantities of labor and parts are told after the save has succeeded, so that a refused
      // ticket claims none.
      const items = [
        ...draft.laborAndEquipAssignment.map(({ lineItem }) => lineItem),
        ...draft.partsAssignment,
      ];
      for (const { base, quantity } of items) enterQuantity(hand, base!, toNumber(quantity));
    };
  },
};
