import { randomUUID } from 'node:crypto';

import { applyMessage, Refusal, reviewTimers } from './applyMessage';
import { downloadableLists, isListName } from './catalogue';
import type { Company } from './Company';
import { withAddress } from './documents';
import type { Faults } from './faults';
import { BadRequest, isRecord, json, jsonBody, refusal, type Answer, type SignedInRequest } from './http';
import { withOtherLetters, withOwnLetters } from './otherLetters';

/** A change that reached the server and was applied: each one once, in the order in which they arrived. */
export interface ReceivedMessage {
  kind: 'file' | 'create' | 'change';
  id: string;
  modDate?: string;
  entityType: string;
  entityID: string;
  /** The message type, such as "create-task"; null for a file. */
  type: string | null;
  body: unknown;
  shardID: string;
  userID: string;
  receivedOn: string;
}

const DAY = 86_400_000;
const DEFAULT_LIMIT = 1000;
const MAX_LIMIT = 10_000;
const kinds = ['file', 'create', 'change'] as const;

const isKind = (kind: unknown): kind is ReceivedMessage['kind'] => kinds.some((one) => one === kind);

/** The bulk download and upload that the app's two agents speak (docs/protocol.md). */
export class Transfers {
  readonly received: ReceivedMessage[] = [];
  readonly backups: unknown[] = [];
  readonly confirmations = new Map<string, unknown>();
  /** How long submitted time entries wait for the office, in milliseconds. */
  reviewAfter = 60_000;
  /** Spells ids in lists and references in other letters than the rows that they name. */
  usesOtherLetters = false;
  /** Part of every mark and cursor: those of an earlier run of the server mean nothing to this one. */
  private run = randomUUID().slice(0, 8);

  constructor(private readonly faults: Faults) {}

  /** Makes every mark and cursor that was handed out too old. */
  forgetMarks(): void {
    this.run = randomUUID().slice(0, 8);
  }

  download(company: Company, request: SignedInRequest, list: string): Answer {
    if (!isListName(list) || !downloadableLists.includes(list))
      return refusal(404, `There is no list "${list}".`);
    const since = this.revisionOf(request.query.get('since'), Infinity);
    const after = this.revisionOf(request.query.get('after'), DAY);
    if (since === null || after === null) return refusal(410, 'The mark is too old. Start the list again.');
    if (list === 'timers') reviewTimers(company, Date.now() - this.reviewAfter);
    const limit = Math.min(Math.max(Number(request.query.get('limit')) || DEFAULT_LIMIT, 1), MAX_LIMIT);
    const { userID } = request.session.account;
    const ids = request.query.getAll('id');
    const page =
      ids.length > 0
        ? company.named(list, ids, userID)
        : company.page(list, Math.max(since, after), limit, userID);
    const files = page.lists.files?.map((row) => withAddress(company, row, request.origin));
    const found = { ...page.lists, ...(files && { files }) };
    return json({
      lists: this.usesOtherLetters ? withOtherLetters(found) : found,
      next: page.next === null ? null : this.markOf(page.next),
      mark: this.markOf(page.revision),
    });
  }

  /** Of the lists whose marks are told, those in which nothing has changed since, each with its new mark. */
  look(company: Company, request: SignedInRequest): Answer {
    const body = jsonBody(request);
    if (!isRecord(body) || !isRecord(body.since)) throw new BadRequest('No marks.');
    reviewTimers(company, Date.now() - this.reviewAfter);
    const { userID } = request.session.account;
    const quiet = Object.entries(body.since).flatMap(([list, mark]) => {
      const since = this.revisionOf(String(mark), Infinity);
      if (since === null || !isListName(list) || !downloadableLists.includes(list)) return [];
      const { lists, revision } = company.page(list, since, 1, userID);
      return Object.values(lists).some((rows) => rows.length > 0) ? [] : [[list, this.markOf(revision)]];
    });
    return json({ quiet: Object.fromEntries(quiet) });
  }

  confirm(request: SignedInRequest): Answer {
    const body = jsonBody(request);
    if (!isRecord(body) || typeof body.confirmationID !== 'string')
      throw new BadRequest('No confirmationID.');
    if (!this.confirmations.has(body.confirmationID)) this.confirmations.set(body.confirmationID, body);
    return json({ confirmationID: body.confirmationID });
  }

  putFile(company: Company, request: SignedInRequest, fileID: string): Answer {
    company.files.set(fileID.toLowerCase(), request.body);
    return json({ size: request.body.length });
  }

  backup(request: SignedInRequest): Answer {
    const body = jsonBody(request);
    if (!isRecord(body) || !Array.isArray(body.posts) || !Array.isArray(body.patches))
      throw new BadRequest('No queue.');
    this.backups.push(body);
    return json({ records: body.posts.length + body.patches.length });
  }

  upload(company: Company, request: SignedInRequest): Answer {
    const body = jsonBody(request);
    if (!isRecord(body) || !Array.isArray(body.records)) throw new BadRequest('No records.');
    const messages = body.records.map((record) => this.messageOf(record, company, request));
    const refusedEntities = new Set<string>();
    const results = messages.map((message) => {
      // A creation saved anew has the same id and another time: that one is applied again.
      const known = [message.kind, message.id, message.modDate ?? ''].join('|').toLowerCase();
      if (company.takenRecords.has(known)) return { id: message.id, state: 'taken' };
      const entity = `${message.entityType}|${message.entityID}`.toLowerCase();
      const origin = [request.headers.installationid, message.userID, entity].join('|');
      const savedAt = parseInt(message.modDate ?? message.id, 10);
      // A creation brings the whole row, so it holds all that its device saved before it.
      if (savedAt < (company.creationTimes.get(origin) ?? 0)) return { id: message.id, state: 'taken' };
      if (refusedEntities.has(entity)) return { id: message.id, state: 'waiting' };
      try {
        const fault = this.faults.refusal(message.entityType, message.entityID);
        if (fault) throw new Refusal(fault.message, fault.closed);
        applyMessage(company, message);
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        refusedEntities.add(entity);
        const { closed } = error;
        return { id: message.id, state: 'refused', message: error.message, ...(closed && { closed }) };
      }
      company.takenRecords.add(known);
      if (message.kind === 'create') company.creationTimes.set(origin, savedAt);
      this.received.push(message);
      return { id: message.id, state: 'taken' };
    });
    return json({ results });
  }

  private messageOf(record: unknown, company: Company, request: SignedInRequest): ReceivedMessage {
    if (!isRecord(record) || !isKind(record.kind) || typeof record.id !== 'string') {
      throw new BadRequest('A record has no kind or no id.');
    }
    return {
      kind: record.kind,
      id: record.id,
      ...(record.modDate === undefined ? {} : { modDate: String(record.modDate) }),
      entityType: String(record.entityType ?? ''),
      entityID: String(record.entityID ?? record.id),
      type: messageType(record.body),
      body: this.usesOtherLetters ? withOwnLetters(record.body) : record.body,
      shardID: company.shardID,
      userID: request.session.account.userID,
      receivedOn: new Date().toISOString(),
    };
  }

  private markOf = (revision: number) => `${this.run}-${revision}-${Date.now()}`;

  /** The revision behind a mark; 0 without one, null when it is too old. */
  private revisionOf(mark: string | null, lifetime: number): number | null {
    if (!mark) return 0;
    const [run, revision, time] = mark.split('-');
    return run === this.run && Date.now() - Number(time) < lifetime ? Number(revision) : null;
  }
}

function messageType(body: unknown): string | null {
  if (!isRecord(body)) return null;
  const type = isRecord(body.patch) ? body.patch.type : body.type;
  return typeof type === 'string' ? type : null;
}
