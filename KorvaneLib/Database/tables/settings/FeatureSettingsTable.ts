/*
 * Keeps the feature settings and passes them on to the store as the current user's permissions.
 * The hook reads the table back, so it has to run after the rows are saved.
 */
import { setCurrentUserPermissions } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const featureSettingColumns = [
  new ColumnDefinition('featureID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('enabled', ColumnType.BOOLEAN, true),
  new ColumnDefinition('enabledMobile', ColumnType.BOOLEAN, true),
  new ColumnDefinition('resources', ColumnType.TEXT, true),
] as const;

export type FeatureSettingRow = RowOf<typeof featureSettingColumns>;

export class FeatureSettingsTable extends Table<FeatureSettingRow> {
  constructor() {
    super('FeatureSettings', types.FeatureSettings, featureSettingColumns, 'featureSettings', null, null);
  }

  getFeatureSettings(): Promise<FeatureSettingRow[]> {
    // There is no filter, so features that are switched off are returned as well and the receiver
    // must read the flags. A feature with enabled 1 and enabledMobile 0 ends up without access.
    return this.db.getFilteredData({ table: this });
  }

  /** The areas of the app that are switched on. */
  override handleModelObjectSaveComplete(): Promise<void> {
    return loadSlice(this.getFeatureSettings(), (rows) => {
      store.dispatch(setCurrentUserPermissions(rows));
    });
  }
}
