import { driver } from './databaseDriver';
import { createDatabaseService } from './DatabaseService';
import { guarded } from './guardedDriver';
import { keepDamaged } from './damagedFiles';
import { createPlainDatabases, type PlainDatabase } from './PlainDatabase';

export type { SqlStatement as Statement } from './Connection';
export type * from './contract';
export { DatabaseClosedError, DatabaseInUseError, isDamaged, isDiskFull, StrayWriteError } from './errors';
export type { PlainDatabase } from './PlainDatabase';
export { holdWriting, resumeWriting } from './standstill';

const files = guarded(driver);
const plainDatabases = createPlainDatabases(files);

/** The user's database. */
export const databaseService = createDatabaseService(files);

/** Opens any other database file by its name, creating it when it is missing. */
export const openDatabase = (fileName: string): Promise<PlainDatabase> => plainDatabases.open(fileName);

/** Takes a damaged file out of the way. It is deleted only when a copy lies whole among the app's files. */
export const setAsideDatabase = (fileName: string): Promise<void> =>
  plainDatabases.remove(fileName, () => keepDamaged(files, fileName));

/** Deletes such a file. Whoever still has it open can't use it any more. */
export const deleteDatabaseFile = (fileName: string): Promise<void> => plainDatabases.remove(fileName);
