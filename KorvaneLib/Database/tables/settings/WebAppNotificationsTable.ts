/*
 * Keeps the announcements and passes those of the current day to the store, ordered by their
 * start. Which ones are due is decided in SQL by calendar day, so the time of day in the start and
 * end dates plays no part. The result depends on the clock at the moment of the query, and the
 * hook has to run again for the store to follow a new day.
 */
import dayjs from 'dayjs';

import { DATE_FORMAT } from '@/app/constants/formats';
import { setAppAnnouncementData } from '@/app/store/appAnnouncements';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { loadSlice } from '@/KorvaneLib/Database/loadSlice';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/**
 * The four flags default to 0, so a row that comes without them counts as not set.
 */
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

  /** The announcements of today. One without an end is shown on its first day only. */
  getWebAppNotifications(): Promise<WebAppNotificationRow[]> {
    // The day is compared as text with what DATE() gives, so DATE_FORMAT has to yield the same
    // year-month-day form.
    const today = dayjs().format(DATE_FORMAT);
    // BETWEEN includes both ends: an announcement that began three days ago and ends today is
    // still shown. One that began yesterday without an end fails both conditions. A row without a
    // start date never matches, because a comparison with NULL isn't true. The order goes by
    // moment, whatever offset the dates are written in.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM WebAppNotifications
        WHERE (publishDateEnd IS NOT NULL AND ${today} BETWEEN DATE(publishDateStart) AND DATE(publishDateEnd))
          OR ${today} = DATE(publishDateStart)
        ORDER BY DATETIME(publishDateStart)`,
    );
  }

  /** On a day without any, those that the store holds stay. */
  override handleModelObjectSaveComplete(): Promise<void> {
    return loadSlice(this.getWebAppNotifications(), (rows) => {
      if (rows.length > 0) store.dispatch(setAppAnnouncementData(rows));
    });
  }
}
