import { trackEvent } from '@/platform/analytics';
import { databaseService } from '@/platform/database';
import { isRecord } from '@/platform/isRecord';
import { pace } from '@/platform/transfer/pace';
import { deliver, request, RequestError, type RequestHeaders } from '@/platform/transfer/request';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import { noteTakenRows } from '@/platform/transfer/takenRows';
import { noteContentSent, noteRefusal, removeTaken } from './attempts';
import { readOutgoing, type Outgoing } from './outgoing';
import { entityOf, recordKinds, versionOf, type QueueDatabase, type QueuedRecord } from './queue';
import { noteSent } from './sentTime';

/** The content of a file that was made on this device, or null when it isn't there. */
export type ReadFile = (fileID: string, extension: string) => Promise<Uint8Array<ArrayBuffer> | null>;

interface PassOptions {
  headers: RequestHeaders;
  database: QueueDatabase;
  readFile: ReadFile;
  /** Versions of records that were refused since the app started. */
  tried: Set<string>;
  /** How often only the content of a file didn't get through, by the version of its record. */
  cuts: Map<string, number>;
  onTaken: (taken: number) => void;
  onRefused: (record: QueuedRecord, message: string) => void;
}

interface Result {
  state: 'taken' | 'refused' | 'waiting';
  message: string;
}

const PATH = 'MobileAsync/Data/';
const MANY_CUTS = 2;

/** The request reached the server, and it could make nothing of what was in it. */
const isAboutContent = (error: unknown): error is RequestError =>
  error instanceof RequestError && [400, 413, 422, 500].includes(error.status);

function readResults(body: unknown, sent: readonly QueuedRecord[]): Result[] {
  const results = isRecord(body) ? body.results : null;
  if (!Array.isArray(results) || results.length !== sent.length) {
    throw new RequestError('unreadable', "The server's answer is not whole.");
  }
  return results.map((result: unknown, at) => {
    const { id, state, message } = isRecord(result) ? result : {};
    if (id !== sent[at]?.id || (state !== 'taken' && state !== 'refused' && state !== 'waiting')) {
      throw new RequestError('unreadable', "The server's answer can't be read.");
    }
    return { state, message: typeof message === 'string' ? message : 'The server gave no reason.' };
  });
}

/** Cuts records into uploads that are not too large; a single large one goes by itself. */
function batchesOf(outgoing: readonly Outgoing[]): Outgoing[][] {
  const batches: Outgoing[][] = [];
  let size = Infinity;
  for (const one of outgoing) {
    size += one.text.length;
    if (size > pace.characters) {
      batches.push([]);
      size = one.text.length;
    }
    batches.at(-1)?.push(one);
  }
  return batches;
}

/** Sends the given records once. Ends early when the server can't be reached or refuses to listen. */
export class UploadPass {
  /** Records that the server has. */
  taken = 0;
  /** Entities of which a record waits or was refused: their later ones wait too. */
  private readonly held = new Set<string>();
  private answered = false;

  constructor(private readonly options: PassOptions) {}

  async send(due: readonly QueuedRecord[]): Promise<void> {
    // On a weak line a large file may never get through: then all else goes before it.
    const isStuck = (record: QueuedRecord) => (this.options.cuts.get(versionOf(record)) ?? 0) >= MANY_CUTS;
    await this.sendInOrder(due.filter((record) => !isStuck(record)));
    await this.sendInOrder(due.filter(isStuck));
  }

  private async sendInOrder(due: readonly QueuedRecord[]): Promise<void> {
    for (const record of due) {
      if (record.kind === 'file' && !record.contentSent) await this.sendContent(record);
    }
    for (const kind of recordKinds) {
      const records = due.filter((record) => record.kind === kind);
      for (let at = 0; at < records.length; at += pace.records) {
        const outgoing = await this.read(records.slice(at, at + pace.records));
        for (const { record, body } of outgoing) {
          if (body !== null || this.held.has(entityOf(record))) continue;
          await this.refuse(record, 'The record has no content that can be sent.');
        }
        for (const batch of batchesOf(outgoing)) await this.sendBatch(batch);
      }
    }
  }

  private read(records: readonly QueuedRecord[]): Promise<Outgoing[]> {
    return this.options.database.transaction((operations) => readOutgoing(operations, records));
  }

  private async sendContent(record: QueuedRecord): Promise<void> {
    const { readFile, headers } = this.options;
    const [file] = await this.read([record]);
    if (!file?.body) return;
    const extension = String(file.body.fileExtension || 'jpeg');
    const content = await readFile(record.entityID, extension);
    if (!content) return this.refuse(record, "The file's content is not on this device.");
    const path = `${PATH}files/${encodeURIComponent(record.entityID)}?extension=${encodeURIComponent(extension)}`;
    try {
      const receipt = { size: content.length };
      await deliver(path, { method: 'PUT', headers, body: content, patience: 600_000 }, receipt);
    } catch (error) {
      if (isAboutContent(error)) return this.blame(record, error);
      // It says something of the file only if the server answers otherwise.
      await this.post([]);
      const { cuts } = this.options;
      cuts.set(versionOf(record), (cuts.get(versionOf(record)) ?? 0) + 1);
      throw error;
    }
    await this.options.database.transaction((operations) => noteContentSent(operations, record));
  }

  private async post(batch: readonly Outgoing[]): Promise<Result[]> {
    const records = batch.map(({ record }) => record);
    await noteSent(records);
    const body = `{"records":[${batch.map(({ text }) => text).join(',')}]}`;
    const answer = await request(PATH, { method: 'POST', headers: this.options.headers, body });
    const results = readResults(answer.body, records);
    this.answered = true;
    return results;
  }

  private async sendBatch(batch: readonly Outgoing[]): Promise<void> {
    const open = batch.filter(({ record }) => !this.held.has(entityOf(record)));
    const [first] = open;
    if (!first) return;
    try {
      await this.settle(open, await this.post(open));
    } catch (error) {
      if (!isAboutContent(error)) throw error;
      if (open.length === 1) return this.blame(first.record, error);
      const half = Math.ceil(open.length / 2);
      await this.sendBatch(open.slice(0, half));
      await this.sendBatch(open.slice(half));
    }
  }

  /** A record that the server breaks on counts as refused, if it isn't the server that is broken. */
  private async blame(record: QueuedRecord, error: RequestError): Promise<void> {
    if (!this.answered) await this.post([]);
    await this.refuse(record, error.message);
  }

  private async settle(batch: readonly Outgoing[], results: readonly Result[]): Promise<void> {
    const { schema } = databaseService;
    const settled = batch.map((outgoing, index) => ({ ...outgoing, ...(results[index] as Result) }));
    const taken = settled.filter(({ state }) => state === 'taken');
    await this.options.database.transaction(async (operations) => {
      noteTakenRows(
        taken.flatMap(({ record, body }) => [
          record.entityID,
          ...rowsInBody(body, schema).map((row) => row.id),
        ]),
      );
      for (const { record } of taken) await removeTaken(operations, record);
    });
    taken.forEach(() => this.options.onTaken((this.taken += 1)));
    for (const { record, state, message } of settled) {
      if (state === 'refused') await this.refuse(record, message);
      if (state === 'waiting') this.held.add(entityOf(record));
    }
  }

  private async refuse(record: QueuedRecord, message: string): Promise<void> {
    this.held.add(entityOf(record));
    this.options.tried.add(versionOf(record));
    await this.options.database.transaction((operations) => noteRefusal(operations, record));
    const { entityType, entityID } = record;
    trackEvent('sync_error', { type: 'post', message, entityType, entityID });
    this.options.onRefused(record, message);
  }
}
