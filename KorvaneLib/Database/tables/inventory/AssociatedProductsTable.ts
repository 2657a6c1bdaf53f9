import { Console } from '@/KorvaneLib/bridges/Console';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, isSameID, isSet, toNumber } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { LineItemPart } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { types } from '@/KorvaneLib/Database/types';
import type { RowName } from '@/platform/uploadAgent';
import {
  getAssociatedProductsForAssignmentsQuery,
  getAssociatedProductsForTaskProductsQuery,
  getAssociatedProductViewsQuery,
  getCheckOutsQuery,
  getPoolQuery,
  getUnbookedTasksQuery,
  type AssociatedProductView,
} from './associatedProductQueries';
import {
  heldOf,
  HOLDS_PARTS,
  keptOf,
  type PartNeed,
  roundQuantity,
  type ServedNeed,
  serveLineItems,
  settleUse,
  type Share,
} from './checkOuts';
import type { ProductUsageRow } from './ProductUsageTable';

export const associatedProductColumns = [
  new ColumnDefinition('associatedProductID', ColumnType.UNIQUEIDENTIFIER, false),
  /** The task or the job that the product is taken for. */
  new ColumnDefinition('associationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taken', ColumnType.REAL, true, 0),
  new ColumnDefinition('checkedIn', ColumnType.REAL, false, 0),
  new ColumnDefinition('consumed', ColumnType.REAL, false, 0),
  new ColumnDefinition('billed', ColumnType.REAL, false, 0),
  new ColumnDefinition('type', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('assignmentCollectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('picklistID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billable', ColumnType.BOOLEAN, true),
  new ColumnDefinition('billingUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('requested', ColumnType.REAL, false, 0),
  new ColumnDefinition('stockroomPartID', ColumnType.TEXT, true),
] as const;

/** What tells how much was used of what was taken for tasks. */
const USE_LISTS = ['tasks', 'productUsage', 'associatedProducts'];

export type AssociatedProductRow = PatchableRowOf<typeof associatedProductColumns>;

/** A task that may have used parts. */
interface UsedTask {
  taskID: string | null;
  /** Only this one of them. */
  productID?: string | null;
  /** So much has just ceased to be planned. Where this is known, the plan stands. */
  unplanned?: number;
  /** Somebody has counted what was used, and is believed. */
  isCounted?: boolean;
}

/** Parts that were taken out of stock for a task or a job, a row for each part and place. */
export class AssociatedProductsTable extends PatchableTable<AssociatedProductRow> {
  override readonly indexes = [
    ['associationID'],
    ['associationID COLLATE NOCASE'],
    ['assignmentCollectionID'],
    ['assignmentCollectionID COLLATE NOCASE'],
    [HOLDS_PARTS],
  ];

  constructor() {
    super(
      'AssociatedProducts',
      types.AssociatedProducts,
      associatedProductColumns,
      'associatedProducts',
      'create-associatedproduct',
      'update-associatedproduct',
    );
  }

  /**
   * Beside the new totals, what was added to each: colleagues may take or bring back parts of the same row, and bill theirs
   * of what was taken for all (`isPooled`). Other use isn't counted: two who complete a task, or bill a line item, without
   * a connection mean the same parts.
   */
  override getPrePatchBody(
    entityID: string,
    storedRow: AnyRow,
    entity: Entity<AssociatedProductRow>,
  ): AnyRow {
    const body = super.getPrePatchBody(entityID, storedRow, entity);
    const { changes } = body.patch as { changes: AnyRow };
    const counted = ['taken', 'checkedIn', ...(entity.isPooled ? ['billed'] : [])].filter(
      (column) => column in changes,
    );
    const added = (column: string) =>
      roundQuantity((toNumber(changes[column]) ?? 0) - (toNumber(storedRow[column]) ?? 0));
    const counts = Object.fromEntries(counted.map((column) => [column, added(column)]));
    return counted.length > 0 ? { ...body, counts } : body;
  }

  /** What lies at its place. */
  override async changedBeside(id: string): Promise<RowName[]> {
    const stockroomPartID = (await this.getEntity(id))?.stockroomPartID;
    return stockroomPartID ? [{ tableName: 'StockroomPart', id: stockroomPartID }] : [];
  }

  /** What can still be brought back from a task or a job. */
  getAssociatedProductViews(associationID: string): Promise<AssociatedProductView[]> {
    return this.db.getData2(this.tableName, getAssociatedProductViewsQuery(associationID));
  }

  getAssociatedProductsForTaskProducts(taskProductIDs: readonly string[]): Promise<AssociatedProductRow[]> {
    return this.db.getData2(this.tableName, getAssociatedProductsForTaskProductsQuery(taskProductIDs));
  }

  getAssociatedProductsForAssignmentIDs(assignmentIDs: readonly string[]): Promise<AssociatedProductRow[]> {
    return this.db.getData2(this.tableName, getAssociatedProductsForAssignmentsQuery(assignmentIDs));
  }

  /** What was taken out for a task or a job, for whichever of its parts. */
  getCheckOuts(associationID: string | null): Promise<AssociatedProductRow[]> {
    return this.db.getData2(this.tableName, getCheckOutsQuery('associationID', [associationID]));
  }

  /** What was taken out for jobs as a whole. */
  getPool(jobIDs: readonly string[]): Promise<AssociatedProductRow[]> {
    return this.db.getData2(this.tableName, getPoolQuery(jobIDs));
  }

  /** What serves each of these line items; see `serveLineItems`. */
  async getServedLineItems(needs: readonly PartNeed[]): Promise<ServedNeed[]> {
    const collectionIDs = needs.flatMap(({ assignmentCollectionID }) => assignmentCollectionID ?? []);
    const ofLineItems = getCheckOutsQuery('assignmentCollectionID', collectionIDs);
    return serveLineItems(
      needs,
      await this.db.getData2(this.tableName, ofLineItems),
      await this.getPool(needs.flatMap(({ jobID }) => jobID ?? [])),
    );
  }

  /** Books the parts of a signed service ticket on what was taken out for them. */
  updateBilledValue(lineItems: readonly PartNeed[]): Promise<void> {
    return eachByItself(lineItems, (lineItem) =>
      this.inTransaction(async (tables) => {
        const [served] = await tables.AssociatedProducts.getServedLineItems([lineItem]);
        if (served!.own.length + served!.pooled.length > 0) logRest('Billed', served!.lacking);
        await saveBilled(tables, served!);
      }),
    );
  }

  /**
   * What is taken for a line item once its customer has signed for it is billed at once, as it would have been with the
   * ticket. What he is still to sign for is served first, and what was handed out for the job as a whole may be for its next
   * visit.
   */
  billSigned(jobIDs: readonly string[]): Promise<void> {
    return eachByItself(jobIDs, (jobID) =>
      this.inTransaction(async (tables) => {
        const { AssociatedProducts } = tables;
        const parts = await readPartsOfJob(tables, jobID);
        const needs = parts.map((part) => ({ ...part, isSigned: Boolean(part.serviceTicketID) }));
        const had = await AssociatedProducts.getServedLineItems(needs);
        const late = needs.flatMap((need, index) => {
          const quantity = had[index]!.lacking;
          return need.isSigned && quantity > 0 ? [{ ...need, isSigned: false, quantity }] : [];
        });
        if (late.length === 0) return;
        const open = needs.filter(({ isSigned }) => !isSigned);
        const served = await AssociatedProducts.getServedLineItems([...open, ...late]);
        for (const { own } of served.slice(open.length)) await saveUse(tables, 'billed', own);
      }),
    );
  }

  /**
   * Books what these tasks have used, if they are completed; see `settleUse`. Where nobody has planned a part, what was taken
   * is its plan. Where all of the plan was taken and some came back, or somebody has counted what was used, the task plans
   * that, so that it says what it has used. Whatever changes the answer asks for it: the completion, a check-out or check-in,
   * another plan, the news of a colleague's. What is booked already is written no more.
   */
  updateConsumedValue(tasks: readonly UsedTask[]): Promise<void> {
    return eachByItself(tasks, ({ taskID, productID: onlyID, unplanned, isCounted }) =>
      this.inTransaction(async (tables) => {
        const task = await tables.Tasks.getEntity(taskID);
        if (!task?.completedOn || isSet(task.deleted)) return;
        const checkOuts = await tables.AssociatedProducts.getCheckOuts(taskID);
        if (checkOuts.length === 0) return;
        const plans = await tables.ProductUsage.db.getFilteredData<ProductUsageRow>({
          table: tables.ProductUsage,
          filter: new Filter('taskID', taskID),
        });
        for (const productID of new Set(checkOuts.map((row) => row.productID?.toLowerCase()))) {
          if (onlyID !== undefined && !isSameID(productID, onlyID)) continue;
          const isOfPart = (row: { productID: string | null }) => isSameID(row.productID, productID);
          const rows = checkOuts.filter(isOfPart);
          const plansOfPart = plans.filter(isOfPart);
          const live = plansOfPart.filter((plan) => !isSet(plan.deleted));
          const kept = total(rows, (row) => Math.max(keptOf(row), 0));
          const planned = plansOfPart.length === 0 ? kept : total(live, (plan) => plan.totalVolumeUsed);
          const wasTaken = live.length > 0 && planned <= total(rows, ({ taken }) => taken);
          const isTold = isCounted && wasTaken;
          const { shares, lacking } = settleUse(rows, isTold ? 0 : planned, unplanned);
          logRest('Consumed', lacking);
          await saveUse(tables, 'consumed', shares);
          const told = total(rows, ({ consumed }) => consumed) + total(shares, ({ quantity }) => quantity);
          const used = isTold ? roundQuantity(told) : Math.min(kept, planned);
          // When all came back before the completion, others may have served.
          const isToFollow = isTold || (unplanned === undefined && (kept > 0 || onlyID));
          if (wasTaken && isToFollow && used !== planned) {
            // All phones take the same one.
            const taskProductID = live.map((plan) => plan.taskProductID!).sort()[0]!;
            await tables.ProductUsage.changeTotal({ taskProductID, taskID, productID: productID! }, used);
          }
        }
      }),
    );
  }

  /**
   * A colleague had completed the task already. What was booked for the own completion is out again, and can be brought
   * back; the next news tell whether his has used it.
   */
  takeBackUse(taskID: string): Promise<void> {
    return this.inTransaction(async (tables) => {
      const checkOuts = await tables.AssociatedProducts.getCheckOuts(taskID);
      const own = checkOuts.filter(({ modDate }) => modDate);
      await saveUse(tables, 'consumed', takeBack('consumed', Infinity, own));
    });
  }

  /**
   * These line items were signed for twice, and are billed once. What was booked of their parts beyond what customers have
   * signed for is out again: first of what this phone has booked.
   */
  takeBackBilled(lineItems: readonly AssignmentRow[]): Promise<void> {
    return eachByItself([...new Set(lineItems.map(({ jobID }) => jobID!))], (jobID) =>
      this.inTransaction(async (tables) => {
        const checkOuts = await tables.AssociatedProducts.getCheckOuts(jobID);
        const ownLast = checkOuts.sort(
          (one, other) => Number(isSet(one.modDate)) - Number(isSet(other.modDate)),
        );
        const parts = await readPartsOfJob(tables, jobID);
        const isTwice = ({ assignmentID }: AssignmentRow) =>
          lineItems.some((item) => isSameID(item.assignmentID, assignmentID));
        for (const productID of new Set(parts.filter(isTwice).map((part) => part.productID))) {
          const ofPart = ownLast.filter((row) => isSameID(row.productID, productID));
          const booked = ofPart.reduce((sum, row) => sum + (row.billed ?? 0), 0);
          const signed = parts
            .filter((part) => part.productID === productID && part.serviceTicketID)
            .reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);
          // Of what was taken for all, others may bill theirs at this moment.
          const shares = takeBack('billed', booked - signed, ofPart);
          await saveUse(tables, 'billed', shares, { isPooled: true });
        }
      }),
    );
  }

  /**
   * These lists are up to date now. Who has completed a task may not have known what was taken for it: then the phone on
   * which it was taken books it, and no other.
   */
  async handleNews(lists: readonly string[]): Promise<void> {
    if (!USE_LISTS.every((list) => lists.includes(list))) return;
    await this.updateConsumedValue(await this.db.getData2(this.tableName, getUnbookedTasksQuery()));
  }
}

/** The line items of a job that aren't labour, each with its part. */
async function readPartsOfJob({ Assignments }: Tables, jobID: string) {
  const listed = await Assignments.getAssignments(jobID, { includeInProductionSchedule: 0 });
  return listed.map((item) => ({
    ...item,
    productID: (JSON.parse(item.part!) as LineItemPart).productID,
  }));
}

const total = <Row>(rows: readonly Row[], quantityOf: (row: Row) => number | null): number =>
  roundQuantity(rows.reduce((sum, row) => sum + (quantityOf(row) ?? 0), 0));

type Use = 'billed' | 'consumed';

/** The rows that gave last get theirs back first, as negative shares. */
function takeBack(use: Use, quantity: number, rows: readonly AssociatedProductRow[]): Share[] {
  let left = quantity;
  return [...rows].reverse().flatMap((row) => {
    const amount = roundQuantity(Math.min(row[use] ?? 0, left));
    if (amount <= 0) return [];
    left -= amount;
    return { row, quantity: -amount };
  });
}

/** One after the other, since two may draw on the same rows. A failure leaves the others to finish. */
async function eachByItself<Item>(
  items: readonly Item[],
  work: (item: Item) => Promise<void>,
): Promise<void> {
  const failures: unknown[] = [];
  for (const item of items) await work(item).catch((failure: unknown) => failures.push(failure));
  if (failures.length > 0) throw failures[0];
}

/** What was used leaves the stock as well, and is held no more. A part needn't have been taken from a known place. */
async function saveUse(
  { AssociatedProducts, StockroomPartTable }: Tables,
  use: Use,
  shares: readonly Share[],
  marks = {},
): Promise<void> {
  for (const { row, quantity: amount } of shares) {
    const now = { ...row, [use]: roundQuantity((row[use] ?? 0) + amount) };
    await AssociatedProducts.saveEntity({ ...now, ...marks });
    if (row.stockroomPartID) {
      const reserved = roundQuantity(heldOf(now) - heldOf(row));
      await StockroomPartTable.adjustStock(row.stockroomPartID, { quantity: -amount, reserved });
    }
  }
}

/** Others may bill theirs of what was taken for all at this moment. */
async function saveBilled(tables: Tables, { own, pooled }: ServedNeed): Promise<void> {
  await saveUse(tables, 'billed', own);
  await saveUse(tables, 'billed', pooled, { isPooled: true });
}

function logRest(use: 'Billed' | 'Consumed', quantity: number): void {
  if (quantity > 0) Console.debug(`${use} Quantity remaining is larger than 0: ${quantity}`);
}
