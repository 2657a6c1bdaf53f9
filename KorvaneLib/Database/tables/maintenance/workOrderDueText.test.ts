import dayjs from 'dayjs';

import { generateWorkOrderDurationString } from './workOrderDueText';

const day = (offset: number) => dayjs().add(offset, 'day').format('YYYY-MM-DD');

test.each([
  [day(0), 'Due Today'],
  [day(1), '1 days till due'],
  [day(-1), '1 days overdue'],
  [day(400), '400 days till due'],
  // Written without an offset, the day counts as it stands, wherever the device is.
  [`${day(0)}T00:00:00`, 'Due Today'],
  [`${day(0)} 23:59:59`, 'Due Today'],
  [`${day(0)}T00:00:00Z`, 'Due Today'],
  [`${day(0)}T23:30:00.000-05:00`, '1 days till due'],
  [`${day(0)}T01:00:00+02:00`, '1 days overdue'],
  // No such time: the day is still good.
  [`${day(0)}T25:00:00Z`, 'Due Today'],
  [null, ''],
  ['soon', ''],
])('%s: %s', (nextDue, text) => expect(generateWorkOrderDurationString(nextDue)).toBe(text));
