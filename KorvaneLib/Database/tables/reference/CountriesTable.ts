/*
 * Declares the stored countries, from which the address query takes its country names.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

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
    // The nulls stand where AddressesTable passes 'create-address' and 'update-address': countries
    // have no such names.
    super('Countries', types.Countries, countryColumns, 'countries', null, null);
  }
}
