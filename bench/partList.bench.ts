/*
 * Measures the first page of the part list with 10,000 parts against 100. Each size has a file of
 * its own, and each round opens one, reads the page twice, times only the second read and closes
 * the file again.
 */
import { databaseService } from '@/platform/database';
import { compareMeasured, time } from './compare';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { tables } from '@/KorvaneLib/Database/registry';

const sizes = { large: 10_000, small: 100 };
const open = (size: number) =>
  databaseService.createDatabaseIfNotExists({ dbFileName: `benchParts${size}.db` });

beforeAll(async () => {
  for (const size of Object.values(sizes)) {
    await open(size);
    // The factor 7919 shuffles the names without repeating one: of 10,000 parts, index 1 is `Part
    // 7919` and index 2 `Part 5838`. In the large file every tenth part is inactive, which leaves
    // 9,000 active; the small one keeps all 100.
    await tables.Products.saveEntitiesLocally(
      Array.from({ length: size }, (_, index) => ({
        productID: `part ${index}`,
        name: `Part ${(index * 7919) % size}`,
        number: `P-${index}`,
        active: index % 10 === 9 && size > sizes.small ? 0 : 1,
        deleted: 0,
      })),
    );
    await databaseService.closeDatabaseConnection({});
  }
});
afterAll(async () => {
  for (const size of Object.values(sizes))
    await databaseService.deleteDatabase({ dbFileName: `benchParts${size}.db` });
});

async function firstParts(size: number): Promise<number> {
  const read = () => tables.Products.getProductsByFilters({}, { limit: LIST_MAX_LIMIT });
  await open(size);
  // The first read of a file fills its cache, as the start of the app has done.
  await read();
  const taken = await time(read);
  await databaseService.closeDatabaseConnection({});
  return taken;
}

test('the first rows of the part list', () =>
  compareMeasured('The part list of 10,000 parts, against 100', {
    ours: () => firstParts(sizes.large),
    bare: () => firstParts(sizes.small),
    goal: 1.5,
  }));
