import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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
}
