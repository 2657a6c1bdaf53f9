import { driver } from './databaseDriver';
import { createDatabaseService } from './DatabaseService';
import { guarded } from './guardedDriver';
import { createPlainDatabases, type PlainDatabase } from './PlainDatabase';

export type { SqlStatement as Statement } from './Connection';
export type * from './contract';
export { DatabaseClosedError, DatabaseInUseError, isDiskFull, StrayWriteError } from './errors';
export type { PlainDatabase } from './PlainDatabase';
export { holdWriting, resumeWriting } from './standstill';

const files = guarded(driver);
const plainDatabases = createPlainDatabases(files);

/** The user's database. */
export const databaseService = createDatabaseService(files);

/** Opens any other database file by its name, creating it when it is missing. */
export const openDatabase = (fileName: string): Promise<PlainDatabase> => plainDatabases.open(fileName);

/** Deletes such a file. Whoever still has it open can't use it any more. */
export const deleteDatabaseFile = (fileName: string): Promise<void> => plainDatabases.remove(fileName);
