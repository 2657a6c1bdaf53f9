/*
 * Measures the query for a person's open jobs among 5,000 against fetching the same rows by their
 * ids, which leaves out the work of finding them. The setup stores a small set of current jobs and
 * a long history, with four assignments for each job.
 */
import dayjs from 'dayjs';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { databaseService } from '@/platform/database';
import { compare } from './compare';
import { closeLargeCompany } from './largeCompany';

const dbFileName = 'benchJobs.db';
const JOBS = 5000;
/** The rest are history. */
const CURRENT = 300;

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  const numbers = Array.from({ length: JOBS }, (_, number) => number);
  // Current jobs start within the last 20 days, the others at least 40 days back: number 299
  // started 19 days ago, number 300 was 340 days ago, and number 1500 is back at 40.
  const dayOf = (number: number) =>
    dayjs().subtract(number < CURRENT ? number % 20 : 40 + (number % 1500), 'day');
  await tables.Client.saveEntityLocally({ clientID: 'client', name: 'Client' });
  await tables.Jobs.saveEntitiesLocally(
    numbers.map((number) => ({
      jobID: `job ${number}`,
      name: `Job ${number}`,
      clientID: 'client',
      regionID: 'region',
      cancelled: false,
      startDate: serverTime(dayOf(number).toDate()),
      runOverEndDate: serverTime(dayOf(number).add(3, 'day').toDate()),
    })),
  );
  // Four people in a row share each job, so `employee 0` is on those whose number leaves 0, 37, 38
  // or 39 when divided by 40. That makes 29 of the 300 current jobs. The lines of the history are
  // all completed.
  await tables.Assignments.saveEntitiesLocally(
    numbers.flatMap((number) =>
      [0, 1, 2, 3].map((line) => ({
        assignmentID: `line ${number} ${line}`,
        jobID: `job ${number}`,
        employeeID: `employee ${(number + line) % 40}`,
        cancelled: false,
        completed: number >= CURRENT,
      })),
    ),
  );
});
afterAll(() => closeLargeCompany(dbFileName));

test('the open jobs of a person', async () => {
  const ours = () => tables.Jobs.getJobsOpen('employee 0', 'region', '', false, LIST_MAX_LIMIT);
  const shownIDs = (await ours()).map(({ jobID }) => jobID);
  // A short page would make both sides cheaper and the comparison meaningless, so it fails here.
  expect(shownIDs).toHaveLength(LIST_MAX_LIMIT);
  await compare('The first open jobs among 5,000, against reading those rows by their ids', {
    ours,
    bare: () => tables.Jobs.getSelectionListItemsByIDs(shownIDs),
    goal: 1.5,
    rounds: 51,
  });
});
