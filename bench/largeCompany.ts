/*
 * Fills a database file with generated sample data and removes it again, for the benchmarks that
 * need a company of realistic size. A caller opens it in `beforeAll` and closes it in `afterAll`
 * under the same name.
 */
import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '@/devserver/sample';
import { largeSize } from '@/devserver/sample/Sample';
import '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const BATCH = 1000;

/** A user's database with the large sample company in it: 20,000 assets, 20,000 work orders, 60,000 tasks. */
export async function openLargeCompany(dbFileName: string, size = largeSize): Promise<void> {
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  const users = sampleAccounts(true).filter((account) => account.shardIDs.includes(tenants.scale));
  const { shared } = makeSample(tenants.scale, size, users);
  for (const { tableName, modelObject } of databaseService.schema) {
    // A table for which the sample has no rows stays empty.
    const rows = shared[modelObject as keyof typeof shared] ?? [];
    // Rows go in by slices, the last one shorter: 2,500 rows make calls of 1000, 1000 and 500.
    for (let start = 0; start < rows.length; start += BATCH) {
      await databaseService.mergeEntities({ tableName, entities: rows.slice(start, start + BATCH) });
    }
  }
}

export async function closeLargeCompany(dbFileName: string): Promise<void> {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName });
}
