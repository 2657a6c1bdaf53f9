/*
 * Stores addresses and reads one back with the names of its state and country looked up in their
 * own tables. The texts that the address row itself holds for the two are not what getAddressByID
 * returns: it goes from stateID to States, and from the country of that state to Countries.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

  /** The address under the names that its state and that state's country have now. */
  getAddressByID(addressID: string): Promise<AddressRow | null> {
    // The joined names repeat two columns of A.* and come after them, so they take their place in
    // the result. Left joins keep an address whose state isn't stored, with null for both names.
    // The countryID still comes from the address and may differ from the country that is named.
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT A.*, S.name AS state, C.name AS country
        FROM Addresses A
        LEFT JOIN States S ON S.stateID = A.stateID
        LEFT JOIN Countries C ON C.countryID = S.countryID
        WHERE A.addressID = ${addressID}`,
    );
  }
}
