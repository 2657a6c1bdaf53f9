import { trackEvent } from '@/platform/analytics';
import { databaseService, isDiskFull } from '@/platform/database';
import { isRecord } from '@/platform/isRecord';
import { pace } from '@/platform/transfer/pace';
import {
  deliver,
  request,
  RequestError,
  type RequestHeaders,
  type StoredContent,
} from '@/platform/transfer/request';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { noteTakenRows } from '@/platform/transfer/takenRows';
import { noteContentSent, noteRefusal, removeTaken } from './attempts';
import { noteClosed } from './closedChanges';
import type { Contents } from './Contents';
import { WaitingRows } from './WaitingRows';
import { readOutgoing, type Outgoing } from './outgoing';
import type { QueueDatabase } from './queue';
import { entityOf, type QueuedRecord, versionOf } from './QueuedRecord';
import type { UploadRefusal } from './UploadRefusal';
import { noteLeaving, noteSent } from './sentTime';

/** The content of a file that was made on this device, or null when it isn't there. */
export type OpenFile = (fileID: string) => Promise<StoredContent | null>;

interface PassOptions {
  headers: RequestHeaders;
  database: QueueDatabase;
  openFile: OpenFile;
  contents: Contents;
  /** Why records were refused, by their versions. */
  tried: Map<string, UploadRefusal>;
  onTaken: (taken: number, body: Outgoing['body']) => void;
}

interface Result {
  state: 'taken' | 'refused' | 'waiting';
  message: string;
  /** Refused because the row takes no changes any more, or was deleted. */
  isClosed: boolean;
}

const PATH = 'MobileAsync/Data/';

/** The server may store a film for minutes once it has come. Others wait for a photo that hangs, so that is given up sooner. */
const patienceFor = ({ size }: StoredContent): number => Math.min(600_000, Math.max(120_000, size / 50));

export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

function readResults(body: unknown, sent: readonly QueuedRecord[]): Result[] {
  const results = isRecord(body) ? body.results : null;
  if (!Array.isArray(results) || results.length !== sent.length) {
    throw new RequestError('unreadable', "The server's answer is not whole.");
  }
  return results.map((result: unknown, at) => {
    const { id, state, message, closed } = isRecord(result) ? result : {};
    if (id !== sent[at]?.id || (state !== 'taken' && state !== 'refused' && state !== 'waiting')) {
      throw new RequestError('unreadable', "The server's answer can't be read.");
    }
    return {
      state,
      message: typeof message === 'string' ? message : 'The server gave no reason.',
      isClosed: closed === true,
    };
  });
}

/**
 * Cuts records into uploads that are not too large. Two entities that bring the same row never share one: the server
 * would take the later record even if it refuses the earlier.
 */
function batchesOf(outgoing: readonly Outgoing[]): Outgoing[][] {
  const batches: Outgoing[][] = [];
  const owners = new Map<string, string>();
  let size = Infinity;
  for (const one of outgoing) {
    const entity = entityOf(one.record);
    const isShared = one.record.rows.some((row) => (owners.get(row) ?? entity) !== entity);
    // What can't be sent stands alone, to be refused in its turn.
    const length = one.body ? one.text.length : Infinity;
    size += length;
    if (size > pace.characters || isShared) {
      batches.push([]);
      owners.clear();
      size = length;
    }
    for (const row of one.record.rows) owners.set(row, entity);
    batches.at(-1)?.push(one);
  }
  return batches;
}

/** Sends the given records once. Ends early when the server can't be reached or refuses to listen. */
export class UploadPass {
  /** Records that the server has. */
  taken = 0;
  private readonly held = new WaitingRows();
  /** Set when something could not be noted, since the phone is full. */
  private isFull: unknown = null;

  constructor(private readonly options: PassOptions) {}

  async send(due: readonly QueuedRecord[]): Promise<void> {
    // What has failed before goes last: it may take long, and fail again.
    const failed = new WaitingRows();
    const groups: [QueuedRecord[], QueuedRecord[]] = [[], []];
    for (const record of due) {
      if (record.retryCount > 0 || this.options.contents.hasBrokenOff(record)) failed.add(record);
      groups[failed.catches(record) ? 1 : 0].push(record);
    }
    for (const group of groups) await this.sendInOrder(group);
    if (this.isFull) throw this.isFull;
  }

  /**
   * Notes in the queue what has become of a record. Without room for that the others are sent all the same, which saves
   * them. The server knows again what it has, when it comes once more.
   */
  private async note(work: Parameters<QueueDatabase['transaction']>[0]): Promise<void> {
    try {
      await this.options.database.transaction(work);
    } catch (error) {
      if (!isDiskFull(messageOf(error))) throw error;
      this.isFull = error;
    }
  }

  private async sendInOrder(due: readonly QueuedRecord[]): Promise<void> {
    const files = due.filter(({ kind, contentSent }) => kind === 'file' && !contentSent);
    const left = await this.options.contents.send(files, (record) => this.sendContent(record));
    for (const record of left) this.held.add(record);

    for (let at = 0; at < due.length; at += pace.records) {
      const records = due.slice(at, at + pace.records);
      const outgoing = await this.read(records);
      const found = new Set(outgoing.map(({ record }) => record));
      // One that was saved anew meanwhile has its turn in the next pass.
      for (const record of records) if (!found.has(record)) this.held.add(record);
      for (const batch of batchesOf(outgoing)) await this.sendBatch(batch);
    }
  }

  private read(records: readonly QueuedRecord[]): Promise<Outgoing[]> {
    return this.options.database.transaction((operations) => {
      noteLeaving(records);
      return readOutgoing(operations, records);
    });
  }

  private async open(record: QueuedRecord): Promise<StoredContent | null> {
    let message = 'It is not on this device.';
    try {
      const content = await this.options.openFile(record.entityID);
      if (content) return content;
    } catch (error) {
      message = messageOf(error);
    }
    await this.refuse(record, { reason: 'no content', message });
    return null;
  }

  /** Whether the content is at the server now, and that is noted. */
  private async sendContent(record: QueuedRecord): Promise<boolean> {
    const { headers, contents } = this.options;
    const [file] = await this.read([record]);
    const content = file?.body ? await this.open(record) : null;
    if (!content) return false;
    if (!contents.takeLine(record, content.size)) {
      this.held.add(record);
      return false;
    }
    const extension = encodeURIComponent(String(file?.body?.fileExtension || 'jpeg'));
    const path = `${PATH}files/${encodeURIComponent(record.entityID)}?extension=${extension}`;
    try {
      const [patience, receipt] = [patienceFor(content), { size: content.size }];
      const { signal } = contents;
      await deliver(path, { method: 'PUT', headers, body: content, patience, signal }, receipt);
    } catch (error) {
      if (contents.signal.aborted) throw error;
      await this.blame(record, error);
      return false;
    }
    await this.note((operations) => noteContentSent(operations, record));
    return !this.isFull;
  }

  private async post(batch: readonly Outgoing[]): Promise<Result[]> {
    const records = batch.map(({ record }) => record);
    await noteSent(records);
    const body = `{"records":[${batch.map(({ text }) => text).join(',')}]}`;
    const answer = await request(PATH, { method: 'POST', headers: this.options.headers, body });
    return readResults(answer.body, records);
  }

  private async sendBatch(batch: readonly Outgoing[]): Promise<void> {
    const open = batch.filter(({ record }) => !this.held.catches(record));
    const [first] = open;
    if (!first) return;
    if (!first.body) return this.refuse(first.record, { reason: 'no content', message: 'It is empty.' });
    let results: Result[];
    try {
      results = await this.post(open);
    } catch (error) {
      if (open.length === 1) return this.blame(first.record, error);
      await this.checkServer(error);
      const half = Math.ceil(open.length / 2);
      await this.sendBatch(open.slice(0, half));
      return this.sendBatch(open.slice(half));
    }
    await this.settle(open, results);
  }

  /** A failed request says something of what was in it only if the server takes another one. Fails if it doesn't. */
  private async checkServer(error: unknown): Promise<RequestError> {
    if (!(error instanceof RequestError)) throw error;
    await this.post([]);
    return error;
  }

  /** Counts as a refusal, whoever stood in the way: the server itself, or a firewall that dislikes a word. */
  private async blame(record: QueuedRecord, error: unknown): Promise<void> {
    const { reason, message } = await this.checkServer(error);
    // It takes others.
    await this.refuse(record, { reason: reason === 'busy' ? 'refused' : reason, message });
  }

  private async settle(batch: readonly Outgoing[], results: readonly Result[]): Promise<void> {
    const { schema } = databaseService;
    const settled = batch.map((outgoing, index) => ({ ...outgoing, ...(results[index] as Result) }));
    const taken = settled.filter(({ state }) => state === 'taken');
    await this.note(async (operations) => {
      noteTakenRows(
        taken.flatMap(({ record, body }) => [
          record.entityID,
          ...rowsInBody(body, schema).map(({ id }) => id),
        ]),
      );
      for (const { record } of taken) await removeTaken(operations, record);
    });
    for (const { body } of taken) this.options.onTaken((this.taken += 1), body);
    for (const { record, state, message, isClosed } of settled) {
      if (state === 'refused')
        await this.refuse(record, { reason: isClosed ? 'closed' : 'refused', message });
      if (state === 'waiting') this.held.add(record);
    }
  }

  private async refuse(record: QueuedRecord, refusal: UploadRefusal): Promise<void> {
    this.held.add(record);
    this.options.tried.set(versionOf(record), refusal);
    await this.note(async (operations) => {
      await noteRefusal(operations, record);
      if (refusal.reason === 'closed') await noteClosed(operations, record);
    });
    const { entityType, entityID } = record;
    trackEvent('sync_error', { type: 'post', message: refusal.message, entityType, entityID });
  }
}
