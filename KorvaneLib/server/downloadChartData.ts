import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { entityLists } from './catalogue';
import { isChartDataComplete, setChartDataKept } from '@/KorvaneLib/Database/tables/pm/chartData';
import { startDownload, type DownloadResult } from './downloads';

/** Downloads the PM chart data unless they are here, and has every later download bring their changes. */
export async function downloadChartData(): Promise<DownloadResult> {
  const userID = currentSession()?.userID;
  if (!userID || (await isChartDataComplete())) return { ok: Boolean(userID), failed: [] };
  const result = await startDownload({ lists: entityLists.chartEntities, isDelta: false, isFullSync: false });
  if (result.ok) await setChartDataKept(userID, true);
  return result;
}
