/*
 * Declares the table of contacts with the actions that create and update them, and leaves the rest
 * to the base class.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * clientIDs and jobIDs are arrays, so one contact can belong to several clients and jobs without a
 * linking table. A search by client or job therefore has to look inside the array. clientName is a
 * single text stored beside them, not joined in.
 */
export const contactColumns = [
  new ColumnDefinition('contactID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('phone', ColumnType.TEXT, true),
  new ColumnDefinition('email', ColumnType.TEXT, true),
  new ColumnDefinition('clientIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('jobIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('clientName', ColumnType.TEXT, true),
  new ColumnDefinition('sendNotification', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type ContactRow = RowOf<typeof contactColumns>;

export class ContactsTable extends Table<ContactRow> {
  constructor() {
    super('Contacts', types.Contacts, contactColumns, 'contacts', 'create-contact', 'update-contact');
  }
}
