/*
 * Plays out work with parts: taking them for jobs and tasks, bringing them back, adding them to a
 * job, and signing tickets that need them. A deed finds its job or task in a fixed order, prepares
 * the entries, and returns the function that saves, or undefined if nothing suits. Checkouts pass
 * through fillIn, which settles amounts and places, and then submit. Amounts taken or brought back
 * are told with add, as differences that several people can sum up, while places and quantities
 * are told with enter, as values. Both happen before the matching write.
 */
import dayjs from 'dayjs';

import { Refusal } from '@/app/constants/refusal';
import { newEntry } from '@/app/inventory/checking/checkOutEntries';
import { saveCheckIn } from '@/app/inventory/checking/saveCheckIn';
import { canCheckOut } from '@/app/lineitems/lists/listRules';
import { readParts } from '@/app/lineitems/lists/readParts';
import { addToJob } from '@/app/lineitems/saveLineItems';
import { currentDraft, fillDraft } from '@/app/lineitems/ticket/draft';
import { OutdatedTicketError } from '@/app/lineitems/ticket/followStored';
import { saveServiceTicket, whatIsMissing } from '@/app/lineitems/ticket/saveServiceTicket';
import { readPicks } from '@/app/lineitems/useTicketPicks';
import { openJobCheckout, serve, serveJob } from '@/app/parts/checkout/jobCheckout';
import { openTaskCheckout } from '@/app/parts/checkout/taskCheckout';
import { addPartActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { completeSelectedTasks } from '@/app/tasks/completion/completeSelectedTasks';
import { partOf } from '@/app/widgets/lineitems/records';
import {
  type CheckoutEntry,
  type CheckoutRow,
  validateCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { checkoutInventory } from '@/app/widgets/parts/checkout/checkoutInventory';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import {
  type BillablePart,
  getPartsForServiceTicket,
} from '@/KorvaneLib/Database/tables/billing/getPartsForServiceTicket';
import { sql } from '@/platform/database/sql';
import type { Dice } from '@/week/Dice';
import type { Deeds, Hand } from './Deed';

/**
 * Names no assets or assignees to narrow the list, and keeps completed items in it.
 */
const ALL = { assets: [], assignees: [], hideCompleted: false };

/** All meet at one job, and at its one part. */
async function readJob() {
  // The lowest ID among jobs with an assignment outside the production schedule, so each call
  // finds the same job as long as the data stays.
  const [found] = await DatabaseBase.getData2<{ jobID: string }>(
    'Jobs',
    sql`SELECT jobID FROM Jobs J WHERE jobID IN (SELECT jobID FROM Assignments WHERE includeInProductionSchedule = 0)
      ORDER BY jobID LIMIT 1`,
  );
  const job = await tables.Jobs.getEntity(found?.jobID);
  return job && { job, jobID: job.jobID!, items: await readParts(job.jobID!, ALL) };
}

/**
 * What readJob gives once a job was found, so that newParts needn't check again.
 */
type FoundJob = NonNullable<Awaited<ReturnType<typeof readJob>>>;

/** Picks the job's part once more. `isTaken` names its place, and takes it there. */
async function newParts(hand: Hand, { jobID, items }: FoundJob, isTaken = false) {
  // Without any items this looks at an empty object, finds no matching rate, and gives undefined.
  const part = partOf(items[0] ?? {});
  const rates = await DatabaseBase.getData2<BillablePart>('BillAsTypeRates', getPartsForServiceTicket());
  const rate = rates.find(({ productID }) => productID === part.productID);
  if (!rate) return undefined;
  const requested = 1 + hand.ownDice.below(4);
  // Spreading false adds no fields, so without `isTaken` the record is just requested. With it,
  // all that is requested counts as taken: 3 requested, 3 taken, from one place.
  const record = {
    ...(await tables.AssociatedProducts.getNewRecord()),
    associationID: jobID,
    productID: rate.productID,
    requested,
    ...(isTaken && { taken: requested, stockroomPartID: await pickPlace(hand.ownDice, rate.productID) }),
  };
  hand.say(`${requested}`);
  const picked = [{ ...rate, associatedProducts: [record] }];
  return tables.Assignments.createNewPartAssignments(picked, jobID, store.getState().currentUser.userID!);
}

async function pickPlace(dice: Dice, productID: string | null): Promise<string | null> {
  // The order is fixed so that the same roll finds the same place. A part that lies in no
  // stockroom gives null.
  const places = await DatabaseBase.getData2<{ stockroomPartID: string }>(
    'StockroomPart',
    sql`SELECT stockroomPartID FROM StockroomPart WHERE partID = ${productID} ORDER BY stockroomPartID`,
  );
  return dice.pick(places)?.stockroomPartID ?? null;
}

/** The person takes what is still missing, now and then one more, and names the places that nobody has named, or others. */
async function fillIn(dice: Dice, entry: CheckoutEntry): Promise<CheckoutEntry> {
  const rows = entry.associatedProducts;
  // With 5 wanted and rows of 1 and 2, 2 are missing. If the dice add 1 more, the last row goes
  // from 2 to 5, and 6 are taken in all.
  const missing = (entry.quantity ?? 0) - rows.reduce((sum, row) => sum + (row.taken ?? 0), 0);
  // If more was taken than wanted, the difference is negative. It counts as zero, so that filling
  // in doesn't put anything back.
  const added = Math.max(missing, 0) + dice.below(2);
  // Just the last row gets the added amount, or it would be taken once per row. A named place is
  // kept three times out of four, otherwise one is picked anew.
  const filled = rows.map(async (row, at): Promise<CheckoutRow> => ({
    ...row,
    taken: (row.taken ?? 0) + (at === rows.length - 1 ? added : 0),
    stockroomPartID: (!dice.oneIn(4) && row.stockroomPartID) || (await pickPlace(dice, row.productID)),
  }));
  return { ...entry, associatedProducts: await Promise.all(filled) };
}

const fillAllIn = (dice: Dice, entries: readonly CheckoutEntry[]) =>
  Promise.all(entries.map((entry) => fillIn(dice, entry)));

/** Presses "Submit", once or twice. */
async function submit({ add, enter, ownDice }: Hand, entries: readonly CheckoutEntry[]): Promise<void> {
  // Tells the difference from what was stored when the row was opened: with 2 before and 5 now, it
  // adds 3. Telling 5 would count the first 2 again.
  for (const row of entries.flatMap((entry) => entry.associatedProducts)) {
    const { associatedProductID, taken, stockroomPartID, newObject, base } = row;
    add('AssociatedProducts', associatedProductID, { taken: (taken ?? 0) - base.taken });
    // A place is told just for a row that existed before and whose place has changed.
    if (!newObject && stockroomPartID !== base.stockroomPartID)
      enter('AssociatedProducts', associatedProductID, { stockroomPartID });
  }
  await checkoutInventory(entries);
  // The amounts were added once, above, and the same entries are passed again. The sums hold just
  // as long as the second press counts nothing twice.
  if (ownDice.oneIn(3)) await checkoutInventory(entries);
}

/** What was taken for a task or a job comes back, or some of it. */
async function bringBack(hand: Hand, associationID: string | undefined) {
  if (!associationID) return undefined;
  const rows = await tables.AssociatedProducts.getAssociatedProductViews(associationID);
  const row = hand.dice.pick(rows.slice(0, 2));
  if (!row) return undefined;
  // saveCheckIn gets the new total and add gets the step: with 2 back already, 3 is saved and 1 is
  // told.
  const checkedIn = (row.checkedIn ?? 0) + 1;
  return () => {
    hand.add('AssociatedProducts', row.associatedProductID!, { checkedIn: 1 });
    return saveCheckIn(rows, { [row.associatedProductID!]: { checkedIn } });
  };
}

/** All meet at the first tasks that need parts, too. */
async function pickTask(dice: Dice, since = serverTime()) {
  // An open task has no completedOn, so IFNULL gives it `since` itself and it passes. With the
  // default of now, tasks completed earlier drop out. With the start of today, those completed
  // today still count.
  const rows = await DatabaseBase.getData2<{ taskID: string }>(
    'Tasks',
    sql`SELECT taskID FROM Tasks WHERE deleted = 0 AND IFNULL(completedOn, ${since}) >= ${since}
      AND taskID IN (SELECT taskID FROM ProductUsage WHERE deleted = 0) ORDER BY taskID LIMIT 3`,
  );
  return dice.pick(rows)?.taskID;
}

/** Whoever signs what is another by now is told so. */
function asTold(failure: unknown): never {
  // Doesn't return: an outdated ticket becomes a refusal with the same message, and any other
  // failure is thrown unchanged.
  throw failure instanceof OutdatedTicketError ? new Refusal('', failure.message) : failure;
}

export const parts: Deeds = {
  'takes parts for a job': async (hand) => {
    const found = await readJob();
    const part = found && partOf(found.items[0] ?? {});
    // Ends here if there is no job, no item, or an item without a product.
    if (!part?.productID) return undefined;
    const entry = await newEntry({ job: found!.job }, { productID: part.productID });
    const taken = 1 + hand.ownDice.below(4);
    // The amount and the place are laid over the first row, and the entry is submitted with that
    // row alone.
    const [row] = entry.associatedProducts;
    const stockroomPartID = await pickPlace(hand.ownDice, part.productID);
    hand.say(`${taken} of ${part.name}`);
    return () => submit(hand, [{ ...entry, associatedProducts: [{ ...row!, taken, stockroomPartID }] }]);
  },

  'checks out the parts of a line item': async (hand) => {
    const found = await readJob();
    const picked = hand.dice.pick(found?.items.filter(canCheckOut) ?? []);
    if (!picked) return undefined;
    const opened = await openJobCheckout([picked], await serveJob(picked.jobID!));
    // One time in three the person submits the checkout as it opened, without filling in anything.
    const entries = hand.ownDice.oneIn(3) ? opened : await fillAllIn(hand.ownDice, opened);
    return async () => {
      // A checkout that isn't valid is dropped before submit, so nothing is told that won't be
      // stored.
      if (validateCheckout(entries)) await submit(hand, entries);
    };
  },

  'brings back parts of a job': async (hand) => bringBack(hand, (await readJob())?.jobID),

  'adds a part to a job': async (hand) => {
    const found = await readJob();
    const items = found && (await newParts(hand, found));
    if (!items) return undefined;
    return () => {
      // newParts works from a single rate, so the first item is the one to tell.
      hand.enter('Assignments', items[0]!.assignmentID!, { quantity: items[0]!.quantity });
      return addToJob(found.job, items);
    };
  },

  'signs a ticket for parts': async (hand) => {
    const { dice, ownDice } = hand;
    const found = await readJob();
    const open = found?.items.filter(({ serviceTicketID }) => !serviceTicketID) ?? [];
    // Each open part is picked or left by its own roll. If all are left, there is no ticket.
    const picked = open.filter(() => dice.oneIn(2));
    if (picked.length === 0) return undefined;
    fillDraft(
      found!.job,
      await readPicks(
        found!.jobID,
        picked.map(({ assignmentID }) => assignmentID!),
      ),
    );
    // Has to follow fillDraft, which would otherwise replace the draft with the added part in it.
    // Without a matching rate, the empty list adds nothing.
    if (dice.oneIn(2)) store.dispatch(addPartActionCreator((await newParts(hand, found!, true)) ?? []));
    const signed = { isReviewAndSign: true, signatureName: 'Lou', signatureImage: 'c2lnbmVk' };
    const draft = { ...currentDraft(), ...signed };
    hand.say(draft.partsAssignment.map(({ quantity }) => quantity).join(' and '));
    return async () => {
      const save = async () => {
        // Runs again with each attempt, so what the customer signed for is told afresh after every
        // checkout in between.
        for (const { assignmentID, quantity } of draft.partsAssignment) {
          hand.enter('Assignments', assignmentID!, { quantity });
          // A ticket brings its line items as the customer has signed for them.
          hand.enter('Assignments', assignmentID!, { cancelled: false });
        }
        return saveServiceTicket(draft, true).catch(whatIsMissing).catch(asTold);
      };
      // A string means that the ticket was saved. Anything else lists the parts that are missing:
      // they are opened, filled in and submitted, and then saving is tried again with the same
      // draft.
      for (let missing = await save(); typeof missing !== 'string'; missing = await save()) {
        const entries = await openJobCheckout(missing, await serve(missing));
        await submit(hand, await fillAllIn(ownDice, entries));
      }
    };
  },

  'takes parts for a task': async (hand) => {
    // One may have completed it first.
    const taskID = await pickTask(hand.dice, serverTime(dayjs().startOf('day').toDate()));
    if (!taskID) return undefined;
    const opened = await openTaskCheckout(await tables.Tasks.getTaskProductList([taskID]));
    const entries = await fillAllIn(hand.ownDice, opened);
    return async () => {
      // As for a job, a checkout that isn't valid leaves no trace.
      if (validateCheckout(entries)) await submit(hand, entries);
    };
  },

  'takes parts in the stockroom, for a task that may need none': async (hand) => {
    const taskID = await pickTask(hand.dice, serverTime(dayjs().startOf('day').toDate()));
    // Just the first product of the task is taken. Without a task or a product the deed ends.
    const [part] = taskID ? await tables.Tasks.getTaskProductList([taskID]) : [];
    if (!part) return undefined;
    const entry = await newEntry({ task: { taskID } } as never, part);
    const taken = 1 + hand.ownDice.below(4);
    const [row] = entry.associatedProducts;
    // The place is picked before anything is submitted, so the row names it, or null if the part
    // lies nowhere.
    const stockroomPartID = await pickPlace(hand.ownDice, part.productID);
    hand.say(`${taken} of ${part.name}`);
    return () => submit(hand, [{ ...entry, associatedProducts: [{ ...row!, taken, stockroomPartID }] }]);
  },

  'brings back parts of a task': async (hand) => bringBack(hand, await pickTask(hand.dice)),

  'completes a task that needs parts': async ({ dice }) => {
    // Uses now as the limit, so that a task completed earlier isn't completed again, unlike the
    // deeds that take parts and accept all of today.
    const taskID = await pickTask(dice);
    const task = taskID && (await tables.Tasks.getEntity(taskID));
    if (!task) return undefined;
    // Fills the remaining fields of the draft with nothing: no durations, assets or required
    // forms.
    const nothing = { durations: {}, assets: [], requiredForms: [], signature: '' };
    const tasks = [task as never];
    // The time of completion is when the deed is opened, not when its function runs, so a later
    // save keeps the earlier time.
    const draft = { settings: {}, tasks, completedAt: dayjs(), ...nothing };
    const { employeeID } = store.getState().currentUser;
    return () => completeSelectedTasks(draft, { selectedTaskList: tasks }, employeeID);
  },
};
