import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { newCopyID } from '@/KorvaneLib/Database/newCopyID';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import type { AssociatedProductRow } from './AssociatedProductsTable';
import { roundQuantity, sumRequested } from './checkOuts';
import type { PlannablePart } from './getPartsListForTasks';

export const productUsageColumns = [
  new ColumnDefinition('taskProductID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('product', ColumnType.TEXT, true),
  new ColumnDefinition('totalVolumeUsed', ColumnType.REAL, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('price', ColumnType.REAL, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('vendorID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('vendorName', ColumnType.TEXT, true),
  new ColumnDefinition('updateProductPrice', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type ProductUsageRow = PatchableRowOf<typeof productUsageColumns>;

/** A part as somebody has picked it for a task, with what is to be taken from which place. */
export type PickedTaskPart = Pick<
  PlannablePart,
  'productID' | 'unitOfMeasureID' | 'vendorID' | 'price' | 'number'
> & { associatedProducts?: WholeRow<AssociatedProductRow>[] | null };

/** A part of a task, by one of the rows that plan it. */
type PlannedPart = { taskProductID: string } & Pick<ProductUsageRow, 'taskID' | 'productID'>;

/** The parts planned on maintenance tasks, in the row's unit or else in the part's. */
export class ProductUsageTable extends PatchableTable<ProductUsageRow> {
  override readonly indexes = [['taskID'], ['taskID COLLATE NOCASE']];
  override readonly copyOf = ['productID', 'taskID'] as const;

  constructor() {
    super(
      'ProductUsage',
      types.ProductUsage,
      productUsageColumns,
      'productUsage',
      'create-productusage',
      'update-productusage',
    );
    this.postModelObjectName = 'productUsages';
  }

  /**
   * The task may be complete, and have used just what it plans by now: more than before, or less. Where nobody had planned the
   * part, that was all that was taken.
   */
  protected override afterEdit(
    rows: readonly ProductUsageRow[],
    before?: Entity<ProductUsageRow>,
  ): Promise<void> {
    const unplanned = (row: ProductUsageRow) =>
      before ? Math.max((before.totalVolumeUsed ?? 0) - (row.totalVolumeUsed ?? 0), 0) : Infinity;
    return this.tables.AssociatedProducts.updateConsumedValue(
      rows.map((row) => ({ ...row, unplanned: unplanned(row) })),
    );
  }

  override async describe({ productID }: ProductUsageRow): Promise<string> {
    return (await this.tables.Products.getEntity(productID))?.name ?? '';
  }

  /** The rows that plan a part for a task; see `TOTAL_PLANNED`. */
  getPlans(taskID: string | null, productID: string | null): Promise<ProductUsageRow[]> {
    return this.db.getFilteredData<ProductUsageRow>({
      table: this,
      filter: new Filter('deleted', 0).and([
        new Filter('taskID', taskID),
        new Filter('productID', productID),
      ]),
    });
  }

  /** What somebody else has planned since the part was picked is planned anew. */
  private async idFor(productID: string, taskID: string): Promise<string> {
    const [planned] = await this.getPlans(taskID, productID);
    return planned?.taskProductID ?? newCopyID(this, productID, taskID);
  }

  /** So much of the part is planned in all, perhaps for the first time. Its other rows keep theirs as far as that goes. */
  changeTotal({ taskProductID, taskID, productID }: PlannedPart, total: number | null): Promise<void> {
    return this.inTransaction(async ({ ProductUsage }) => {
      if (!(await ProductUsage.getEntity(taskProductID))) {
        const record = await ProductUsage.getNewRecord();
        const id = await ProductUsage.idFor(productID!, taskID!);
        return ProductUsage.savePlanned({
          ...record,
          taskProductID: id,
          taskID,
          productID,
          totalVolumeUsed: total,
        });
      }
      let left = total ?? 0;
      for (const other of await ProductUsage.getPlans(taskID, productID)) {
        if (isSameID(other.taskProductID, taskProductID)) continue;
        const totalVolumeUsed = Math.min(other.totalVolumeUsed ?? 0, left);
        left = roundQuantity(left - totalVolumeUsed);
        await ProductUsage.changeEntity(other.taskProductID!, { totalVolumeUsed });
      }
      await ProductUsage.changeEntity(taskProductID, { totalVolumeUsed: total && left });
    });
  }

  /**
   * Somebody else may have planned the same part, with the same id: then the server keeps that one, and the quantity that was
   * typed here is a change of it.
   */
  async savePlanned(part: WholeRow<ProductUsageRow>): Promise<void> {
    const { totalVolumeUsed } = await this.getNewRecord();
    const untyped = { ...part, totalVolumeUsed };
    await this.inTransaction(async ({ ProductUsage }) => {
      if (!(await ProductUsage.getEntity(part.taskProductID)))
        await ProductUsage.saveNewEntities([{ ...untyped }]);
      await ProductUsage.saveEdited(untyped, part);
    });
  }

  /** Plans parts for a task. What is taken out of stock is saved here; the planned parts are left to the caller. */
  createNewProductUsages(
    parts: readonly PickedTaskPart[],
    taskID: string,
  ): Promise<WholeRow<ProductUsageRow>[]> {
    return this.inTransaction(async ({ AssociatedProducts, ProductUsage, Tasks }) => {
      await Tasks.refuseIfClosed(taskID);
      for (const checkOut of parts.flatMap((part) => part.associatedProducts ?? [])) {
        await AssociatedProducts.saveEntity(checkOut);
      }
      return Promise.all(
        parts.map(async ({ productID, unitOfMeasureID, vendorID, price, number, associatedProducts }) => ({
          ...(await ProductUsage.getNewRecord()),
          taskProductID: await ProductUsage.idFor(productID, taskID),
          productID,
          unitOfMeasureID,
          vendorID,
          price,
          number,
          taskID,
          totalVolumeUsed: sumRequested(associatedProducts),
        })),
      );
    });
  }
}
