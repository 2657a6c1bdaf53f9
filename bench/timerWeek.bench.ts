/*
 * Checks that reading one week of timers takes about as long after five years of history as after
 * one month. Each history has its own database file, filled before the test and deleted after it.
 * inHistory opens a file, does the work and closes it again, both for filling and for measuring,
 * so one file is open at a time.
 */
import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { store } from '@/app/store/store';
import { readWeek } from '@/app/time/week/readWeek';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';
import { compareMeasured, time } from './compare';

/**
 * In days: 1,825 against 31, which at three a day makes 5,475 timers against 93.
 */
const [YEARS, MONTH] = [5 * 365, 31];
const histories = [YEARS, MONTH];
const fileOf = (days: number) => ({ dbFileName: `benchTimers${days}.db` });
const employeeID = 'employee';
/**
 * It begins at most 13 days ago, so both histories cover the whole week with the same timers.
 */
const lastWeek = dayjs().startOf('week').subtract(1, 'week');

/** Three timers a day, each on a job. */
async function addHistory(days: number) {
  const timers = Array.from({ length: days * 3 }, (_, index) => {
    // Timer 4 lies Math.floor(4 / 3) = 1 day back and starts at 7 + 3 * 1 = 10 o'clock. The starts
    // are three hours apart and a timer lasts two, so none overlap.
    const start = dayjs()
      .startOf('day')
      .subtract(Math.floor(index / 3), 'day')
      .hour(7 + 3 * (index % 3));
    const end = start.add(2, 'hour');
    return {
      timerID: `timer ${index}`,
      employeeID,
      start: serverTime(+start),
      end: serverTime(+end),
    };
  });
  await tables.Employee.saveEntityLocally({ employeeID });
  await tables.Timers.saveEntitiesLocally(timers);
  await tables.TimerAssociations.saveEntitiesLocally(
    timers.map(({ timerID }) => ({
      timerAssociationID: timerID,
      timerID,
      entityTypeID: EntityTypeID.JOBS,
      entityID: 'job',
    })),
  );
}

const read = () =>
  Promise.all([
    readWeek(employeeID, lastWeek, store.getState().taskCellLayout),
    tables.Timers.getRunningTimers(employeeID),
  ]);

async function inHistory<Result>(days: number, work: () => Promise<Result>): Promise<Result> {
  await databaseService.createDatabaseIfNotExists(fileOf(days));
  // The file is closed even when the work fails, so the next history does not meet an open
  // connection.
  return work().finally(() => databaseService.closeDatabaseConnection({}));
}

beforeAll(async () => {
  for (const days of histories) await inHistory(days, () => addHistory(days));
});
afterAll(async () => {
  for (const days of histories) await databaseService.deleteDatabase(fileOf(days));
});

test('a week of timers', () => {
  // The first read of a file that was just opened fills its cache.
  const measured = (days: number) => () => inHistory(days, () => read().then(() => time(read)));
  return compareMeasured('A week of timers, five years of history against one month', {
    ours: measured(YEARS),
    bare: measured(MONTH),
    goal: 1.2,
    rounds: 51,
  });
});
