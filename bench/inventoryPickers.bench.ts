/*
 * Prints how long the inventory queries take in the large company, with no bare side and no goal
 * to meet. The first test covers the lists of work orders and jobs for checking out and in, the
 * second the query for unbooked tasks. Both give the best of three timed reads.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { tables } from '@/KorvaneLib/Database/registry';
import { getUnbookedTasksQuery } from '@/KorvaneLib/Database/tables/inventory/associatedProductQueries';
import type { JobListRequest } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import { sql } from '@/platform/database/sql';
import { time } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchInventoryPickers.db';
/**
 * Set in `beforeAll`, after the table of cases has been built; the cases therefore read it inside
 * their functions, when they run.
 */
let person: JobListRequest;
beforeAll(async () => {
  await openLargeCompany(file);
  person = (await tables.Jobs.db.getItemByQuery2<JobListRequest>(
    'Employee',
    sql`SELECT employeeID, regionID FROM Employee`,
  ))!;
});
afterAll(() => closeLargeCompany(file));

const page = { limit: LIST_MAX_LIMIT };

test.each([
  ['work orders to check out to', () => tables.WorkOrders.getWorkOrdersForInventoryCheckout(page)],
  ['work orders to check in from', () => tables.WorkOrders.getWorkOrdersForInventoryCheckin(null, page)],
  ['jobs to check out to', () => tables.Jobs.getJobsForInventoryCheckOut(person, '')],
  ['jobs to check in from', () => tables.Jobs.getJobsForInventoryCheckIn()],
])('the first %s', async (what, read: () => Promise<unknown[]>) => {
  // This read gives the count for the printed line and warms the cache before the timed ones.
  const { length } = await read();
  // The minimum is the run least disturbed by other work on the machine.
  const best = Math.min(await time(read), await time(read), await time(read));
  process.stdout.write(`The first ${length} ${what}, in the large company: ${best.toFixed(1)} ms\n`);
});

// Each download of all lists ends with this question.
test('the tasks of which others may have used what was taken here', async () => {
  const { db, tableName } = tables.AssociatedProducts;
  // One row in a hundred gets the same fresh `modDate`, as if a download had just changed it. The
  // update stays in the database, which is why this test comes after the pickers.
  const now = Date.now();
  await db.updateEntities(
    tableName,
    sql`UPDATE AssociatedProducts SET modDate = ${now} WHERE rowid % 100 = 0`,
  );
  const read = () => db.getData2(tableName, getUnbookedTasksQuery());
  const best = Math.min(await time(read), await time(read), await time(read));
  process.stdout.write(
    `What news may have changed of the parts taken here, in the large company: ${best.toFixed(1)} ms\n`,
  );
});
