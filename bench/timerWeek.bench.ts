import dayjs from 'dayjs';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { store } from '@/app/store/store';
import { readWeek } from '@/app/time/week/readWeek';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { withDatabase } from '@/testing/withDatabase';
import { compare } from './compare';

const lastWeek = dayjs().startOf('week').subtract(1, 'week');

/** Three timers a day, each on a job. */
async function addHistory(employeeID: string, days: number) {
  const timers = Array.from({ length: days * 3 }, (_, index) => {
    const start = dayjs()
      .startOf('day')
      .subtract(Math.floor(index / 3), 'day')
      .hour(7 + 3 * (index % 3));
    const end = start.add(2, 'hour');
    return {
      timerID: `${employeeID} ${index}`,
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

const open = (employeeID: string) => () =>
  Promise.all([
    readWeek(employeeID, lastWeek, store.getState().taskCellLayout),
    tables.Timers.getRunningTimers(employeeID),
  ]);

withDatabase();

test('a week of timers', async () => {
  await addHistory('veteran', 5 * 365);
  await addHistory('newcomer', 31);
  await compare('A week of timers, five years of history against one month', {
    ours: open('veteran'),
    bare: open('newcomer'),
    goal: 1.2,
  });
});
