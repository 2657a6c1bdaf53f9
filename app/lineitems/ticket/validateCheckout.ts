import { toHundredths } from '@/app/kit/inputs/numbers';
import { serve } from '@/app/parts/checkout/jobCheckout';
import { type LineItem, partOf } from '@/app/widgets/lineitems/records';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TicketDraft } from './draft';

/** The parts to check out before the ticket is saved; null when all that it bills has left the stock. */
export async function validateCheckout(
  { partsAssignment }: TicketDraft,
  within = tables,
): Promise<LineItem[] | null> {
  const productIDs = partsAssignment.flatMap((item) => partOf(item).productID || []);
  const stocked = await within.StockroomPartTable.whichAreStocked(productIDs);
  const parts = partsAssignment.filter((item) => stocked.has(partOf(item).productID ?? ''));
  const served = [...(await serve(parts, within)).values()];
  return served.some(({ lacking }) => toHundredths(lacking) > 0) ? parts : null;
}
