/*
 * Declares the table of places within a stockroom and reads them as StorageArea entries. An area
 * belongs to a stockroom organization through stockroomOrganizationID, and a StockroomPart row can
 * name the area where its part lies.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import {
  getStockroomOrganizationAreaNamesQuery,
  type StorageArea,
} from './getStockroomOrganizationAreaNamesQuery';

/**
 * parentID makes a tree of the areas: a box can point to its shelf and the shelf to its aisle,
 * which needs no parent and can leave it null.
 */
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

/** Where things lie inside a stockroom: aisles, their shelves, the boxes on those. */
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

  getStockroomOrganizationAreaNames(): Promise<StorageArea[]> {
    return this.db.getData2(this.tableName, getStockroomOrganizationAreaNamesQuery());
  }
}
