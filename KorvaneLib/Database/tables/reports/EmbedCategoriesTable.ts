/*
 * Stores the report categories and lists them together with their reports. The database packs the
 * reports of each category into one JSON text, and getReportsList turns that text back into
 * objects, so a single query does for the whole list.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

export const embedCategoryColumns = [
  new ColumnDefinition('embedCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('sortOrder', ColumnType.INTEGER, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type EmbedCategoryRow = RowOf<typeof embedCategoryColumns>;

/**
 * The fields must match the keys of json_object in the query below: JSON.parse returns any, so the
 * compiler wouldn't notice a difference.
 */
export interface ListedReport {
  embedReportID: string;
  pbiName: string | null;
}

export interface ReportCategory extends EmbedCategoryRow {
  reports: ListedReport[];
}

export class EmbedCategoriesTable extends Table<EmbedCategoryRow> {
  constructor() {
    super('EmbedCategories', types.EmbedCategories, embedCategoryColumns, 'embedCategories', null, null);
  }

  /** All categories in their order, the empty ones too, each with its reports in no order. */
  async getReportsList(): Promise<ReportCategory[]> {
    const rows = await this.db.getData2<EmbedCategoryRow & { reports: string }>(
      this.tableName,
      sql`SELECT C.*, (
          SELECT json_group_array(json_object('embedReportID', R.embedReportID, 'pbiName', R.pbiName))
          FROM EmbedReport R WHERE R.embedCategoryID = C.embedCategoryID
        ) AS reports
        FROM EmbedCategories C ORDER BY C.sortOrder`,
    );
    // For a category without reports json_group_array gives '[]' and not null, so parsing yields
    // an empty list.
    return rows.map((row) => ({ ...row, reports: JSON.parse(row.reports) }));
  }
}
