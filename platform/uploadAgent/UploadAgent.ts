import { databaseService, DatabaseClosedError, isDamaged, type UserDatabase } from '@/platform/database';
import { delayInFront } from '@/platform/delayInFront';
import { AgentError } from '@/platform/transfer/AgentError';
import { accept, type AgentConfiguration, type Assignment } from '@/platform/transfer/assignment';
import { deliver, hurryRequests, RequestError } from '@/platform/transfer/request';
import { postEvents, type PostEvents } from './events';
import { Contents } from './Contents';
import {
  findReadable,
  planUpload,
  readQueue,
  type QueueDatabase,
  unsentRows,
  type UploadPlan,
} from './queue';
import { entityOf, type QueuedRecord, rowKey, type RowName, versionOf } from './QueuedRecord';
import type { UploadRefusal } from './UploadRefusal';
import { messageOf, UploadPass, type OpenFile } from './UploadPass';

/** The server can't be reached or is busy: the next pass will do. */
const isTemporary = (error: unknown): error is RequestError =>
  error instanceof RequestError && error.reason !== 'refused';

export interface ClosedRecord extends Pick<
  QueuedRecord,
  'kind' | 'id' | 'modDate' | 'entityType' | 'entityID'
> {
  /** Why, in the server's words. */
  message: string;
  /** How many records of the same row are queued. */
  edits: number;
}

/** Sends the user's queued changes: one pass at a time, told by `postEvents`. */
export class UploadAgent {
  /** The running pass. `announced`: somebody listens to it. */
  private pass: { announced: boolean } | null = null;
  /** Set when the last pass ended early, so that records may have arrived without an answer. */
  private cutOff: { assignment: Assignment; refusal: UploadRefusal } | null = null;
  /** What was refused since there was last new hope, by the records' versions. */
  private readonly tried = new Map<string, UploadRefusal>();
  /** Those of `database`. */
  private contents = this.newContents();
  private database: UserDatabase | null = null;

  constructor(private readonly openFile: OpenFile) {}

  /** `initialStart` tells the caller to listen: a pass begins, or one that nobody listens to. Its events come later. */
  async start(configuration: AgentConfiguration): Promise<{ initialStart: boolean }> {
    const assignment = accept(configuration);
    const initialStart = !this.pass?.announced;
    if (this.pass) this.pass.announced = true;
    else this.begin(assignment, true);
    return { initialStart };
  }

  /** Whether a photo or a film is on its way. */
  isSendingContents(): boolean {
    return this.contents.isSending;
  }

  /** Waits for the contents that have been left behind by the passes; false when there were none. */
  settleContents(): Promise<boolean> {
    return this.contents.settle();
  }

  /** Support asks for everything, also for what rests after its refusals. */
  async sendPendingPosts(configuration: AgentConfiguration): Promise<void> {
    const assignment = accept(configuration);
    this.tryAll();
    if (!this.pass) this.begin(assignment, false);
  }

  /** There is new hope: the next pass also sends what rests after its refusals, and what hangs begins anew. */
  tryAll(): void {
    this.tried.clear();
    hurryRequests();
  }

  /** Records whose answer was lost are confirmed when they are sent again. */
  notifyPostObjectResultReady(): void {
    if (this.cutOff && !this.pass) this.begin(this.cutOff.assignment, true);
  }

  /** `due` is what a pass would send now. */
  async getPendingCounts(): Promise<{ total: number; waiting: number; due: number }> {
    const { total, waiting, due } = await this.plan(databaseService);
    return { total, waiting, due: due.length };
  }

  /** Why records are still queued: those refused since `tryAll` or the start of the app, and all after a cut. */
  async getRefusals(): Promise<UploadRefusal[]> {
    const { refusals } = await this.plan(databaseService);
    return this.cutOff ? [...refusals, this.cutOff.refusal] : refusals;
  }

  /** Those of these rows that the server doesn't have as they are here, by their ids, and why, if it has refused them. */
  async getUnsent(rows: readonly RowName[]): Promise<Map<string, UploadRefusal | null>> {
    const unsent = unsentRows(await databaseService.transaction(readQueue), this.tried);
    return new Map(
      rows.flatMap(({ tableName, id }) => {
        const refusal = unsent.get(rowKey(tableName, id));
        return refusal === undefined ? [] : [[id, refusal]];
      }),
    );
  }

  /** The records that were refused because their row is closed, or was deleted. */
  async getClosedRecords(): Promise<ClosedRecord[]> {
    const queue = await databaseService.transaction(readQueue);
    return queue.flatMap((record) => {
      const refusal = this.tried.get(versionOf(record));
      if (refusal?.reason !== 'closed') return [];
      const edits = queue.filter((other) => entityOf(other) === entityOf(record)).length;
      const { kind, id, modDate, entityType, entityID } = record;
      return [{ kind, id, modDate, entityType, entityID, message: refusal.message, edits }];
    });
  }

  /** Settles when the server has the backup; "processed" follows. */
  async startAppDataBackup(configuration: AgentConfiguration): Promise<{ started: boolean }> {
    const { headers, database } = accept(configuration);
    const { posts, patches } = await database.transaction((operations) => operations.getPostables());
    const body = JSON.stringify({ posts, patches });
    const receipt = { records: posts.length + patches.length };
    try {
      await deliver('MobileAsync/Data/backup', { method: 'POST', headers, body }, receipt);
    } catch (error) {
      throw new AgentError(messageOf(error), error instanceof RequestError ? error.status : undefined);
    }
    setTimeout(() => postEvents.emit('AppDataBackupAgent.processed', undefined));
    return { started: true };
  }

  private async plan(database: QueueDatabase): Promise<UploadPlan & { damage: unknown }> {
    let damage: unknown = null;
    const queue = await database
      .transaction((operations) => readQueue(operations))
      .catch((error: unknown) => {
        if (!isDamaged(messageOf(error))) throw error;
        damage = error;
        return database.transaction(async (operations) =>
          readQueue(operations, await findReadable(operations)),
        );
      });
    return { ...planUpload(queue, this.tried, this.contents), damage };
  }

  private newContents(): Contents {
    return new Contents((hasArrived) => postEvents.emit('PostAgent.contentSettled', { hasArrived }));
  }

  private begin(assignment: Assignment, announced: boolean): void {
    if (this.database !== assignment.database) {
      // Somebody else has signed in, whose photos wait for nobody's.
      this.contents.stop();
      this.contents = this.newContents();
      this.database = assignment.database;
    }
    this.pass = { announced };
    this.cutOff = null;
    // Whoever starts a pass gets the time to listen first.
    delayInFront(() => void this.run(assignment));
  }

  private async run(assignment: Assignment): Promise<void> {
    postEvents.emit('PostAgent.stateChange', undefined);
    let totalCount = 0;
    const pass = new UploadPass({
      ...assignment,
      openFile: this.openFile,
      contents: this.contents,
      tried: this.tried,
      onTaken: (completedCount, body) =>
        postEvents.emit('PostAgent.postModalObjectComplete', { completedCount, totalCount, body }),
    });
    try {
      const { total, due, damage } = await this.plan(assignment.database);
      totalCount = total;
      await pass.send(due);
      // The person hears of it, once all is sent that can be read.
      if (damage) throw damage;
    } catch (error) {
      // Another user's turn: the next pass is theirs.
      if (error instanceof DatabaseClosedError)
        return this.end('PostAgent.postComplete', { failureCount: 0 });
      if (!isTemporary(error)) return this.fail(error);
      const { reason, message } = error;
      this.cutOff = { assignment, refusal: { reason, message } };
    }
    this.end('PostAgent.postComplete', { failureCount: totalCount - pass.taken });
  }

  private fail(error: unknown): void {
    const message = messageOf(error);
    const status = error instanceof RequestError ? error.status : 0;
    this.end('PostAgent.postFailed', {
      errorCode: status || -1,
      message: status ? `Code: ${status} ${message}` : message,
    });
  }

  /** The last word of a pass. A listener may start the next one in its very call. */
  private end<E extends keyof PostEvents>(event: E, payload: PostEvents[E]): void {
    this.pass = null;
    postEvents.emit(event, payload);
  }
}
