import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const stockroomOrganizationAreaColumns = [
  new ColumnDefinition('stockroomOrganizationAreaID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('stockroomOrganizationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('parentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type StockroomOrganizationAreaRow = RowOf<typeof stockroomOrganizationAreaColumns>;

export class StockroomOrganizationAreaTable extends Table<StockroomOrganizationAreaRow> {
  constructor() {
    super(
      'StockroomOrganizationArea',
      types.StockroomOrganizationArea,
      stockroomOrganizationAreaColumns,
      'stockroomOrganizationAreas',
      null,
      null,
    );
  }
}
