import { translator } from '../../../../app/strings/translator';
import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const clientColumns = [
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('addressID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('email', ColumnType.TEXT, true),
  new ColumnDefinition('phone', ColumnType.TEXT, true),
] as const;

export type ClientRow = RowOf<typeof clientColumns>;

export class ClientTable extends Table<ClientRow> {
  constructor() {
    super('Client', types.Client, clientColumns, 'clients', 'create-client', 'update-client');
  }
  override getEntityName(isMultiSelect?: boolean): string {
    return translator('global.entities.clients', { count: isMultiSelect ? 2 : 1 });
  }
}
