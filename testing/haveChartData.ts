import { APPLIED_LISTS, setChartDataKept } from '@/KorvaneLib/Database/tables/pm/chartData';
import { databaseService } from '@/platform/database';
import { storeMark } from '@/platform/syncAgent/ledger';

/** For tests and measurements: the PM chart data in the open database count as downloaded. */
export async function haveChartData(userID: string): Promise<void> {
  await setChartDataKept(userID, true);
  for (const list of APPLIED_LISTS) await storeMark(databaseService, list, 'here');
}
