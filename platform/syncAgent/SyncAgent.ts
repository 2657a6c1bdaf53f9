import { trackEvent } from '@/platform/analytics';
import { delayInFront } from '@/platform/delayInFront';
import { AgentError } from '@/platform/transfer/AgentError';
import { accept, type AgentConfiguration, type Assignment } from '@/platform/transfer/assignment';
import { RequestError } from '@/platform/transfer/request';
import { newUUID } from '@/platform/uuid';
import { oweConfirmation, sendConfirmations } from './confirmations';
import { DownloadRun, type DownloadedList } from './DownloadRun';
import { SyncAgentErrorCode, SyncErrorCode } from './errorCodes';
import { syncEvents, type SyncEvents } from './events';

export interface SyncConfiguration extends AgentConfiguration {
  /** Whether the server is told at the end what has arrived. */
  debugConfirmSync: boolean;
}

const UNAUTHORIZED = 401;

/** Brings the server's data to the device: one run at a time, told by `syncEvents`. */
export class SyncAgent {
  private run: DownloadRun | null = null;
  /** Settles when nothing of any run is going on. */
  private ended: Promise<void> = Promise.resolve();
  private confirmed: Promise<void> = Promise.resolve();
  private confirming = new AbortController();

  /** Resolves when the run has begun; its events come later. */
  async startSync(configuration: SyncConfiguration): Promise<void> {
    const { headers: instructions, database } = accept(configuration);
    // The lists are meant for the agent alone. A hundred requests would each carry all their names.
    const { modelObjects = '', ...headers } = instructions;
    const assignment = { headers, database };
    const lists = [...new Set(modelObjects.split(',').map((name) => name.trim()))].filter(Boolean);
    if (lists.length === 0) throw new AgentError('There is nothing to download.');
    if (this.run) throw new AgentError('A download is already running.');

    let completedCount = 0;
    const totalCount = lists.length;
    const run: DownloadRun = new DownloadRun({
      ...assignment,
      lists,
      onProgress: () =>
        this.emit(run, 'SyncAgent.modelObjectInProgress', { lastUpdated: new Date().toISOString() }),
      onCompleted: (list, companions, hasNews) => {
        for (const modelObjectName of companions) {
          this.emit(run, 'SyncAgent.modelObjectCompleted', {
            completedCount,
            totalCount,
            modelObjectName,
            hasNews,
          });
        }
        completedCount += 1;
        const counts = { completedCount, totalCount };
        this.emit(run, 'SyncAgent.modelObjectCompleted', { ...counts, modelObjectName: list, hasNews });
      },
    });
    this.run = run;
    this.ended = this.ended.then(() => this.follow(run, assignment, configuration.debugConfirmSync));
  }

  /** Afterwards the agent writes nothing more and reports nothing more. */
  async cancelSync(): Promise<void> {
    this.run?.cancel();
    this.run = null;
    this.confirming.abort();
    this.confirming = new AbortController();
    await Promise.all([this.ended, this.confirmed]);
  }

  private emit<E extends keyof SyncEvents>(run: DownloadRun, event: E, payload: SyncEvents[E]): void {
    if (this.run === run) syncEvents.emit(event, payload);
  }

  private async follow(run: DownloadRun, assignment: Assignment, confirms: boolean): Promise<void> {
    // Whoever starts a run gets the time to listen first.
    await new Promise<void>((resolve) => void delayInFront(resolve));
    this.emit(run, 'SyncAgent.stateChange', undefined);
    const startTime = new Date().toISOString();
    try {
      const results = await run.download();
      const confirmationID = newUUID();
      if (confirms) await this.confirm(run, assignment, confirmationID, results);
      const failureCount = results.filter((result) => result.errorCodeID !== SyncErrorCode.ERROR_NONE).length;
      this.end(run, 'SyncAgent.syncComplete', {
        startTime,
        endTime: new Date().toISOString(),
        confirmationID,
        successCount: results.length - failureCount,
        failureCount,
        data: results,
      });
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error);
      const { SAS_TOKEN_ERROR, GET_REQUEST_ERROR } = SyncAgentErrorCode;
      if (error instanceof RequestError && error.status === UNAUTHORIZED) {
        const additionalProperties = { errorCode: UNAUTHORIZED };
        const syncAgentErrorCode = SAS_TOKEN_ERROR;
        this.end(run, 'SyncAgent.syncFailed', { message, syncAgentErrorCode, additionalProperties });
      } else this.end(run, 'SyncAgent.syncFailed', { message, syncAgentErrorCode: GET_REQUEST_ERROR });
    }
  }

  /** The last word of a run. A listener may start the next one in its very call. */
  private end<E extends keyof SyncEvents>(run: DownloadRun, event: E, payload: SyncEvents[E]): void {
    // By itself, so that a listener's fault isn't taken for one of the run.
    queueMicrotask(() => {
      if (this.run !== run) return;
      this.run = null;
      syncEvents.emit(event, payload);
    });
  }

  /** Nobody waits for the server's receipt: the rows are here. */
  private async confirm(
    run: DownloadRun,
    assignment: Assignment,
    confirmationID: string,
    results: readonly DownloadedList[],
  ): Promise<void> {
    try {
      await oweConfirmation(assignment.database, confirmationID, results);
    } catch (error) {
      trackEvent('database_error', {
        errorMessage: `A download's confirmation could not be kept: ${String(error)}`,
      });
    }
    if (this.run !== run) return;
    const { signal } = this.confirming;
    this.confirmed = this.confirmed.then(() => sendConfirmations(assignment, signal));
  }
}
