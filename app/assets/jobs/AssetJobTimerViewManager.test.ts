/*
 * Checks how a booking of an asset on a job gets its days, how it is saved and how it is found
 * again. The first tests run the date functions on fixed days in May 2024. The later ones save
 * through AssetJobTimerViewManager or straight into the tables, then read back from the database,
 * so they cover the queries as well.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { inOrder, setDateOrTime, type TimeSpan } from '@/app/kit/dates/timeSpan';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetJobFilters } from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import { withDatabase } from '@/testing/withDatabase';
import { AssetJobTimerViewManager, type Booking, daysOnJob, inWholeDays } from './AssetJobTimerViewManager';

withDatabase();

/**
 * Leaves out month and seconds, so the end of a day reads as 23:59.
 */
const shown = ({ start, end }: TimeSpan) => [start, end].map((time) => time.format('D HH:mm')).join(' to ');
const may = (day: number, time = '10:00') => `2024-05-${day}T${time}`;

// On the 15th the first job is running, so it starts today and ends on the 20th, as the run-over
// date goes before the estimated 16th. The second is still to come and the third is over, so both
// keep their own days. Without dates, today is first and last day alike.
test.each([
  [{ startDate: may(10), estimatedEndDate: may(16), runOverEndDate: may(20) }, '15 00:00 to 20 23:59'],
  [{ startDate: may(17), estimatedEndDate: may(18) }, '17 00:00 to 18 23:59'],
  [{ startDate: may(10), estimatedEndDate: may(12) }, '10 00:00 to 12 23:59'],
  [{}, '15 00:00 to 15 23:59'],
])('on the 15th, a booking on %j runs %s', (job, days) => {
  expect(shown(daysOnJob(job, dayjs(may(15))))).toBe(days);
});

test('a start after the end takes the end to the close of that day', () => {
  const before = { start: dayjs(may(10, '00:00')), end: dayjs(may(12, '23:59')) };
  // The start jumps from the 10th to the 20th, past the end on the 12th.
  const picked = setDateOrTime(before, { side: 'start', mode: 'date' }, dayjs(may(20, '23:30')), false)!;
  // The new end is the close of the start's day and isn't worked out from the picked end, so a
  // time as late as 23:30 can't push it into the 21st.
  expect(shown(inWholeDays(before, inOrder(picked)))).toBe('20 00:00 to 20 23:59');
});

test('a booking is listed once from either side, and passes the filters that fit it', async () => {
  const asset = { assetID: 'a', unitID: 'EX-1', description: 'Digger', deleted: 0 };
  const job = { jobID: 'j', name: 'Long trench' };
  await tables.Asset.saveEntitiesLocally([asset]);
  await tables.Jobs.saveEntitiesLocally([job]);
  // The asset is in two groups, so a query that joined them carelessly would give the booking
  // twice.
  await tables.AssetGroupAssetTable.saveEntitiesLocally(
    ['g', 'h'].map((id) => ({ assetGroupAssetID: id, assetGroupID: id, assetID: 'a' })),
  );
  const around = { start: dayjs().subtract(1, 'hour'), end: dayjs().add(1, 'hour') };
  await AssetJobTimerViewManager.save(
    [await AssetJobTimerViewManager.getNewRecord(asset, job, 'user')],
    around,
  );
  const count = async (filters: AssetJobFilters, search = '') =>
    (await tables.Asset.getAssetJobTimers({ jobID: 'j' }, search, filters)).length;

  // The words of the search match in either case and in another order than in the name.
  const rows = await tables.Asset.getAssetJobTimers({ assetID: 'a' }, 'TRENCH long');
  expect(rows).toMatchObject([{ jobName: 'Long trench', assetUnitID: 'EX-1' }]);
  // Both groups fit and the row still counts once. From the job's side the search finds the asset
  // by its description.
  expect(
    await count({ today: true, hideComplete: true, assetGroups: [{ id: 'g' }, { id: 'h' }] }, 'digger'),
  ).toBe(1);
  expect(await count({ assetGroups: [{ id: 'other' }] })).toBe(0);

  // These rows come from the query and have no unsaved part, so save edits the stored timer. The
  // start is now half an hour ahead.
  await AssetJobTimerViewManager.save(rows, { ...around, start: dayjs().add(30, 'minute') });
  // The job's one assignment is complete, which is what hideComplete goes by.
  await tables.Assignments.saveEntitiesLocally([
    { assignmentID: 's', jobID: 'j', completed: 1, cancelled: 0 },
  ]);
  // Without filters the booking is still there. The today filter drops it because it hasn't begun
  // yet, even if it starts later the same day.
  expect([await count({}), await count({ today: true }), await count({ hideComplete: true })]).toEqual([
    1, 0, 0,
  ]);
});

test('a booking that the office has moved stays there, unless the person picks other days', async () => {
  const opened = { timerID: 't', start: may(10), end: may(12) };
  // Holds the days as the editor opened them, while the stored timer already has the office's 20
  // to 22.
  const booking = { ...opened, jobName: null, jobStartDate: null, jobRunOverEndDate: null } as Booking;
  const moved = { start: may(20), end: may(22) };
  await tables.Timers.saveEntityLocally({ ...opened, ...moved });
  const span = { start: dayjs(opened.start), end: dayjs(opened.end) };
  const save = async (days: TimeSpan) => {
    await AssetJobTimerViewManager.save([booking], days);
    const { start, end } = (await tables.Timers.getEntity('t'))!;
    return shown({ start: dayjs(start), end: dayjs(end) });
  };
  // The span equals the opened days, so there is no change to write and the office's days stay.
  expect(await save(span)).toBe('20 10:00 to 22 10:00');
  // Just the end was picked, yet the start goes back from the 20th to the 10th: the two sides are
  // written as a pair, so the result is the span that the person saw.
  expect(await save({ ...span, end: dayjs(may(24)) })).toBe('10 10:00 to 24 10:00');
});

test('of more bookings than a list holds, the latest are shown', async () => {
  await tables.Asset.saveEntityLocally({ assetID: 'a', unitID: 'EX-1' });
  await tables.Jobs.saveEntityLocally({ jobID: 'j' });
  // One day more than the limit, in rising order, so exactly one booking has to fall out.
  const days = Array.from({ length: LIST_MAX_LIMIT + 1 }, (_, day) => dayjs('2024-01-01').add(day, 'day'));
  const bookings = days.map((day, index) => ({
    timerID: `${index}`,
    start: day.format(),
    end: day.format(),
  }));
  await tables.Timers.saveEntitiesLocally(bookings);
  // Each timer needs both links, one to the asset and one to the job, to count as a booking.
  await tables.TimerAssociations.saveEntitiesLocally(
    bookings.flatMap(({ timerID }) => [
      { timerAssociationID: `a${timerID}`, timerID, entityTypeID: EntityTypeID.assets, entityID: 'a' },
      { timerAssociationID: `j${timerID}`, timerID, entityTypeID: EntityTypeID.JOBS, entityID: 'j' },
    ]),
  );
  const shown = await tables.Asset.getAssetJobTimers({ assetID: 'a' });
  // The earliest booking, at index 0, is the one left out. The rest still come with the oldest
  // first, so the limit must cut from the early end without turning the order round.
  expect(shown.map(({ timerID }) => timerID)).toEqual(bookings.slice(1).map(({ timerID }) => timerID));
});
