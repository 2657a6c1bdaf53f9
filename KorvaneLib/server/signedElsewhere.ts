import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { isRecord } from '@/platform/isRecord';
import { inQueue } from '@/platform/serialQueue';
import { askOwner } from './askOwner';
import { fetchTables } from './downloads';

const KEY = AsyncStorageKeys.SIGNED_LINE_ITEMS;

const rowsIn = (list: unknown) => (Array.isArray(list) ? list.filter(isRecord) : []);

/** By the ids of line items, those of the own tickets that bill them. */
const readSigned = async () =>
  JSON.parse((await StorageManager.getUserItem(KEY)) ?? '{}') as Record<string, unknown>;

const changeSigned = (change: (signed: Record<string, unknown>) => void): Promise<void> =>
  inQueue(KEY, async () => {
    const signed = await readSigned();
    change(signed);
    await StorageManager.setUserItem(KEY, JSON.stringify(signed));
  });

/** The server has taken a record with this body. Of a ticket, it leaves out what another customer has signed for before. */
export async function noteSigned(body: unknown): Promise<void> {
  const { serviceTickets, assignments } = isRecord(body) ? body : {};
  const [ticket] = rowsIn(serviceTickets);
  if (!ticket) return;
  await changeSigned((signed) => {
    for (const { assignmentID } of rowsIn(assignments)) signed[String(assignmentID)] = ticket.serviceTicketID;
  });
  await tellSignedElsewhere();
}

/**
 * Whoever had something signed again reads so, and the parts that were booked for both tickets are out again. The line may
 * break before the rows have come, or the app end: so it is tried until the person has read of it.
 */
export const tellSignedElsewhere = (): Promise<void> =>
  inQueue('tellSignedElsewhere', async () => {
    const signed = Object.entries(await readSigned());
    const { Assignments, AssociatedProducts } = tables;
    if (signed.length === 0 || !(await fetchTables([Assignments, AssociatedProducts]))) return;
    const lineItems = await Promise.all(signed.map(([id]) => Assignments.getEntity(id)));
    const elsewhere = lineItems.filter(
      (row, index): row is AssignmentRow =>
        Boolean(row?.serviceTicketID) && !isSameID(row!.serviceTicketID, signed[index]![1]),
    );
    if (elsewhere.length > 0) {
      await AssociatedProducts.takeBackBilled(elsewhere);
      const items = (await Promise.all(elsewhere.map((row) => Assignments.describe(row)))).join('\n');
      const hasRead = await askOwner(
        translator('utils.alerts.title.donemeanwhile'),
        translator('utils.alerts.messages.signedmeanwhile', { items }),
        [{ text: translator('global.ok') }],
      );
      if (!hasRead) return;
    }
    await changeSigned((left) => {
      for (const [id] of signed) delete left[id];
    });
  });
