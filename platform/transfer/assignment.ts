import { databaseService, type UserDatabase } from '@/platform/database';
import { AgentError } from './AgentError';
import type { RequestHeaders } from './request';

/** What the app tells an agent: whose data, and as whom to ask. */
export interface AgentConfiguration {
  headers: RequestHeaders;
  dbFileName: string;
}

/** The same with the database in hand: the work is for this one to its end, whoever signs in meanwhile. */
export interface Assignment {
  headers: RequestHeaders;
  database: UserDatabase;
}

/** Refuses a call that lacks what a transfer needs, or that is about a database which isn't open. */
export function accept({ headers, dbFileName }: AgentConfiguration): Assignment {
  if (!headers?.Authorization) throw new AgentError('The access token is missing.');
  if (!dbFileName) throw new AgentError('The name of the user database is missing.');
  if (databaseService.dbFileName !== dbFileName)
    throw new AgentError(`The database ${dbFileName} isn't open.`);
  return { headers, database: databaseService.hold() };
}
