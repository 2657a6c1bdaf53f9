import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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
