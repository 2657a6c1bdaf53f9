/*
 * Runs sendWeek against a test server in three stages: with no connection, with one entry refused,
 * and with a file upload still under way. The same two entries go through all of them, so each
 * stage starts from what the one before left behind, and their order matters.
 */
import dayjs from 'dayjs';

import { SUBMITTED, UNSUBMITTED } from '@/app/constants/timers';
import type { DevServer } from '@/devserver/startServer';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { saveFile } from '@/platform/files';
import { forceReachable } from '@/platform/reachability';
import { closeTestServer, openTestServer, signIn } from '@/testing/signedInSession';
import { isStillToSubmit, sendWeek, type WeekTimer } from './submitWeek';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
});

afterEach(() => closeTestServer(server));

test('a week is with the office once it has taken every entry', async () => {
  await signIn('tech@sample.test');
  const { Timers } = tables;
  const start = dayjs().startOf('day');
  const entry = async (hour: number) => {
    const timer = {
      ...(await Timers.getNewRecord()),
      start: serverTime(start.add(hour, 'hour').toDate()),
      end: serverTime(start.add(hour + 1, 'hour').toDate()),
      status: SUBMITTED,
    };
    // sendWeek passes on only the table name and the timerID, so the row itself has to be saved
    // first.
    await Timers.saveEntity(timer);
    return { ...timer, conflict: false } as unknown as WeekTimer;
  };
  forceReachable(false);
  // Its status makes it count as still to submit, so hasArrived is true even offline: only
  // submitted entries are waited for.
  const unready = { ...(await entry(6)), status: UNSUBMITTED };
  expect(await sendWeek([unready])).toMatchObject({ hasArrived: true });
  const week = [await entry(8), await entry(10)];
  // The two submitted entries are unsent without a refusal, which is what turns hasArrived false.
  expect(await sendWeek([...week, unready])).toMatchObject({ hasArrived: false });
  const offline = await sendWeek(week);
  expect(offline).toMatchObject({ hasArrived: false });
  expect(offline.timers.filter(isStillToSubmit)).toEqual([]);

  const [refused, taken] = week.map(({ timerID }) => timerID!);
  server.faults.add({ kind: 'refuse', entityID: refused, message: 'Not on this job.', times: 0 });
  forceReachable(true);
  // Sending again changes nothing while the fault stands: one entry keeps its refusal, the other
  // stays taken.
  for (let press = 0; press < 3; press++) {
    const { timers } = await sendWeek(week);
    expect(timers.filter(isStillToSubmit)).toMatchObject([{ timerID: refused, refusal: 'Not on this job.' }]);
  }
  expect(server.company('1001').find('timers', taken!)).toBeTruthy();

  server.faults.clear();
  // Nobody waits for a photo that happens to be on its way.
  await saveFile('photo', Buffer.from('photo').toString('base64'), 'png', false);
  await tables.File.saveEntity({
    ...(await tables.File.getNewRecord()),
    fileID: 'photo',
    fileExtension: 'png',
  });
  server.faults.add({ kind: 'delay', path: 'MobileAsync/Data/files/', milliseconds: 4000 });
  const { timers, hasArrived } = await sendWeek(week);
  expect([hasArrived, timers.filter(isStillToSubmit)]).toEqual([true, []]);
  // What is still pending is the delayed photo, and it hasn't held the week back.
  expect(await KorvaneNativePost.getPendingCounts()).toMatchObject({ total: 1 });
});
