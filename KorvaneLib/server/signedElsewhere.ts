import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { isRecord } from '@/platform/isRecord';
import { askOwner } from './askOwner';
import { fetchTables } from './downloads';

const rowsIn = (list: unknown) => (Array.isArray(list) ? list.filter(isRecord) : []);

/**
 * The server has taken a record with this body. Of a ticket, it leaves out what another customer has signed for before:
 * whoever had it signed again reads so, and the parts that were booked for both tickets are out again.
 */
export async function tellSignedElsewhere(body: unknown): Promise<void> {
  const { serviceTickets, assignments } = isRecord(body) ? body : {};
  const [ticket] = rowsIn(serviceTickets);
  const ids = rowsIn(assignments).map(({ assignmentID }) => assignmentID);
  if (!ticket || ids.length === 0) return;
  const { Assignments, AssociatedProducts } = tables;
  await fetchTables([Assignments, AssociatedProducts]);
  const lineItems = await Promise.all(ids.map((id) => Assignments.getEntity(id)));
  const elsewhere = lineItems.filter(
    (row) => row?.serviceTicketID && !isSameID(row.serviceTicketID, ticket.serviceTicketID),
  );
  if (elsewhere.length === 0) return;
  await AssociatedProducts.takeBackBilled(elsewhere.map((row) => row!.assignmentCollectionID));
  const items = (await Promise.all(elsewhere.map((row) => Assignments.describe(row!)))).join('\n');
  await askOwner(
    translator('utils.alerts.title.donemeanwhile'),
    translator('utils.alerts.messages.signedmeanwhile', { items }),
    [{ text: translator('global.ok') }],
  );
}
