/*
 * Declares the table of company documents and derives its row type from the same column list.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * The list is used twice, at run time by the constructor and at compile time by RowOf, so changing
 * a column changes the row type too. The const assertion keeps the literal types of the tuple.
 */
export const companyDocumentColumns = [
  new ColumnDefinition('companyDocumentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('companyID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('additionalInformation', ColumnType.TEXT, true),
  new ColumnDefinition('portrait', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('showSpecialInstructions', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
] as const;

export type CompanyDocumentRow = RowOf<typeof companyDocumentColumns>;

export class CompanyDocumentsTable extends Table<CompanyDocumentRow> {
  constructor() {
    super('CompanyDocuments', types.CompanyDocuments, companyDocumentColumns, 'companyDocuments', null, null);
  }
}
