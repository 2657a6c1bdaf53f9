/*
 * Declares the states, which link an address to its country, and tells whether a country has
 * states at all.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

  /** Whether the country has any. */
  async hasAnyOf(countryID: string): Promise<boolean> {
    // One row is enough for the answer, hence the limit. Deleted states don't count, so a country
    // with nothing but deleted ones gives false. The address query, in contrast, takes a state's
    // name without looking at its deleted flag.
    const states = sql`SELECT stateID FROM States WHERE countryID = ${countryID} AND deleted = 0 LIMIT 1`;
    return (await this.db.getData2(this.tableName, states)).length > 0;
  }
}
