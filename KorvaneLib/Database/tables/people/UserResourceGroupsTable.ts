/*
 * Keeps the UserResourceGroups table and mirrors its rows into the app's store. When a save is
 * complete, the handler reads the table again and dispatches the rows as the user's resource group
 * permissions. Code that looks at the store therefore sees changed permissions only after that
 * handler has run.
 */
import { setUserResourceGroupPermissions } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const userResourceGroupColumns = [
  new ColumnDefinition('resourceGroupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('read', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('create', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('update', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('delete', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
] as const;

export type UserResourceGroupRow = RowOf<typeof userResourceGroupColumns>;

export class UserResourceGroupsTable extends Table<UserResourceGroupRow> {
  constructor() {
    super(
      'UserResourceGroups',
      types.UserResourceGroups,
      userResourceGroupColumns,
      'userResourceGroups',
      null,
      null,
    );
  }

  getUserResourceGroups(): Promise<UserResourceGroupRow[]> {
    // No filter is given besides the table itself, so all its rows are asked for.
    return this.db.getFilteredData({ table: this });
  }

  /** What the user may do. */
  override handleModelObjectSaveComplete(): Promise<void> {
    // The handler isn't told which rows were saved, so it passes on the full result of the query,
    // not just a difference.
    return loadSlice(this.getUserResourceGroups(), (rows) => {
      store.dispatch(setUserResourceGroupPermissions(rows));
    });
  }
}
