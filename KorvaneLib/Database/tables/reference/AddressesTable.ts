import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const addressColumns = [
  new ColumnDefinition('addressID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('street', ColumnType.TEXT, true),
  new ColumnDefinition('street2', ColumnType.TEXT, true),
  new ColumnDefinition('city', ColumnType.TEXT, true),
  new ColumnDefinition('postalCode', ColumnType.TEXT, true),
  new ColumnDefinition('stateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('state', ColumnType.TEXT, true),
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('country', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type AddressRow = RowOf<typeof addressColumns>;

export class AddressesTable extends Table<AddressRow> {
  constructor() {
    super('Addresses', types.Addresses, addressColumns, 'addresses', 'create-address', 'update-address');
  }
}
