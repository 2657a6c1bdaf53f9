/*
 * Declares the integration types that a task can name in its integrationTypeID, with no queries
 * beyond the inherited ones.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * `dateInitiated` is declared as text, unlike the DATETIME columns of the neighbouring tables, so
 * do not count on it being handled as a date. `active` and `deleted` are separate flags, and
 * neither implies the other.
 */
export const integrationTypeColumns = [
  new ColumnDefinition('integrationTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('active', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('dateInitiated', ColumnType.TEXT, true),
  new ColumnDefinition('generic', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('taskSource', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('initiatedBy', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type IntegrationTypeRow = RowOf<typeof integrationTypeColumns>;

export class IntegrationTypesTable extends Table<IntegrationTypeRow> {
  constructor() {
    super('IntegrationTypes', types.IntegrationTypes, integrationTypeColumns, 'integrationTypes', null, null);
  }
}
