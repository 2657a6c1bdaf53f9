import { databaseService } from '../database';
import type { DatabaseOperations } from '../database';
import { AgentError } from './AgentError';

/** The database that a transfer works for is no longer the open one. */
export class DatabaseChangedError extends Error {
  override readonly name = 'DatabaseChangedError';
}

/** What every transfer is told: whose data, and as whom to ask. */
export interface AgentConfiguration {
  headers: Readonly<Record<string, string>>;
  dbFileName: string;
}

/** Refuses a call that lacks what a transfer needs, or that is about a database which isn't open. */
export function checkConfiguration({ headers, dbFileName }: AgentConfiguration): void {
  if (!headers?.Authorization) throw new AgentError('The access token is missing.');
  if (!dbFileName) throw new AgentError('The name of the user database is missing.');
  if (databaseService.dbFileName !== dbFileName)
    throw new AgentError(`The database ${dbFileName} isn't open.`);
}

/**
 * A transaction in this very database. Another user may have signed in since the transfer began: what belongs to
 * one must never get into the other's file.
 */
export function inUserDatabase<T>(
  dbFileName: string,
  work: (operations: DatabaseOperations) => Promise<T>,
): Promise<T> {
  const check = () => {
    if (databaseService.dbFileName !== dbFileName) {
      throw new DatabaseChangedError(`The database ${dbFileName} was closed.`);
    }
  };
  check();
  return databaseService.transaction((operations) => {
    check();
    return work(operations);
  });
}
