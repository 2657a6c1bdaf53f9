import { databaseService } from '@/platform/database';
import type { Assignment } from '@/platform/transfer/assignment';
import type { Pauses } from '@/platform/transfer/Pauses';
import { RequestError } from '@/platform/transfer/request';
import { watchTakenRows } from '@/platform/transfer/takenRows';
import { SyncErrorCode } from './errorCodes';
import type { ListResult } from './events';
import { BEGINNING, createMarks, oweLists, readPlace, type Place } from './marks';
import { ListError, Pages, type Page } from './Pages';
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
  changesOnly: boolean;
  pauses: Pauses;
  onProgress: () => void;
  /** A list is complete; `companions` are the lists that came along with it. */
  onCompleted: (list: string, companions: readonly string[]) => void;
}

const SIDE_BY_SIDE = 8;

/** One download of some lists, from the first page to the last. */
export class DownloadRun {
  private readonly stop = new AbortController();
  private readonly pages: Pages;
  private readonly store: Store;

  constructor(private readonly options: RunOptions) {
    const { schema } = databaseService;
    const { headers, pauses, database } = options;
    const { signal } = this.stop;
    this.pages = new Pages(headers, pauses, signal, options.onProgress);
    this.store = {
      transactions: new SharedTransactions(database),
      tables: new Map(schema.flatMap((table) => (table.modelObject ? [[table.modelObject, table]] : []))),
      edits: new QueuedEdits(schema),
      signal,
    };
  }

  /** Nothing is stored any more once `download` has settled. */
  cancel(): void {
    this.stop.abort();
  }

  /** Fails when the run can't go on, or was cancelled; a list that fails is only told in its result. */
  async download(): Promise<DownloadedList[]> {
    const { database, lists, changesOnly } = this.options;
    await database.transaction(async (operations) => {
      await createMarks(operations);
      if (!changesOnly) await oweLists(operations, lists);
    });
    const waiting = [...lists];
    const results: DownloadedList[] = [];
    let failure: { reason: unknown } | undefined;
    const lane = async () => {
      try {
        for (let list = waiting.shift(); list !== undefined; list = waiting.shift()) {
          results.push(await this.downloadList(list));
        }
      } catch (reason) {
        failure ??= { reason };
        this.stop.abort();
      }
    };
    await Promise.all(Array.from({ length: SIDE_BY_SIDE }, lane));
    if (failure) throw failure.reason;
    return results;
  }

  private async downloadList(list: string): Promise<DownloadedList> {
    const result: DownloadedList = {
      modelObjectName: list,
      errorCodeID: SyncErrorCode.ERROR_NONE,
      errorMessage: '',
      mark: null,
      count: 0,
    };
    const companions = new Set<string>();
    try {
      let place = await readPlace(this.options.database, list, this.options.changesOnly);
      while (result.mark === null) {
        const page = await this.storeNext(list, place);
        if (!page) {
          place = BEGINNING;
          continue;
        }
        result.count += page.lists[list]?.length ?? 0;
        for (const name of Object.keys(page.lists)) {
          if (name !== list && this.store.tables.has(name)) companions.add(name);
        }
        if (page.next === null) result.mark = page.mark;
        else place = { since: place.since, after: page.next };
        this.options.onProgress();
      }
      this.options.onCompleted(list, [...companions]);
    } catch (error) {
      if (!(error instanceof ListError)) throw error;
      result.errorCodeID = error.errorCodeID;
      result.errorMessage = error.message;
    }
    return result;
  }

  /** Fetches and stores the page at this place; null when the server no longer knows the place. */
  private async storeNext(list: string, place: Place): Promise<Page | null> {
    for (;;) {
      const taken = watchTakenRows();
      try {
        const page = await this.pages.get(list, place);
        if (await storePage(this.store, list, place.since, page, taken)) return page;
      } catch (error) {
        if (!(error instanceof RequestError) || error.status !== 410) throw error;
        if (place.since !== null || place.after !== null) return null;
        throw new ListError(SyncErrorCode.ERROR_GET_FROM_SERVER, error.message);
      } finally {
        taken.end();
      }
    }
  }
}
