import { createDatabaseService } from './DatabaseService';
import { driver } from './databaseDriver';
import { openPlainDatabase, type PlainDatabase } from './PlainDatabase';

export type * from './contract';
export { DatabaseError, DatabaseInUseError } from './errors';
export type { PlainDatabase, Statement } from './PlainDatabase';

/** The user's database. */
export const databaseService = createDatabaseService(driver);

/** Opens any other database file by its name, creating it when it is missing. */
export const openDatabase = (fileName: string): Promise<PlainDatabase> => openPlainDatabase(driver, fileName);

/** Deletes a closed database file. */
export const deleteDatabaseFile = (fileName: string): Promise<void> => driver.remove(fileName);
