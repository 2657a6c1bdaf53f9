import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const embedCategoryColumns = [
  new ColumnDefinition('embedCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('sortOrder', ColumnType.INTEGER, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type EmbedCategoryRow = RowOf<typeof embedCategoryColumns>;

export class EmbedCategoriesTable extends Table<EmbedCategoryRow> {
  constructor() {
    super('EmbedCategories', types.EmbedCategories, embedCategoryColumns, 'embedCategories', null, null);
  }
}
