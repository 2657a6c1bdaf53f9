import { downloadsEnded, isDownloadUnderWay } from '@/KorvaneLib/Database/downloadsUnderWay';
import { inTransaction, type Tables } from '@/KorvaneLib/Database/registry';
import { DatabaseClosedError, databaseService } from '@/platform/database';
import { inTime, plainDelay } from '@/platform/inTime';
import { stateOfListsQuery } from '@/platform/syncAgent';
import { APPLIED_LISTS, ChartDataMissingError, isChartDataComplete } from './chartData';

/** Milliseconds for which somebody who changes a program waits for a download. */
export const chartPatience = { longest: 60_000 };

/** Whether the downloads of this moment end in time, so that it is worth to look again. A locked phone goes on with them. */
const endInTime = async (until: number): Promise<boolean> =>
  (await inTime(
    downloadsEnded().then(() => true),
    until - Date.now(),
    plainDelay,
  )) ?? false;

/**
 * A transaction that finds all chart data whole, for whatever makes, copies or removes rows because of what it finds or
 * doesn't find. With half of them a program would be copied to its assets a second time. A download that has brought
 * a part is waited for, outside the transaction, since it has to store the rest; without one this fails with a
 * `ChartDataMissingError`. `state` stays the same until the next download.
 */
export async function inWholeCharts<T>(work: (tables: Tables, state: string) => Promise<T>): Promise<T> {
  const until = Date.now() + chartPatience.longest;
  const { dbFileName } = databaseService;
  const attempt = async () => {
    const isComplete = await isChartDataComplete();
    // Work that has waited must not go on in the database of another user.
    if (databaseService.dbFileName !== dbFileName) throw new DatabaseClosedError();
    if (!isComplete) throw new ChartDataMissingError();
    return inTransaction(async (tables) => {
      const lists = await tables.Programs.db.getItemByQuery2<{ state: string | null }>(
        'SyncAgentList',
        stateOfListsQuery(APPLIED_LISTS),
      );
      if (!lists?.state) throw new ChartDataMissingError();
      return work(tables, lists.state);
    });
  };
  for (;;) {
    // One that ends during the attempt, or begins there, may bring what was missing.
    const wasUnderWay = isDownloadUnderWay();
    try {
      return await attempt();
    } catch (failure) {
      const mayComeYet = failure instanceof ChartDataMissingError && (wasUnderWay || isDownloadUnderWay());
      if (!mayComeYet || !(await endInTime(until))) throw failure;
    }
  }
}
