import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const stateColumns = [
  new ColumnDefinition('stateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('abbreviation', ColumnType.TEXT, true),
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type StateRow = RowOf<typeof stateColumns>;

export class StatesTable extends Table<StateRow> {
  constructor() {
    super('States', types.States, stateColumns, 'states', null, null);
  }
}
