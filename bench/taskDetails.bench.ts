/*
 * Checks that reading a task's details hardly slows down as the company grows, by doing the same
 * in a large and a small database. Both files are filled once, and each measurement opens the one
 * it needs, finds the task and returns the average of 50 readings.
 */
import { readTaskDetails } from '@/app/tasks/details/readTaskDetails';
import { smallSize } from '@/devserver/sample/Sample';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { compareMeasured } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const [large, small] = ['benchTaskLarge.db', 'benchTaskSmall.db'];
const OPENINGS = 50;

beforeAll(async () => {
  await openLargeCompany(large);
  await databaseService.closeDatabaseConnection({});
  await openLargeCompany(small, smallSize);
});
// Only the small company is still open at the end of a full round, so the large file just needs
// deleting.
afterAll(async () => {
  await closeLargeCompany(small);
  await databaseService.deleteDatabase({ dbFileName: large });
});

/** The milliseconds of one opening, of a task that both companies have with a photo, a part and an assignee. */
const openingIn = (dbFileName: string) => async () => {
  // The tables read from whichever database is open, so every measurement has to switch files
  // first.
  await databaseService.closeDatabaseConnection({});
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  const [first] = await tables.Tasks.db.getData2<{ taskID: string }>(
    'Tasks',
    sql`SELECT taskID FROM Tasks WHERE taskExternalMessagingID = 20000 LIMIT 1`,
  );
  const [task] = await tables.Tasks.getTaskViewsByIDs([first!.taskID]);
  // This reading makes sure that the task has its one file, and it keeps the first, colder reading
  // out of the time.
  expect((await readTaskDetails(task!)).files).toHaveLength(1);
  const start = performance.now();
  for (let count = 0; count < OPENINGS; count += 1) await readTaskDetails(task!);
  return (performance.now() - start) / OPENINGS;
};

test("a task's details", () =>
  compareMeasured("A task's details among 60,000 tasks, against the small company", {
    ours: openingIn(large),
    bare: openingIn(small),
    goal: 1.2,
  }));
