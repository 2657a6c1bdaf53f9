import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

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

export class AssociatedProductsTable extends PatchableTable<AssociatedProductRow> {
  override readonly indexes = [['associationID'], ['assignmentCollectionID']];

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
}
