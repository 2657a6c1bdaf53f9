import dayjs from 'dayjs';

import { SERVER_TIME_FORMAT } from '@/app/constants/formats';

/** Local time with its offset, as rows and the server hold it. */
export function serverTime(moment: Date | number = Date.now()): string {
  return dayjs(moment).format(SERVER_TIME_FORMAT);
}

/** The same form at the offset 0, for the records that the server keeps so. */
export const utcTime = (time: dayjs.Dayjs = dayjs()): string => `${time.toISOString().slice(0, 19)}+00:00`;
