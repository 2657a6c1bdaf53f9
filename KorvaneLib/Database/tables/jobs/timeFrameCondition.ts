import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { translator } from '@/app/strings/translator';
import { lastDayIn } from '@/KorvaneLib/Database/days';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';

/** The calendar date on which a stored time falls here. */
export const localDate = (time: string | Sql): Sql =>
  sql`date(${typeof time === 'string' ? raw(time) : time}, 'localtime')`;

/** Rows from `start` to `end` (columns) that a chosen time frame shows. Without a start it shows all, also what is planned. */
export function timeFrameCondition(
  timeFrame: Partial<TimeFrame> | null | undefined,
  start: string,
  end: string,
): Sql {
  if (!timeFrame?.start) return empty;
  const from = localDate(sql`${timeFrame.start}`);
  const to = localDate(sql`${timeFrame.end ?? null}`);
  switch (timeFrame.value) {
    case translator('utils.duedatefiltervalue.today'):
      return sql`${lastDayIn(start, end)} = ${from}`;
    default:
      return sql`${localDate(start)} >= ${from} AND ${lastDayIn(start, end)} <= ${to}`;
  }
}
