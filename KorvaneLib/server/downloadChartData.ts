import { BehaviorSubject } from 'rxjs';

import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  APPLIED_LISTS,
  CHART_LISTS,
  isChartDataComplete,
  isChartDataWanted,
  setChartDataKept,
} from '@/KorvaneLib/Database/tables/pm/chartData';
import { startDownload, type DownloadResult } from './downloads';

/**
 * Brings the PM chart data up to date, and then the assets: what came of those earlier would seem to lack what a program
 * has given to them since. Whoever gives it up owes nothing: only those who want the data have them downloaded.
 */
async function fetchChartData(): Promise<DownloadResult> {
  const programs = await startDownload({ lists: CHART_LISTS, isDelta: true, isFullSync: false });
  return programs.ok ? startDownload({ lists: APPLIED_LISTS, isDelta: true, isFullSync: false }) : programs;
}

/** For changes of programs that an earlier start hasn't brought to all assets. They go on after this download. */
export async function fetchNewsForPrograms(): Promise<void> {
  if (await tables.ProgramDebts.waitsForNews())
    await startDownload({ lists: APPLIED_LISTS, isDelta: true, isFullSync: false });
}

/** Whether somebody has asked for the PM chart data, and they are on their way. */
export const chartDownloadSubject = new BehaviorSubject(false);

/** Downloads the PM chart data unless they are here, and has every later download bring their changes. */
export async function downloadChartData(): Promise<DownloadResult> {
  const userID = currentSession()?.userID;
  if (!userID || (await isChartDataComplete())) return { ok: Boolean(userID), failed: [] };
  chartDownloadSubject.next(true);
  try {
    const result = await fetchChartData();
    if (result.ok) await setChartDataKept(userID, true);
    return result;
  } finally {
    chartDownloadSubject.next(false);
  }
}

/** For those who want the data already. They may have changed their mind by the end. */
export async function fetchWantedChartData(): Promise<void> {
  const userID = currentSession()?.userID;
  const { ok } = await fetchChartData();
  if (ok && userID && (await isChartDataWanted())) await setChartDataKept(userID, true);
}
