import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const webAppNotificationColumns = [
  new ColumnDefinition('webAppNotificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('title', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('location', ColumnType.TEXT, true),
  new ColumnDefinition('published', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('publishDateStart', ColumnType.DATETIME, true),
  new ColumnDefinition('publishDateEnd', ColumnType.DATETIME, true),
  new ColumnDefinition('externalLink', ColumnType.TEXT, true),
  new ColumnDefinition('internalLink', ColumnType.TEXT, true),
  new ColumnDefinition('linkText', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('global', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('webAppNotificationType', ColumnType.INTEGER, true),
  new ColumnDefinition('modalImageURL', ColumnType.TEXT, true),
  new ColumnDefinition('useModal', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('modalHeader', ColumnType.TEXT, true),
  new ColumnDefinition('modalTitle', ColumnType.TEXT, true),
  new ColumnDefinition('modalDescription', ColumnType.TEXT, true),
  new ColumnDefinition('dismissed', ColumnType.BOOLEAN, false, 0),
] as const;

export type WebAppNotificationRow = RowOf<typeof webAppNotificationColumns>;

export class WebAppNotificationsTable extends Table<WebAppNotificationRow> {
  constructor() {
    super(
      'WebAppNotifications',
      types.WebAppNotifications,
      webAppNotificationColumns,
      'webAppNotifications',
      null,
      null,
    );
  }
}
