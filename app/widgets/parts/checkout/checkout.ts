import { EntityTypeID } from '@/app/constants/entityTypes';
import { InventoryAction } from '@/app/constants/inventory';
import { shownNumber } from '@/app/strings/decimalMark';
import type { LocationChoice } from '@/app/widgets/parts/locations/locationSections';
import { availableAt, reaches, sumOf } from '@/app/widgets/parts/quantities';
import { isSameID, toNumber } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { keptOf, roundQuantity, type Share } from '@/KorvaneLib/Database/tables/inventory/checkOuts';

/** One part from one place, while its check-out is open. `taken` is what is there of it for this task or line item. */
export type CheckoutRow = WholeRow<AssociatedProductRow> & {
  associatedProductID: string;
  /** Not stored yet. */
  newObject?: boolean;
  /** What is stored of it, as far as this check-out knows: only what differs from that is the person's doing. */
  base: Pick<AssociatedProductRow, 'stockroomPartID'> & { taken: number };
  /** Its place was chosen during this check-out. */
  locationEdited?: boolean;
  /** What that place had to give then. */
  availableQty?: number;
  /** Its part lies in no stockroom: nothing can be taken, and no place is asked for. */
  isNowhere?: boolean;
};

/** Which part is taken, and for what. */
export interface CheckoutTarget {
  type: typeof EntityTypeID.TASKS | typeof EntityTypeID.JOBS;
  /** The task or the job. */
  associationID: string;
  productID: string;
  assignmentCollectionID?: string | null;
  billingUnitOfMeasureID?: string | null;
}

export interface ShownPart {
  name?: string | null;
  number?: string | null;
  imageID?: string | null;
}

/** A part that is to be checked out. */
export interface CheckoutLine {
  target: CheckoutTarget;
  product: ShownPart;
  unitOfMeasureName?: string | null;
  /** How much is planned. */
  quantity: number | null;
  /** A ticket bills it already, and with it what was taken. */
  isSigned?: boolean;
  /** What it has beside its own rows: of what was taken for its job as a whole. */
  pooled?: readonly Share[];
  /** What was typed for a new line item, and is taken with this check-out. */
  typed?: readonly Share[];
}

export interface CheckoutRows {
  associatedProducts: readonly CheckoutRow[];
}

export type CheckoutEntry = CheckoutLine & CheckoutRows;

export type CheckoutChange =
  | { action: typeof InventoryAction.LOCATION; value: LocationChoice }
  | { action: typeof InventoryAction.TAKEN; value: number };

type Keyed = Pick<AssociatedProductRow, 'productID' | 'associationID'> & {
  assignmentCollectionID?: string | null;
};

/** The same for a line and for the stored rows that are its own. */
export const checkoutKey = ({ productID, associationID, assignmentCollectionID }: Keyed): string =>
  `${assignmentCollectionID ?? associationID} ${productID}`.toLowerCase();

const liesNowhere = async (productID: string) =>
  !(await tables.StockroomPartTable.whichAreStocked([productID])).has(productID);

/** A row without a place, of which nothing is taken yet. */
export async function addCheckoutLocation(target: CheckoutTarget): Promise<CheckoutRow> {
  const record = await tables.AssociatedProducts.getNewRecord();
  const isBillable = target.type === EntityTypeID.JOBS;
  return {
    ...record,
    associatedProductID: record.associatedProductID!,
    type: target.type,
    associationID: target.associationID,
    productID: target.productID,
    assignmentCollectionID: target.assignmentCollectionID ?? null,
    ...(isBillable && { billable: 1, billingUnitOfMeasureID: target.billingUnitOfMeasureID ?? null }),
    newObject: true,
    base: { taken: 0, stockroomPartID: null },
    isNowhere: await liesNowhere(target.productID),
  };
}

/** The planned quantity, each place giving what was asked of it. What is planned beyond that comes from the first. */
function splitPlan(quantity: number, stored: readonly AssociatedProductRow[]): number[] {
  let left = quantity;
  const shares = stored.map(({ requested }) => {
    const share = Math.min(requested ?? 0, left);
    left = roundQuantity(left - share);
    return share;
  });
  return shares.map((share, index) => (index === 0 ? sumOf([share, left]) : share));
}

/** What is planned stands in only while nothing of the part has been taken from any place. */
async function startingRows(
  { target, quantity, isSigned, pooled = [], typed = [] }: CheckoutLine,
  stored: readonly AssociatedProductRow[],
): Promise<CheckoutRow[]> {
  const newRow = async (taken: number | null, stockroomPartID: string | null = null) => ({
    ...(await addCheckoutLocation(target)),
    stockroomPartID,
    taken,
  });
  const lacksStock = await liesNowhere(target.productID);
  if (stored.length + pooled.length + typed.length === 0) return [await newRow(lacksStock ? 0 : quantity)];

  const openRow = (row: AssociatedProductRow, taken: number): CheckoutRow => ({
    ...row,
    associatedProductID: row.associatedProductID!,
    taken,
    base: { taken, stockroomPartID: row.stockroomPartID },
    isNowhere: lacksStock && !row.stockroomPartID,
  });
  const opened = stored.map((row) =>
    openRow(row, Math.max(keptOf(isSigned ? { ...row, billed: 0 } : row), 0)),
  );
  if (pooled.length + typed.length === 0 && !stored.some((row) => row.taken)) {
    const planned = splitPlan(quantity ?? 0, stored);
    return opened.map((row, index) => ({ ...row, taken: row.isNowhere ? 0 : planned[index]! }));
  }
  return [
    // What was planned without a place holds nothing once it was taken with another row.
    ...opened.filter((_, index) => stored[index]!.stockroomPartID || stored[index]!.taken),
    ...pooled.map(({ row, quantity: share }) => openRow(row, share)),
    ...(await Promise.all(typed.map(({ row, quantity: share }) => newRow(share, row.stockroomPartID)))),
  ];
}

/** Two line items may have something of one row. */
function merged(shares: readonly Share[]): Share[] {
  const quantities = new Map<AssociatedProductRow, number>();
  for (const { row, quantity } of shares) quantities.set(row, sumOf([quantities.get(row), quantity]));
  return [...quantities].map(([row, quantity]) => ({ row, quantity }));
}

/**
 * What a check-out opens with. A part that is planned twice for the same work becomes one entry, since both plans
 * share their stored rows; the queries give those once for each plan.
 */
export function startCheckout(
  lines: readonly CheckoutLine[],
  stored: readonly AssociatedProductRow[],
): Promise<CheckoutEntry[]> {
  const entries = new Map<string, CheckoutLine>();
  for (const line of lines) {
    const key = checkoutKey(line.target);
    const first = entries.get(key);
    entries.set(
      key,
      first
        ? {
            ...first,
            quantity: sumOf([first.quantity, line.quantity]),
            pooled: merged([...(first.pooled ?? []), ...(line.pooled ?? [])]),
            typed: [...(first.typed ?? []), ...(line.typed ?? [])],
          }
        : line,
    );
  }
  const rows = [...new Map(stored.map((row) => [row.associatedProductID, row])).values()];
  return Promise.all(
    [...entries].map(async ([key, line]) => ({
      ...line,
      associatedProducts: await startingRows(
        line,
        rows.filter((row) => checkoutKey(row) === key),
      ),
    })),
  );
}

export function updateCheckoutContent(row: CheckoutRow, { action, value }: CheckoutChange): CheckoutRow {
  if (action === InventoryAction.TAKEN) return { ...row, taken: value };
  return { ...row, stockroomPartID: value.id, availableQty: availableAt(value.entity), locationEdited: true };
}

/** The change would give a row the place of another one. */
export const isDuplicateLocation = (
  rows: readonly CheckoutRow[],
  rowID: string,
  change: CheckoutChange,
): boolean =>
  change.action === InventoryAction.LOCATION &&
  rows.some((row) => row.associatedProductID !== rowID && isSameID(row.stockroomPartID, change.value.id));

/** What is stored already stays: of that, nothing is taken or all is brought back. */
export const deleteLastCheckoutLocation = <Entry extends CheckoutRows>(entry: Entry): Entry =>
  entry.associatedProducts.at(-1)?.newObject
    ? { ...entry, associatedProducts: entry.associatedProducts.slice(0, -1) }
    : entry;

export const getTotalCheckout = (
  rows: readonly CheckoutRow[],
  column: 'taken' | 'requested' = 'taken',
): number => sumOf(rows.map((row) => row[column]));

/**
 * Whatever is taken comes from a place, and of what is left out nobody asks for one. Nothing can be taken from nowhere;
 * what the office has booked so all the same is left as it is.
 */
export const needsPlace = ({ isNowhere, taken, base }: CheckoutRow): boolean => {
  const quantity = toNumber(taken) ?? 0;
  return quantity !== 0 && (!isNowhere || quantity !== base.taken);
};

/** What is still to be taken from its place. */
export const takenAnew = ({ taken, stockroomPartID, base }: CheckoutRow): number =>
  roundQuantity((taken ?? 0) - (isSameID(stockroomPartID, base.stockroomPartID) ? base.taken : 0));

const isFilledIn = (row: CheckoutRow): boolean =>
  (Boolean(row.stockroomPartID) || !needsPlace(row)) && (toNumber(row.taken) ?? -1) >= 0;

export const validateCheckout = (entries: readonly CheckoutRows[]): boolean =>
  entries.every(({ associatedProducts }) => associatedProducts.every(isFilledIn));

/** What was there of a part, row by row, when its entry was read. */
const readOf = ({ associatedProducts }: CheckoutRows): string =>
  associatedProducts
    .filter(({ base }) => base.taken !== 0)
    .map(({ associatedProductID, base }) => `${associatedProductID} ${base.taken}`.toLowerCase())
    .sort()
    .join();

/** The open entries, but for those whose part others have taken or brought back since: these are as they are stored. */
export const withNewsOfOthers = (
  open: readonly CheckoutEntry[],
  stored: readonly CheckoutEntry[],
): CheckoutEntry[] =>
  open.map((entry) => {
    const now = stored.find(({ target }) => checkoutKey(target) === checkoutKey(entry.target));
    return now && readOf(now) !== readOf(entry) ? now : entry;
  });

/** Less is taken than is planned. */
export const isShort = ({ associatedProducts, quantity }: CheckoutEntry): boolean =>
  !reaches(getTotalCheckout(associatedProducts), quantity);

/** "1 of 2 EA" */
export const takenText = (taken: number, planned?: number | null, unit?: string | null): string =>
  `${shownNumber(taken)}${planned ? ` of ${shownNumber(planned)}` : ''} ${unit ?? ''}`.trim();
