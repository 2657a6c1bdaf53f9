/*
 * Turns the results of a download into a stored row first and a POST later, so a failed delivery
 * loses nothing. Rows go out one after another in the order they were stored, and each is deleted
 * only once its delivery has resolved. Every retry reads the table afresh, so it resumes at the
 * first row still there.
 */
import type { UserDatabase } from '@/platform/database';
import { sql } from '@/platform/database/sql';
import { delayTry } from '@/platform/delayInFront';
import type { Assignment } from '@/platform/transfer/assignment';
import { pace } from '@/platform/transfer/pace';
import { pause } from '@/platform/transfer/pause';
import { deliver, RequestError } from '@/platform/transfer/request';
import { statement } from '@/platform/transfer/statement';
import type { DownloadedList } from './DownloadRun';

const TABLE = 'SyncAgentConfirmation';

/** Keeps what the server is owed until it has answered, however often the app starts anew meanwhile. */
export const oweConfirmation = (
  database: UserDatabase,
  confirmationID: string,
  results: readonly DownloadedList[],
): Promise<void> =>
  database.transaction(async (operations) => {
    const lists = results.map(({ modelObjectName, mark, count, errorCodeID }) => ({
      ...{ modelObjectName, mark, count, errorCodeID },
    }));
    const body = JSON.stringify({ confirmationID, lists });
    await operations.updateEntitiesByQuery(
      statement(TABLE, sql`INSERT INTO "SyncAgentConfirmation" VALUES (${confirmationID}, ${body})`),
    );
  });

/**
 * The first failure rejects and leaves that row and all later ones stored.
 */
async function sendOwed({ headers, database }: Assignment, signal: AbortSignal): Promise<void> {
  const owed = await database.getEntitiesByQuery(
    statement(TABLE, sql`SELECT * FROM "SyncAgentConfirmation" ORDER BY "rowid"`),
  );
  for (const { confirmationID, body } of owed) {
    const receipt = { confirmationID: String(confirmationID) };
    await deliver('Mobile/Confirm', { method: 'POST', headers, body: String(body), signal }, receipt);
    await database.transaction((operations) => {
      // A cancel may come while the delivery is ending. Throwing before the delete keeps the row,
      // so the same body can go out again under the same confirmationID.
      if (signal.aborted) throw new RequestError('cancelled', 'The confirmation was cancelled.');
      return operations.deleteEntitiesByQuery(
        statement(TABLE, sql`DELETE FROM "SyncAgentConfirmation" WHERE "confirmationID" = ${confirmationID}`),
      );
    });
  }
}

/** Sends every confirmation owed. What can't be sent now goes with the next run. */
export async function sendConfirmations(assignment: Assignment, signal: AbortSignal): Promise<void> {
  // The closing null stands for a last try with no wait after it: two retry delays make three
  // tries.
  for (const [tries, milliseconds] of [...pace.retries, null].entries()) {
    try {
      await sendOwed(assignment, signal);
      return;
    } catch (error) {
      // Database errors, a cancel and a 401 end the tries at once, without rejecting.
      const mayPass = error instanceof RequestError && error.reason !== 'cancelled' && error.status !== 401;
      if (!mayPass || milliseconds === null) return;
    }
    await pause((end) => delayTry(end, milliseconds, tries === 0), signal);
  }
}
