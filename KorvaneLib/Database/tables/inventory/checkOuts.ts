import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { raw } from '@/platform/database/sql';
import type { AssociatedProductRow } from './AssociatedProductsTable';

/** Quantities have a few decimals; what their sums are off by in the last binary digits mustn't count. */
const DECIMALS = 6;

export const roundQuantity = (quantity: number): number => Number(quantity.toFixed(DECIMALS));

const holding = (row: string) =>
  `(${row}deleted = 0 AND ROUND(${row}consumed + ${row}billed + ${row}checkedIn, ${DECIMALS}) < ROUND(${row}taken, ${DECIMALS}))`;

/** As a term of an index: few of all check-outs still hold parts. */
export const HOLDS_PARTS = holding('');

/** Check-out row AP isn't deleted, and more was taken with it than was used or brought back. */
export const holdsParts = raw(`${holding('AP.')} = 1`);

/** What check-out row AP took and nobody has brought back. */
export const KEPT = raw('IFNULL(AP.taken, 0) - IFNULL(AP.checkedIn, 0)');

export const keptOf = ({ taken, checkedIn }: Pick<AssociatedProductRow, 'taken' | 'checkedIn'>): number =>
  roundQuantity((taken ?? 0) - (checkedIn ?? 0));

/** What was used, or brought back. */
export const settledOf = ({
  checkedIn,
  consumed,
  billed,
}: Pick<AssociatedProductRow, 'checkedIn' | 'consumed' | 'billed'>): number =>
  roundQuantity((checkedIn ?? 0) + (consumed ?? 0) + (billed ?? 0));

/** What was asked for in all; screens hold quantities as they were typed, or none. */
export const sumRequested = (checkOuts: readonly Entity<AssociatedProductRow>[] | null | undefined): number =>
  roundQuantity((checkOuts ?? []).reduce((sum, { requested }) => sum + (toNumber(requested) ?? 0), 0));

/**
 * Spreads a used quantity over check-out rows in their order, each up to what it still holds. `used` tells what the
 * rows give already and takes what they give now. The result is what no row could give.
 */
export function spreadOverCheckOuts(
  quantity: number,
  rows: readonly AssociatedProductRow[],
  used: Map<AssociatedProductRow, number>,
): number {
  let left = quantity;
  for (const row of rows) {
    const given = used.get(row) ?? 0;
    const held = (row.taken ?? 0) - settledOf(row) - given;
    const amount = roundQuantity(Math.min(held, left));
    if (amount <= 0) continue;
    used.set(row, roundQuantity(given + amount));
    left = roundQuantity(left - amount);
  }
  return left;
}
