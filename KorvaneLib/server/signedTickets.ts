import dayjs from 'dayjs';

import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { store } from '@/app/store/store';
import { type TextKey, translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerAssociationView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';
import { delayUntilHope } from '@/platform/delayInFront';
import { isRecord } from '@/platform/isRecord';
import { inQueue } from '@/platform/serialQueue';
import { askOwner } from './askOwner';
import { fetchTables } from './downloads';

const KEY = AsyncStorageKeys.SIGNED_TICKETS;

/** Milliseconds. Timers know no more than some weeks. */
const A_DAY = 24 * 60 * 60 * 1000;

interface SignedHours {
  timerID: string;
  start: string;
  end: string;
}

/** A ticket of which something is still to be done after the customer has signed it. */
interface SignedTicket {
  signedOn: string;
  /** Hours that go to the office with it. */
  hours: SignedHours[];
  /** What it bills, once the server has taken it. */
  lineItems?: string[];
}

const reportUnlessLeft = (failure: unknown): void => {
  if (Database.isReady()) reportDatabaseError(messageOf(failure, 'ServiceTickets'));
};

const rowsIn = (list: unknown) => (Array.isArray(list) ? list.filter(isRecord) : []);

/** By the ids of the own tickets. */
const readSigned = async () =>
  JSON.parse((await StorageManager.getUserItem(KEY)) ?? '{}') as Record<string, SignedTicket>;

const changeSigned = (change: (signed: Record<string, SignedTicket>) => void): Promise<void> =>
  inQueue(KEY, async () => {
    const signed = await readSigned();
    change(signed);
    await StorageManager.setUserItem(KEY, JSON.stringify(signed));
  });

/** Before a ticket is saved: where the company wants it, the hours that the customer signs for are handed in after it. */
export async function noteHours(ticketID: string, timers: readonly EditedTimer[]): Promise<void> {
  if (!store.getState().globalSettings.autoSubmitTimerOnServiceTicket?.value) return;
  const hours = timers.flatMap((timer) => {
    const { start, end } = tables.Timers.spanOf(timer);
    return start && end ? [{ timerID: timer.timerID!, start, end }] : [];
  });
  await changeSigned((signed) => {
    signed[ticketID] = { signedOn: new Date().toISOString(), hours };
  });
}

/** The ticket couldn't be saved. */
export const forgetHours = (ticketID: string): Promise<void> =>
  changeSigned((signed) => {
    delete signed[ticketID];
  });

/** The server has taken a record with this body. Of a ticket, it leaves out what another customer has signed for before. */
export async function noteSigned(body: unknown): Promise<void> {
  const { serviceTickets, assignments } = isRecord(body) ? body : {};
  const [ticket] = rowsIn(serviceTickets);
  if (!ticket) return;
  const lineItems = rowsIn(assignments).map(({ assignmentID }) => String(assignmentID));
  await changeSigned((signed) => {
    const id = String(ticket.serviceTicketID);
    signed[id] = { ...(signed[id] ?? { signedOn: new Date().toISOString(), hours: [] }), lineItems };
  }).catch(reportUnlessLeft);
  await settleSigned();
}

type Signed = readonly [ticketID: string, SignedTicket];

const tell = async (title: TextKey, message: string): Promise<boolean> =>
  (await askOwner(translator(title), message, [{ text: translator('global.ok') }])) !== null;

/** Whoever had something signed again reads so, and the parts that were booked for both tickets are out again. */
async function tellSignedElsewhere(tickets: readonly Signed[]): Promise<boolean> {
  const { Assignments, AssociatedProducts } = tables;
  const elsewhere: AssignmentRow[] = [];
  for (const [ticketID, { lineItems = [] }] of tickets)
    for (const id of lineItems) {
      const row = await Assignments.getEntity(id);
      if (row?.serviceTicketID && !isSameID(row.serviceTicketID, ticketID)) elsewhere.push(row);
    }
  if (elsewhere.length === 0) return true;
  await AssociatedProducts.takeBackBilled(elsewhere);
  const items = (await Promise.all(elsewhere.map((row) => Assignments.describe(row)))).join('\n');
  const message = translator('utils.alerts.messages.signedmeanwhile', { items });
  return tell('utils.alerts.title.donemeanwhile', message);
}

/** Submits a ticket's hours as the customer has signed for them. Gives those that aren't over yet, and whose stay behind, and why. */
async function handIn([ticketID, { signedOn, hours }]: Signed): Promise<{
  later: SignedHours[];
  behind: string[];
}> {
  const { Timers } = tables;
  // Who signs shortly before the end of the day signs for all of it.
  const until = Math.max(Date.now(), dayjs(signedOn).add(1, 'hour').valueOf());
  const later: SignedHours[] = [];
  const due: TimerAssociationView[] = [];
  const behind: (TimerAssociationView & { reason: string | null })[] = [];
  const stored = await Timers.getTimerViewsByServiceTicketID(ticketID);
  for (const signed of hours) {
    const timer = stored.find(({ timerID }) => isSameID(timerID, signed.timerID));
    if (!timer || !Timers.isToSubmit(timer)) continue;
    const { start, end } = Timers.spanOf(timer);
    if (!dayjs(start).isSame(signed.start, 'second') || !dayjs(end).isSame(signed.end, 'second'))
      behind.push({ ...timer, reason: translator('scenes.lineitems.changedsince') });
    else if (dayjs(end).isAfter(until)) later.push(signed);
    else due.push(timer);
  }
  behind.push(...(await Timers.submitUnsubmittedTimers(due, until)).filter(({ reason }) => reason));
  const told = behind.map(async (timer) => `${await Timers.describe(timer)}: ${timer.reason}`);
  return { later, behind: await Promise.all(told) };
}

let cancelNext: (() => void) | undefined;

/** The line may break before the news have come, or the app end: so it is tried until all is done, and the person has read of it. */
export const settleSigned = (): Promise<void> =>
  inQueue('settleSigned', async () => {
    const tickets = Object.entries(await readSigned()).filter(([, { lineItems }]) => lineItems);
    const { Assignments, AssociatedProducts, TimeEntryTimerTags, TimerAssociations, Timers } = tables;
    const newsOf = [Assignments, AssociatedProducts, TimeEntryTimerTags, TimerAssociations, Timers];
    if (tickets.length === 0 || !(await fetchTables(newsOf))) return;
    if (!(await tellSignedElsewhere(tickets))) return;
    const handed = await Promise.all(tickets.map(handIn));
    const behind = handed.flatMap((ticket) => ticket.behind);
    if (behind.length > 0) {
      const message = translator('scenes.lineitems.hoursbehind', { hours: behind.join('\n') });
      if (!(await tell('scenes.time.weektotalbanner.modal.notsubmitted', message))) return;
    }
    await changeSigned((left) => {
      for (const [index, [id, ticket]] of tickets.entries()) {
        const { later } = handed[index]!;
        if (later.length > 0) left[id] = { ...ticket, hours: later, lineItems: [] };
        else delete left[id];
      }
    });
    const ends = handed.flatMap(({ later }) => later.map(({ end }) => dayjs(end).diff()));
    cancelNext?.();
    if (ends.length > 0) cancelNext = delayUntilHope(() => void settleSigned(), Math.min(...ends, A_DAY));
  }).catch(reportUnlessLeft);
