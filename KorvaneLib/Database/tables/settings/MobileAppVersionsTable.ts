/*
 * Keeps the published app versions and puts the newest one for this app into the store. The query
 * narrows the rows to this app on Android, and the versions are then compared in code. The store
 * ends up with an answer even if there is no such row or the read fails.
 */
import { isVersionLower } from '@/app/constants/versions';
import { createMobileAppVersionData } from '@/app/store/mobileAppVersion';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { settings } from '@/platform/settings';

export const mobileAppVersionColumns = [
  new ColumnDefinition('mobileAppVersionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('appID', ColumnType.TEXT, true),
  new ColumnDefinition('version', ColumnType.TEXT, true),
  new ColumnDefinition('platform', ColumnType.TEXT, true),
  new ColumnDefinition('force', ColumnType.BOOLEAN, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type MobileAppVersionRow = RowOf<typeof mobileAppVersionColumns>;

export class MobileAppVersionsTable extends Table<MobileAppVersionRow> {
  constructor() {
    super(
      'MobileAppVersions',
      types.MobileAppVersions,
      mobileAppVersionColumns,
      'mobileAppVersions',
      null,
      null,
    );
  }

  /** The newest version published of this very app, or null. */
  async getMobileAppVersions(): Promise<MobileAppVersionRow | null> {
    const rows = await this.db.getData2<MobileAppVersionRow>(
      this.tableName,
      sql`SELECT * FROM MobileAppVersions
        WHERE appID = ${settings.APPLICATION_ID} AND LOWER(platform) = 'android' AND version IS NOT NULL`,
    );
    // Versions are compared by number, since as text '9.0.0' would sort after '10.0.0'. Of two
    // equal versions the first one read stays. The query has already left out rows without a
    // version, which the non-null assertions rely on, and an empty list gives null.
    return rows.reduce<MobileAppVersionRow | null>(
      (newest, row) => (!newest || isVersionLower(newest.version!, row.version!) ? row : newest),
      null,
    );
  }

  override async handleModelObjectSaveComplete(): Promise<void> {
    // A read that finds no row replaces an earlier answer with a null version. The fallback after
    // it only fills a store that has no answer yet, so a failed read doesn't wipe a known version.
    await loadSlice(this.getMobileAppVersions(), (row) => {
      store.dispatch(createMobileAppVersionData(row ?? { version: null }));
    });
    // The splash screen waits for an answer, also when the table can't be read.
    if (!store.getState().mobileAppVersion) store.dispatch(createMobileAppVersionData({ version: null }));
  }
}
