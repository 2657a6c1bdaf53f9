import { trackEvent } from '@/platform/analytics';
import { databaseService } from '@/platform/database';
import type { Assignment } from '@/platform/transfer/assignment';
import { pace } from '@/platform/transfer/pace';
import { RequestError } from '@/platform/transfer/request';
import { watchTakenRows } from '@/platform/transfer/takenRows';
import { SyncErrorCode } from './errorCodes';
import type { ListResult } from './events';
import { readReleased } from './heldBack';
import { BEGINNING, oweChanges, readPlaces, renewMarks, type Place } from './ledger';
import { ListError, Pages, type Page, type Wanted } from './Pages';
import { hasOutdated } from './outdated';
import { QueuedEdits } from './QueuedEdits';
import { SharedTransactions } from './SharedTransactions';
import { storePage, type Store } from './storePage';

/** A list's result, with what the server is told of it. */
export interface DownloadedList extends ListResult {
  /** Null when the list is not complete. */
  mark: string | null;
  /** Rows that came. */
  count: number;
}

interface RunOptions extends Assignment {
  lists: readonly string[];
  onProgress: () => void;
  /** A list is complete; `companions` are the lists that came along with it. */
  onCompleted: (list: string, companions: readonly string[], hasNews: boolean) => void;
}

const reportUnnoted = (error: unknown) =>
  trackEvent('database_error', {
    errorMessage: `The end of a download could not be noted: ${String(error)}`,
  });

/** One download of some lists, from the first page to the last: of each, what it owes or what has changed. */
export class DownloadRun {
  private readonly stop = new AbortController();
  private readonly pages: Pages;
  private readonly store: Store;
  /** The new marks of lists without news. Losing them costs nothing, so they are written together, at the end. */
  private quiet: ReadonlyMap<string, string> = new Map();

  constructor(private readonly options: RunOptions) {
    const { schema } = databaseService;
    const { headers, database, lists } = options;
    const { signal } = this.stop;
    this.pages = new Pages(headers, signal, options.onProgress);
    this.store = {
      transactions: new SharedTransactions(database, (operations) => oweChanges(operations, lists)),
      tables: new Map(schema.flatMap((table) => (table.modelObject ? [[table.modelObject, table]] : []))),
      edits: new QueuedEdits(schema),
      hasOutdated: false,
    };
  }

  /** What has arrived is stored all the same, and nothing any more once `download` has settled. */
  cancel(): void {
    this.stop.abort();
  }

  /** Fails when the run can't go on, or was cancelled; a list that fails is only told in its result. */
  async download(): Promise<DownloadedList[]> {
    const { database, lists } = this.options;
    const { places, released } = await database.transaction(async (operations) => {
      this.store.hasOutdated = await hasOutdated(operations);
      return {
        places: await readPlaces(operations),
        released: await readReleased(operations, this.store.edits),
      };
    });
    const marks = lists.flatMap((list) => {
      const { since, after } = places.get(list) ?? BEGINNING;
      return since !== null && after === null ? [[list, since]] : [];
    });
    if (marks.length > 0) this.quiet = await this.pages.findQuiet(Object.fromEntries(marks));
    const waiting = [...lists];
    const results: DownloadedList[] = [];
    let failure: { reason: unknown } | undefined;
    const lane = async () => {
      try {
        for (let list = waiting.shift(); list !== undefined; list = waiting.shift()) {
          const ids = [...(released.get(list) ?? [])];
          const start = places.get(list) ?? BEGINNING;
          results.push(await this.downloadList(list, start, ids));
        }
      } catch (reason) {
        failure ??= { reason };
        this.stop.abort();
      }
    };
    await Promise.all(Array.from({ length: pace.lists }, lane));
    if (failure) throw failure.reason;
    // The old marks still hold when this fails, and the lists owe their changes until the next run.
    if (this.quiet.size > 0) await renewMarks(database, this.quiet).catch(reportUnnoted);
    return results;
  }

  /** `released`: the ids of rows that earlier downloads had to pass over. */
  private async downloadList(
    list: string,
    start: Place,
    released: readonly string[],
  ): Promise<DownloadedList> {
    const result: DownloadedList = {
      modelObjectName: list,
      errorCodeID: SyncErrorCode.ERROR_NONE,
      errorMessage: '',
      mark: this.quiet.get(list) ?? null,
      count: 0,
    };
    const companions = new Set<string>();
    const count = (page: Page) => {
      result.count += page.lists[list]?.length ?? 0;
      for (const name of Object.keys(page.lists)) {
        if (name !== list && this.store.tables.has(name)) companions.add(name);
      }
    };
    try {
      let place = start;
      let hasBegunAnew = false;
      while (result.mark === null) {
        const page = await this.storeNext(list, place);
        if (!page) {
          // A server that forgets every place at once would be asked for ever.
          if (hasBegunAnew)
            throw new ListError(SyncErrorCode.ERROR_GET_FROM_SERVER, 'The place is lost again.');
          hasBegunAnew = true;
          place = BEGINNING;
          continue;
        }
        count(page);
        if (page.next === null) result.mark = page.mark;
        else place = { since: place.since, after: page.next };
        this.options.onProgress();
      }
      for (let at = 0; at < released.length; at += pace.ids) {
        const page = await this.storeNext(list, { ids: released.slice(at, at + pace.ids) });
        if (page) count(page);
      }
      this.options.onCompleted(list, [...companions], released.length > 0 || !this.quiet.has(list));
    } catch (error) {
      if (!(error instanceof ListError)) throw error;
      result.errorCodeID = error.errorCodeID;
      result.errorMessage = error.message;
      result.reason = error.reason;
    }
    return result;
  }

  /** Fetches and stores a page; null when the server no longer knows the place. */
  private async storeNext(list: string, wanted: Wanted): Promise<Page | null> {
    for (;;) {
      const taken = watchTakenRows();
      try {
        const page = await this.pages.get(list, wanted);
        if (await storePage(this.store, list, wanted, page, taken)) return page;
      } catch (error) {
        if (!(error instanceof RequestError) || error.status !== 410) throw error;
        if ('since' in wanted && (wanted.since !== null || wanted.after !== null)) return null;
        throw new ListError(SyncErrorCode.ERROR_GET_FROM_SERVER, error.message);
      } finally {
        taken.end();
      }
    }
  }
}
