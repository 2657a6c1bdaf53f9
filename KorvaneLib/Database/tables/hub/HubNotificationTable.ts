/*
 * Keeps the notifications of the hub and answers what is listed, how many are unread and what gets
 * marked as read. The list, the unread count and the marking of all share the condition isRecent,
 * so they agree on which notifications exist for the user. Reading goes straight to the database
 * with SQL, while changes go through changeEntity or saveEntity of the table.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql } from '@/platform/database/sql';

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

/** Older ones and deleted ones stay stored but are listed nowhere. Days are UTC days. */
const isRecent = raw("deleted = 0 AND DATE(createdOn) >= DATE('now', '-30 days')");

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

  /** They are only ever marked as read, and nobody needs to hear that one has gone meanwhile. */
  protected override closedTo(): null {
    return null;
  }

  getNotifications(): Promise<HubNotificationRow[]> {
    // The 30 days are counted from the start of a UTC day: on 31 March everything from 1 March
    // 00:00 on is listed. DATETIME brings the stored texts into one form before they are compared,
    // so the order doesn't depend on how a date was written.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM HubNotification WHERE ${isRecent} ORDER BY DATETIME(createdOn) DESC`,
    );
  }

  async getUnreadNotificationCount(): Promise<{ notificationCount: number }> {
    const row = await this.db.getItemByQuery2<{ notificationCount: number }>(
      this.tableName,
      sql`SELECT COUNT(*) AS notificationCount FROM HubNotification WHERE isRead = 0 AND ${isRecent}`,
    );
    // The count query itself yields a row with 0 when nothing matches; this covers a lookup that
    // hands back no row.
    return row ?? { notificationCount: 0 };
  }

  async setNotificationRead(notification: Entity<HubNotificationRow>): Promise<void> {
    await this.changeEntity(this.getEntityID(notification), { isRead: 1 });
  }

  markAllNotificationsRead(): Promise<void> {
    // The rows are read and saved in one transaction, one after the other through saveEntity
    // instead of by a single UPDATE, so each change takes the table's own way of saving. Unread
    // ones older than isRecent allows stay unread, which the count doesn't show because it leaves
    // them out too.
    return this.inTransaction(async ({ HubNotification }) => {
      const unread = await HubNotification.db.getData2<HubNotificationRow>(
        this.tableName,
        sql`SELECT * FROM HubNotification WHERE isRead = 0 AND ${isRecent}`,
      );
      for (const notification of unread) await HubNotification.saveEntity({ ...notification, isRead: 1 });
    });
  }
}
