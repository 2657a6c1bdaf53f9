/*
 * Checks how a time frame is brought up to the present and how moving one end affects the other.
 */
import dayjs from 'dayjs';

import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { asOfNow, withEnd, withStart } from './timeFrames';

const frame = { start: serverTime(new Date(2024, 2, 5, 8)), end: serverTime(new Date(2024, 2, 6, 8)) };

test('"Last 7 Days" reaches today however long ago it was chosen; days of one\'s own stay', () => {
  // The stored end lies in March 2024, so 0 hours from now means that it was counted anew.
  expect(dayjs().diff(asOfNow({ ...frame, value: 'Last 7 Days' }).end, 'hour')).toBe(0);
  expect(asOfNow({ ...frame, value: 'Custom' })).toMatchObject(frame);
});

test('a start pushes the end on, and an end never goes before the start', () => {
  expect(withStart(frame, new Date(2024, 2, 1, 8)).end).toBe(frame.end);
  // A start equal to the end already reaches it: 6 March 8:00 moves the end to 7 March 8:00.
  expect(withStart(frame, new Date(frame.end)).end).toBe(serverTime(new Date(2024, 2, 7, 8)));
  expect(withEnd(frame, new Date(frame.start))?.end).toBe(frame.start);
  expect(withEnd(frame, new Date(2024, 2, 4, 8))).toBeNull();
});
