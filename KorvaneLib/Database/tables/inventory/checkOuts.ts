import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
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

/** What check-out row AP took and nobody has brought back. Two people may have brought back the same parts. */
export const KEPT = raw('MAX(IFNULL(AP.taken, 0) - IFNULL(AP.checkedIn, 0), 0)');

/**
 * What the planned rows PU of one task and one part come to. Whoever takes what nobody has planned adds a row, so that two
 * who do so both count; people see the part once.
 */
export const TOTAL_PLANNED = raw(`ROUND(SUM(PU.totalVolumeUsed), ${DECIMALS})`);

type Counts = Pick<AssociatedProductRow, 'taken' | 'checkedIn' | 'consumed' | 'billed'>;

/** What a task or an open line item has of a row: nobody has brought it back, and no ticket has billed it yet. */
export const keptOf = ({ taken, checkedIn, billed }: Omit<Counts, 'consumed'>): number =>
  roundQuantity((taken ?? 0) - (checkedIn ?? 0) - (billed ?? 0));

/** What was used, or brought back. */
const settledOf = ({ checkedIn, consumed, billed }: Omit<Counts, 'taken'>): number =>
  roundQuantity((checkedIn ?? 0) + (consumed ?? 0) + (billed ?? 0));

/** What is still out. */
export const heldOf = (row: Counts): number => Math.max(roundQuantity((row.taken ?? 0) - settledOf(row)), 0);

/** The new `taken` when so much more is out, or less: what was used or brought back was taken, whatever is entered. */
export const takenWith = (row: Counts, added: number): number =>
  roundQuantity(settledOf(row) + Math.max(heldOf(row) + added, 0));

/** What was asked for in all; screens hold quantities as they were typed, or none. */
export const sumRequested = (checkOuts: readonly Entity<AssociatedProductRow>[] | null | undefined): number =>
  roundQuantity((checkOuts ?? []).reduce((sum, { requested }) => sum + (toNumber(requested) ?? 0), 0));

/** What a check-out row gives to something that needs its part. */
export interface Share {
  row: AssociatedProductRow;
  quantity: number;
}

/**
 * Spreads a used quantity over check-out rows in their order, each up to what it still holds. `used` tells what the
 * rows give already and takes what they give now. `lacking` is what no row could give.
 */
export function spreadOverCheckOuts(
  quantity: number,
  rows: readonly AssociatedProductRow[],
  used = new Map<AssociatedProductRow, number>(),
): { shares: Share[]; lacking: number } {
  let lacking = Math.max(quantity, 0);
  const shares: Share[] = [];
  for (const row of rows) {
    const given = used.get(row) ?? 0;
    const amount = roundQuantity(Math.min(heldOf(row) - given, lacking));
    if (amount <= 0) continue;
    used.set(row, given + amount);
    shares.push({ row, quantity: amount });
    lacking = roundQuantity(lacking - amount);
  }
  return { shares, lacking };
}

/** A line item, as far as it needs a part. */
export interface PartNeed {
  jobID?: string | null;
  assignmentCollectionID?: string | null;
  productID?: string | null;
  /** As it is stored, or was typed. */
  quantity?: unknown;
  /** Where a new line item's part comes from. These aren't stored yet. */
  typed?: readonly AssociatedProductRow[];
}

/** What a line item has of its part, and what it lacks. */
export interface ServedNeed {
  /** With its own check-outs. */
  own: Share[];
  /** Of the pool. */
  pooled: Share[];
  typed: Share[];
  lacking: number;
}

/**
 * Serves line items in their order: each has its own check-outs, then its share of the `pool`, which was taken for their
 * jobs as a whole, and only then what was typed for it. That is all there is to it: no row changes until parts are used.
 */
export function serveLineItems(
  needs: readonly PartNeed[],
  ofLineItems: readonly AssociatedProductRow[],
  pool: readonly AssociatedProductRow[],
): ServedNeed[] {
  const used = new Map<AssociatedProductRow, number>();
  return needs.map(({ jobID, assignmentCollectionID, productID, quantity, typed = [] }) => {
    const ownRows = ofLineItems.filter((row) => isSameID(row.assignmentCollectionID, assignmentCollectionID));
    const own = spreadOverCheckOuts(toNumber(quantity) ?? 0, ownRows, used);
    // What was told at a check-in to be used isn't taken again.
    const told = ownRows.reduce((sum, row) => sum + (row.consumed ?? 0), 0);
    const poolRows = pool.filter(
      (row) => isSameID(row.associationID, jobID) && isSameID(row.productID, productID),
    );
    const pooled = spreadOverCheckOuts(own.lacking - told, poolRows, used);
    const rest = spreadOverCheckOuts(pooled.lacking, typed, used);
    return { own: own.shares, pooled: pooled.shares, typed: rest.shares, lacking: rest.lacking };
  });
}
