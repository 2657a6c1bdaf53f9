/*
 * Declares the table of prices that deviate for one client, each row tying a `clientID` to a row
 * of BillAsTypeRates. The billing queries left join it, so a rate without such a row keeps its
 * general price.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const clientBillAsTypeRateColumns = [
  new ColumnDefinition('clientBillAsTypeRateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('billAsTypeRateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('rate', ColumnType.REAL, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ClientBillAsTypeRateRow = RowOf<typeof clientBillAsTypeRateColumns>;

export class ClientBillAsTypeRatesTable extends Table<ClientBillAsTypeRateRow> {
  /**
   * The billing queries look up a client's row by the rate's id.
   */
  override readonly indexes = [['billAsTypeRateID']];

  constructor() {
    super(
      'ClientBillAsTypeRates',
      types.ClientBillAsTypeRates,
      clientBillAsTypeRateColumns,
      'clientBillAsTypeRates',
      null,
      null,
    );
  }
}
