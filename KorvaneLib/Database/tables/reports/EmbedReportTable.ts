/*
 * Declares the reports that the category list shows, as a plain table without queries of its own.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * The list in EmbedCategoriesTable matches on embedCategoryID and doesn't read categoryName. A
 * report whose embedCategoryID is null appears under no category, since null equals nothing in
 * SQL.
 */
export const embedReportColumns = [
  new ColumnDefinition('embedReportID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('embedDatasourceID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('pbiId', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('pbiIdGuid', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('pbiName', ColumnType.TEXT, true),
  new ColumnDefinition('pbiType', ColumnType.INTEGER, true),
  new ColumnDefinition('embedCategoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('categoryName', ColumnType.TEXT, true),
] as const;

export type EmbedReportRow = RowOf<typeof embedReportColumns>;

export class EmbedReportTable extends Table<EmbedReportRow> {
  constructor() {
    super('EmbedReport', types.EmbedReport, embedReportColumns, 'embedReports', null, null);
  }
}
