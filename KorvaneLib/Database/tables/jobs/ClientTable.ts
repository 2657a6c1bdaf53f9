/*
 * Declares the table of clients with the actions that create and update them, and adds only a
 * translated name for one or several clients to what the base class does.
 */
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * A client needs a name as well as its ID; the address, email and phone may be missing.
 */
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
