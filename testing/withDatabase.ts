import '@/KorvaneLib/Database/registry';

import { databaseService } from '@/platform/database';
import { newUUID } from '@/platform/uuid';

/** Gives each test of the file an empty database with all tables. */
export function withDatabase(): void {
  const dbFileName = `${newUUID()}.db`;
  beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName }));
  afterEach(async () => {
    await databaseService.closeDatabaseConnection({});
    await databaseService.deleteDatabase({ dbFileName });
  });
}
