import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const hubNotificationColumns = [
  new ColumnDefinition('hubNotificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('title', ColumnType.TEXT, false),
  new ColumnDefinition('body', ColumnType.TEXT, false),
  new ColumnDefinition('bodyDetailed', ColumnType.TEXT, false),
  new ColumnDefinition('toUserID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fromUserID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('hubNotificationTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('isRead', ColumnType.BOOLEAN, false),
  new ColumnDefinition('isSent', ColumnType.BOOLEAN, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type HubNotificationRow = PatchableRowOf<typeof hubNotificationColumns>;

export class HubNotificationTable extends PatchableTable<HubNotificationRow> {
  constructor() {
    super(
      'HubNotification',
      types.HubNotification,
      hubNotificationColumns,
      'hubNotifications',
      'create-hubNotification',
      'update-hubNotification',
    );
  }
}
