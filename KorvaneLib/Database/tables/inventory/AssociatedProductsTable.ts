import { Console } from '@/KorvaneLib/bridges/Console';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { types } from '@/KorvaneLib/Database/types';
import {
  getAssociatedProductsForAssignmentsQuery,
  getAssociatedProductsForTaskProductsQuery,
  getAssociatedProductsWithoutLineItemQuery,
  getAssociatedProductViewsQuery,
  type AssociatedProductView,
} from './associatedProductQueries';
import { HOLDS_PARTS, roundQuantity, spreadOverCheckOuts } from './checkOuts';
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

export type AssociatedProductRow = PatchableRowOf<typeof associatedProductColumns>;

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

  getAssociatedProductsWithoutLineItem(jobIDs: readonly unknown[]): Promise<AssociatedProductRow[]> {
    return this.db.getData2(this.tableName, getAssociatedProductsWithoutLineItemQuery(jobIDs));
  }

  /** Books the parts of a signed service ticket on what was taken out for them. */
  updateBilledValue(
    lineItems: readonly Partial<Pick<AssignmentRow, 'assignmentCollectionID' | 'quantity'>>[],
  ): Promise<void> {
    return eachByItself(lineItems, async ({ assignmentCollectionID, quantity }) => {
      if (!assignmentCollectionID) return;
      await this.inTransaction(async (tables) => {
        const checkOuts = await readLive(tables, 'assignmentCollectionID', assignmentCollectionID);
        if (checkOuts.length === 0) return;
        const used = new Map<AssociatedProductRow, number>();
        logRest('Billed', spreadOverCheckOuts(toNumber(quantity) ?? 0, checkOuts, used));
        await saveUse(tables, 'billed', used);
      });
    });
  }

  /** Books the planned parts of completed tasks on what was taken out for them. */
  updateConsumedValue(tasks: readonly { taskID: string }[]): Promise<void> {
    return eachByItself(tasks, ({ taskID }) =>
      this.inTransaction(async (tables) => {
        const checkOuts = await readLive(tables, 'associationID', taskID);
        if (checkOuts.length === 0) return;
        // What is no longer planned stays out: once it counts as used, nobody can bring it back.
        const planned = await tables.ProductUsage.db.getFilteredData<ProductUsageRow>({
          table: tables.ProductUsage,
          filter: new Filter('deleted', 0).and([new Filter('taskID', taskID)]),
        });
        const used = new Map<AssociatedProductRow, number>();
        for (const productID of new Set(planned.map((part) => part.productID))) {
          const ofPart = checkOuts.filter((row) => row.productID === productID);
          if (ofPart.length === 0) continue;
          const needed = planned.reduce(
            (sum, part) => sum + (part.productID === productID ? (part.totalVolumeUsed ?? 0) : 0),
            0,
          );
          // Somebody may have told at a check-in what was used.
          const known = ofPart.reduce((sum, row) => sum + (row.consumed ?? 0), 0);
          logRest('Consumed', spreadOverCheckOuts(roundQuantity(needed - known), ofPart, used));
        }
        await saveUse(tables, 'consumed', used);
      }),
    );
  }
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

function readLive(
  { AssociatedProducts }: Tables,
  column: 'associationID' | 'assignmentCollectionID',
  id: string,
): Promise<AssociatedProductRow[]> {
  const filter = new Filter('deleted', 0).and([new Filter(column, id)]);
  return AssociatedProducts.db.getFilteredData({ table: AssociatedProducts, filter });
}

/** What was used leaves the stock as well. A part needn't have been taken from a known place. */
async function saveUse(
  { AssociatedProducts, StockroomPartTable }: Tables,
  use: 'billed' | 'consumed',
  used: ReadonlyMap<AssociatedProductRow, number>,
): Promise<void> {
  for (const [row, amount] of used) {
    await AssociatedProducts.saveEntity({ ...row, [use]: roundQuantity((row[use] ?? 0) + amount) });
    if (row.stockroomPartID) {
      await StockroomPartTable.adjustStock(row.stockroomPartID, { quantity: -amount, reserved: -amount });
    }
  }
}

function logRest(use: 'Billed' | 'Consumed', quantity: number): void {
  if (quantity > 0) Console.debug(`${use} Quantity remaining is larger than 0: ${quantity}`);
}
