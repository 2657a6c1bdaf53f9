/*
 * Prepares fetched rows for storage with the table's augmenterFunction, gives them one shared
 * expiry and hands what could be converted to bulkModifyTableOnlineOnly in a single batch.
 */
import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

import { TrackEvent } from '@/app/constants/events';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { bulkModifyTableOnlineOnly } from '@/KorvaneLib/Database/bulkModifyTable';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { messageOf } from '@/KorvaneLib/Database/failures';
import type { Table } from '@/KorvaneLib/Database/Table';
import { trackEvent } from '@/platform/analytics';

dayjs.extend(utc);

/** Stores rows that were fetched to be looked at. A week after their last fetch they are deleted. */
export function saveForAWeek<Row extends object>(
  table: Table<Row>,
  rows: readonly Entity<Row>[],
): Promise<void> {
  // One reading of the clock serves conversion and expiry, so a batch fetched on 1 March at 10:00
  // UTC expires as a whole on 8 March at 10:00 UTC.
  const now = Date.now();
  const expirationDate = dayjs.utc(now).add(1, 'week').format(SERVER_TIME_FORMAT);
  // A row whose conversion throws becomes an empty array, which flatMap drops: it is reported and
  // the others are still stored.
  const readable = rows.flatMap((row): AnyRow[] => {
    try {
      return [{ ...table.augmenterFunction(row, now), expirationDate }];
    } catch (failure) {
      const errorMessage = `${table.tableName}: ${messageOf(failure, 'saveForAWeek')}`;
      trackEvent(TrackEvent.PARSE_ERROR, { modelObjects: table.modelObject, errorMessage });
      return [];
    }
  });
  return bulkModifyTableOnlineOnly(table, readable);
}
