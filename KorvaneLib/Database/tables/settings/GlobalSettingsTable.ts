/*
 * Keeps the global settings and loads them into the store. The hook reads from the table and not
 * from what was just saved, so it has to run once the save is done.
 */
import { setGlobalSettingsActionCreator } from '@/app/store/globalSettings';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const globalSettingColumns = [
  new ColumnDefinition('globalSettingID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('settingID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type GlobalSettingRow = RowOf<typeof globalSettingColumns>;

export class GlobalSettingsTable extends Table<GlobalSettingRow> {
  constructor() {
    super('GlobalSettings', types.GlobalSettings, globalSettingColumns, 'globalSettings', null, null);
  }

  /** Deleted ones too: they put a setting back to its default. */
  getGlobalSettings(): Promise<GlobalSettingRow[]> {
    // Leaving out deleted rows here would leave the store unaware that a setting was withdrawn. A
    // deleted row with the value 'true' makes its setting false in the store where that is the
    // default.
    return this.db.getFilteredData({ table: this });
  }

  override handleModelObjectSaveComplete(): Promise<void> {
    // The action creator is given the store itself, so nothing is dispatched here.
    return loadSlice(this.getGlobalSettings(), (rows) => setGlobalSettingsActionCreator(store, rows));
  }
}
