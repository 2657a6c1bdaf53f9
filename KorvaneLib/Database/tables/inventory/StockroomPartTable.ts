import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const stockroomPartColumns = [
  new ColumnDefinition('stockroomPartID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('partID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('stockroomID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('stockroomOrganizationAreaID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('quantity', ColumnType.REAL, false, 0),
  new ColumnDefinition('reserved', ColumnType.REAL, false, 0),
  new ColumnDefinition('createdOn', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type StockroomPartRow = PatchableRowOf<typeof stockroomPartColumns>;

export class StockroomPartTable extends PatchableTable<StockroomPartRow> {
  override readonly indexes = [['partID'], ['stockroomID']];

  constructor() {
    super(
      'StockroomPart',
      types.StockroomPart,
      stockroomPartColumns,
      'stockroomParts',
      'create-stockroompart',
      null,
    );
  }
}
