import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { raw } from '@/platform/database/sql';
import type { AssociatedProductRow } from './AssociatedProductsTable';

/** Quantities have a few decimals; what their sums are off by in the last binary digits mustn't count. */
const DECIMALS = 6;

/** Days after which nobody expects finished work to change any more. */
export const SETTLED_AFTER = 30;

export const roundQuantity = (quantity: number): number => Number(quantity.toFixed(DECIMALS));

const compared = (row: string, sign: '<' | '>') =>
  `(${row}deleted = 0 AND ROUND(${row}consumed + ${row}billed + ${row}checkedIn, ${DECIMALS}) ${sign} ROUND(${row}taken, ${DECIMALS}))`;

/** As a term of an index: few of all check-outs still hold parts. */
export const HOLDS_PARTS = compared('', '<');

/** Check-out row AP isn't deleted, and more was taken with it than was used or brought back. */
export const holdsParts = raw(`${compared('AP.', '<')} = 1`);

/** More of check-out row AP was used and brought back than was taken: somebody hadn't heard of the other. */
export const countsTwice = raw(compared('AP.', '>'));

/** What check-out row AP took and nobody has brought back. Two people may have brought back the same parts. */
export const KEPT = raw('MAX(IFNULL(AP.taken, 0) - IFNULL(AP.checkedIn, 0), 0)');

/**
 * Check-out row AP can be counted at a check-in: something of it is still out, or it was taken for a finished task T, where
 * others may be used, or back, than somebody has said.
 */
export const canBeCounted = raw(
  `(${compared('AP.', '<')} = 1 OR
    AP.deleted = 0 AND AP.taken > 0 AND T.deleted = 0 AND T.completedOn IS NOT NULL)`,
);

/** Nobody has planned the part of check-out row AP for its task: what was taken is its plan. */
export const isUnplanned = raw(
  'NOT EXISTS (SELECT 1 FROM ProductUsage PU WHERE PU.taskID = AP.associationID AND PU.productID = AP.productID)',
);

/** What the planned rows PU of one task and one part come to: a part may be planned twice, and people see it once. */
export const TOTAL_PLANNED = raw(`ROUND(SUM(PU.totalVolumeUsed), ${DECIMALS})`);

type Counts = Pick<AssociatedProductRow, 'taken' | 'checkedIn' | 'consumed' | 'billed'>;

/** What a task or an open line item has of a row: nobody has brought it back, and no ticket has billed it yet. */
export const keptOf = ({ taken, checkedIn, billed }: Omit<Counts, 'consumed'>): number =>
  roundQuantity((taken ?? 0) - (checkedIn ?? 0) - (billed ?? 0));

/** What a ticket has billed of a row. */
const billedOf = ({ billed }: Counts): number => billed ?? 0;

/** What was used, or brought back. */
const settledOf = ({ checkedIn, consumed, billed }: Omit<Counts, 'taken'>): number =>
  roundQuantity((checkedIn ?? 0) + (consumed ?? 0) + (billed ?? 0));

/** What is still out. */
export const heldOf = (row: Counts): number => Math.max(roundQuantity((row.taken ?? 0) - settledOf(row)), 0);

/**
 * What a finished task has used of a part, as changes of what its check-outs say: what was taken, up to its plan. What came
 * back wasn't used. More counts as used where somebody has said so at a check-in, less what has just been `unplanned`.
 */
export function settleUse(
  rows: readonly AssociatedProductRow[],
  planned: number,
  unplanned = 0,
): Pick<ServedNeed, 'lacking'> & { shares: Share[] } {
  const most = rows.map((row) => Math.max(keptOf(row), 0));
  const used = rows.map(({ consumed }, index) => Math.min(consumed ?? 0, most[index]!));
  let missing = Math.max(planned - used.reduce((sum, each) => sum + each, 0), -unplanned);
  const order = rows.map((_, index) => index);
  // The rows that gave last get theirs back first.
  for (const index of missing < 0 ? order.reverse() : order) {
    const before = used[index]!;
    used[index] = Math.min(Math.max(before + missing, 0), most[index]!);
    missing -= used[index]! - before;
  }
  const shares = rows.map((row, index) => ({
    row,
    quantity: roundQuantity(used[index]! - (row.consumed ?? 0)),
  }));
  return { shares: shares.filter(({ quantity }) => quantity !== 0), lacking: roundQuantity(missing) };
}

/** The new `taken` when so much more is taken, or less: what was taken and then used or brought back stays taken. */
export function takenWith(row: Counts, added: number): number {
  const taken = row.taken ?? 0;
  // Two may have brought back the same part: then it was taken twice.
  const before = Math.max(taken, row.checkedIn ?? 0);
  return roundQuantity(Math.max(before + added, Math.min(settledOf(row), taken)));
}

/** What was asked for in all; screens hold quantities as they were typed, or none. */
export const sumRequested = (checkOuts: readonly Entity<AssociatedProductRow>[] | null | undefined): number =>
  roundQuantity((checkOuts ?? []).reduce((sum, { requested }) => sum + (toNumber(requested) ?? 0), 0));

/** What a check-out row gives to something that needs its part. */
export interface Share {
  row: AssociatedProductRow;
  quantity: number;
}

/**
 * Spreads a used quantity over check-out rows in their order, each up to what it still holds, or else has `given`. `used`
 * tells what the rows give already and takes what they give now. `lacking` is what no row could give.
 */
function spreadOverCheckOuts(
  quantity: number,
  rows: readonly AssociatedProductRow[],
  used = new Map<AssociatedProductRow, number>(),
  given = heldOf,
): { shares: Share[]; lacking: number } {
  let lacking = Math.max(quantity, 0);
  const shares: Share[] = [];
  for (const row of rows) {
    const before = used.get(row) ?? 0;
    const amount = roundQuantity(Math.min(given(row) - before, lacking));
    if (amount <= 0) continue;
    used.set(row, before + amount);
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
  /** A customer has signed for it: it has what was billed, and not what is out. */
  isSigned?: boolean;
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
  const [usedOfHeld, usedOfBilled] = [
    new Map<AssociatedProductRow, number>(),
    new Map<AssociatedProductRow, number>(),
  ];
  return needs.map(({ jobID, assignmentCollectionID, productID, quantity, isSigned, typed = [] }) => {
    const [used, given] = isSigned ? [usedOfBilled, billedOf] : [usedOfHeld, heldOf];
    const ownRows = ofLineItems.filter((row) => isSameID(row.assignmentCollectionID, assignmentCollectionID));
    const own = spreadOverCheckOuts(toNumber(quantity) ?? 0, ownRows, used, given);
    // What was told at a check-in to be used isn't taken again.
    const told = ownRows.reduce((sum, row) => sum + (row.consumed ?? 0), 0);
    const poolRows = pool.filter(
      (row) => isSameID(row.associationID, jobID) && isSameID(row.productID, productID),
    );
    const pooled = spreadOverCheckOuts(own.lacking - told, poolRows, used, given);
    const rest = spreadOverCheckOuts(pooled.lacking, typed, used);
    return { own: own.shares, pooled: pooled.shares, typed: rest.shares, lacking: rest.lacking };
  });
}
