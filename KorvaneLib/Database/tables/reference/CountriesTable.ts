import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const countryColumns = [
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('abbreviation', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CountryRow = RowOf<typeof countryColumns>;

export class CountriesTable extends Table<CountryRow> {
  constructor() {
    super('Countries', types.Countries, countryColumns, 'countries', null, null);
  }
}
