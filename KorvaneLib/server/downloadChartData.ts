import { currentSession } from '@/KorvaneLib/Database/currentSession';
import {
  APPLIED_LISTS,
  CHART_LISTS,
  isChartDataComplete,
  setChartDataKept,
} from '@/KorvaneLib/Database/tables/pm/chartData';
import { startDownload, type DownloadResult } from './downloads';

/**
 * Fetches the PM chart data whole, and then what has changed on the assets: those came earlier, and would seem to lack
 * what a program has given to them since.
 */
export async function fetchChartData(): Promise<DownloadResult> {
  const programs = await startDownload({ lists: CHART_LISTS, isDelta: false, isFullSync: false });
  return programs.ok ? startDownload({ lists: APPLIED_LISTS, isDelta: true, isFullSync: false }) : programs;
}

/** Downloads the PM chart data unless they are here, and has every later download bring their changes. */
export async function downloadChartData(): Promise<DownloadResult> {
  const userID = currentSession()?.userID;
  if (!userID || (await isChartDataComplete())) return { ok: Boolean(userID), failed: [] };
  const result = await fetchChartData();
  if (result.ok) await setChartDataKept(userID, true);
  return result;
}
