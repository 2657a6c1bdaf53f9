/*
 * Keeps the settings that belong to users and loads the live ones into the store. Unlike the plain
 * settings tables, this one is patchable and names a create and an update request, so changes made
 * on the phone can be sent.
 */
import { setUserSettingsReducer } from '@/app/store/setUserSettingsReducer';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const userSettingColumns = [
  new ColumnDefinition('userSettingID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('settingID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type UserSettingRow = PatchableRowOf<typeof userSettingColumns>;

export class UserSettingTable extends PatchableTable<UserSettingRow> {
  constructor() {
    super(
      'UserSetting',
      types.UserSetting,
      userSettingColumns,
      'userSettings',
      'create-userSetting',
      'update-userSetting',
    );
  }

  getUserSettings(): Promise<UserSettingRow[]> {
    // Deleted rows are left out, so a removed setting is simply absent from what the store
    // receives. Only the deleted flag is looked at, not userID.
    return this.db.getFilteredData({ table: this, filter: new Filter('deleted', 0) });
  }

  override handleModelObjectSaveComplete(): Promise<void> {
    // The reducer function takes the rows directly, so there is no dispatch here.
    return loadSlice(this.getUserSettings(), setUserSettingsReducer);
  }
}
