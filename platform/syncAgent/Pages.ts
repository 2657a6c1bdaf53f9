import { delayTry, delayUntilHope } from '@/platform/delayInFront';
import { isRecord } from '@/platform/isRecord';
import { pace } from '@/platform/transfer/pace';
import { pause } from '@/platform/transfer/pause';
import { request, RequestError, type RequestHeaders } from '@/platform/transfer/request';
import { SyncErrorCode } from './errorCodes';
import type { ListResult } from './events';
import type { Place } from './ledger';

export interface Page {
  lists: Record<string, Record<string, unknown>[]>;
  next: string | null;
  mark: string;
}

/** The page at a place of a list, or some rows by their ids. */
export type Wanted = Place | { ids: readonly string[] };

/** Why one list of a run could not be brought up to date. */
export class ListError extends Error {
  override readonly name = 'ListError';

  constructor(
    readonly errorCodeID: SyncErrorCode,
    message: string,
    readonly reason?: ListResult['reason'],
  ) {
    super(message);
  }
}

/** A page has at most so many times the rows of the one before. */
const GROWTH = 4;

const isText = (value: unknown): value is string => typeof value === 'string';

export function readPage(body: unknown, list: string, after: string | null): Page {
  const { lists, next, mark } = isRecord(body) ? body : {};
  const whole =
    isRecord(lists) &&
    list in lists &&
    Object.values(lists).every((rows) => Array.isArray(rows) && rows.every(isRecord)) &&
    typeof mark === 'string' &&
    // A cursor that doesn't move would go round for ever.
    (next === null || (typeof next === 'string' && next !== after));
  if (!whole) throw new RequestError('unreadable', "The server's answer is not a page of rows.");
  return { lists, next, mark } as Page;
}

function readWait(body: unknown): number {
  if (isRecord(body) && typeof body.retryAfter === 'number') return Math.max(body.retryAfter, 100);
  throw new RequestError('unreadable', "The server's answer doesn't say when to ask again.");
}

/** Nobody answered, or somebody else did. */
const isAway = ({ status }: RequestError) => [0, 502, 503, 504].includes(status);

function retriesFor(error: RequestError): readonly number[] {
  if (isAway(error)) return pace.retries;
  const mayPass = [408, 429, 500].includes(error.status);
  return mayPass ? pace.retries.slice(0, 2) : [];
}

/** Asks for the pages of one run, patiently. */
export class Pages {
  private answers = 0;
  /** Rows in the next page, by list. */
  private readonly rows = new Map<string, number>();
  /** Set when the server is away for all lists alike: the others need not find that out one by one. */
  private away: ListError | undefined;

  constructor(
    private readonly headers: RequestHeaders,
    private readonly signal: AbortSignal,
    private readonly onWaiting: () => void,
  ) {}

  /**
   * Of the lists with these marks, those without news, each with its new mark. On a slow line a hundred lists would take
   * half a minute to say so one by one; whichever isn't named here still does.
   */
  async findQuiet(since: Readonly<Record<string, string>>, tries = 0): Promise<ReadonlyMap<string, string>> {
    try {
      const { headers, signal } = this;
      const { body } = await request('Mobile/Data', {
        ...{ method: 'POST', headers, signal },
        body: JSON.stringify({ since }),
      });
      const quiet = isRecord(body) && isRecord(body.quiet) ? body.quiet : {};
      return new Map(
        Object.keys(since).flatMap((list) => (isText(quiet[list]) ? [[list, quiet[list]]] : [])),
      );
    } catch (error) {
      const endsRun =
        !(error instanceof RequestError) || error.reason === 'cancelled' || error.status === 401;
      if (endsRun) throw error;
      // The first question over a new line is easily lost.
      const wait = isAway(error) ? pace.retries.slice(0, 2)[tries] : undefined;
      if (wait === undefined) return new Map();
      await this.rest((end) => delayTry(end, wait, tries === 0));
      return this.findQuiet(since, tries + 1);
    }
  }

  /** Gives a page; fails with a `ListError`, or with the `RequestError` of a cancel, a 401 or a 410. */
  async get(list: string, wanted: Wanted): Promise<Page> {
    let tries = 0;
    let preparing = 0;
    let answersBefore = this.answers;
    for (;;) {
      if (this.away) throw this.away;
      const start = Date.now();
      try {
        const { status, body, size } = await request(this.pathOf(list, wanted), {
          headers: this.headers,
          signal: this.signal,
        });
        if (status !== 202) {
          const page = readPage(body, list, 'ids' in wanted ? null : wanted.after);
          this.answers += 1;
          this.fit(list, page, Date.now() - start, size);
          return page;
        }
        const wait = readWait(body);
        this.answers += 1;
        tries = 0;
        preparing += wait;
        if (preparing > pace.preparing) {
          throw new ListError(
            SyncErrorCode.ERROR_TOO_MANY_ATTEMPTS,
            'The server is still preparing the data.',
            'busy',
          );
        }
        await this.rest((end) => delayUntilHope(end, wait));
      } catch (error) {
        if (!(error instanceof RequestError) || error.reason === 'cancelled') throw error;
        if (error.status === 401 || error.status === 410) throw error;
        // The line may never hold for as long as this page takes.
        if (error.reason === 'no answer') this.rows.set(list, Math.ceil(this.rowsOf(list) / 4));
        if (tries === 0) answersBefore = this.answers;
        const wait = retriesFor(error)[tries];
        if (wait === undefined) {
          const lost = error.reason === 'no answer';
          const failure = new ListError(
            lost ? SyncErrorCode.ERROR_TOO_MANY_ATTEMPTS : SyncErrorCode.ERROR_GET_FROM_SERVER,
            error.message,
            error.reason,
          );
          if (isAway(error) && this.answers === answersBefore) this.away = failure;
          throw failure;
        }
        const isFirst = tries === 0;
        tries += 1;
        await this.rest((end) => delayTry(end, wait, isFirst));
      }
    }
  }

  private rowsOf(list: string): number {
    return this.rows.get(list) ?? pace.page.rows;
  }

  /**
   * Sizes a list's next page by the last one. Much of a large page is lost with the line or the app, and small ones
   * spend their time waiting.
   */
  private fit(list: string, { lists }: Page, milliseconds: number, bytes: number): void {
    const came = Object.values(lists).reduce((sum, rows) => sum + rows.length, 0);
    // The server may have given fewer than were asked for, or not have counted those that travel along.
    const rows = Math.min(came, this.rowsOf(list));
    // After some short rows may come such with pictures in their texts.
    const factor = Math.min(pace.page.milliseconds / milliseconds, pace.page.bytes / bytes, GROWTH);
    if (rows > 0) this.rows.set(list, Math.max(Math.round(rows * factor), 1));
  }

  private pathOf(list: string, wanted: Wanted): string {
    const pairs =
      'ids' in wanted
        ? wanted.ids.map((id) => ['id', id])
        : Object.entries({ ...wanted, limit: String(this.rowsOf(list)) });
    const query = pairs
      .filter(([, value]) => value !== null)
      .map(([name, value]) => `${name}=${encodeURIComponent(value as string)}`);
    return `Mobile/Data/${encodeURIComponent(list)}?${query.join('&')}`;
  }

  private async rest(begin: Parameters<typeof pause>[0]): Promise<void> {
    this.onWaiting();
    await pause(begin, this.signal);
  }
}
