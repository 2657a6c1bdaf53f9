import { TrackEvent } from '@/app/constants/events';
import { clearDownloading } from '@/app/store/downloading';
import { store } from '@/app/store/store';
import { KorvaneNativeSync } from '@/KorvaneLib/bridges/KorvaneNativeSync';
import { followDownload } from '@/KorvaneLib/Database/downloadsUnderWay';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { isChartDataWanted } from '@/KorvaneLib/Database/tables/pm/chartData';
import { trackEvent } from '@/platform/analytics';
import { getConnection, isReachable } from '@/platform/reachability';
import { syncEvents } from '@/platform/syncAgent';
import type { RequestHeaders } from '@/platform/transfer/request';
import { entityLists, globalModelObjects, listOf, type ListName } from './catalogue';
import { settleSyncQuestion, withdrawSyncQuestion } from './askToSyncNow';
import { Download, type DownloadResult, type WantedLists } from './Download';
import { listenAlone } from './listenAlone';
import { Retry, usualPauses } from './Retry';

export type { DownloadResult, WantedLists } from './Download';

/** Downloads that somebody waits for, also while a question about them is open. */
const unfinished = new Map<Download, Promise<DownloadResult>>();

const keyOf = ({ lists, isDelta, isFullSync, isUnasked }: WantedLists) =>
  [isDelta, isFullSync, isUnasked, ...lists].join();

/** Between the tries to fetch what is missing. */
export const missingPauses = { ...usualPauses };
const next = new Retry(missingPauses);

/** They come by themselves, whatever the person answers, and when nobody does. */
const fetchLater = () =>
  next.later(async () => {
    // With the connection all comes anyway.
    if (isReachable() !== false) await refreshData(true, true);
  });

function forgetMissing(): void {
  next.cancel();
  next.startOver();
}

function noteWhole({ lists, isFullSync }: WantedLists): void {
  settleSyncQuestion(lists);
  if (isFullSync) forgetMissing();
}

/** Brings these lists to the device, in turn with other downloads. Always settles. */
export function startDownload(wanted: WantedLists): Promise<DownloadResult> {
  for (const [download, result] of unfinished) {
    // One that hasn't begun serves everybody who wants the same.
    if (download.isWaiting && keyOf(download.wanted) === keyOf(wanted)) return result;
  }
  const download = new Download(wanted, (isWhole) => (isWhole ? noteWhole(wanted) : fetchLater()));
  const result = download
    .run()
    .catch((fault: unknown): DownloadResult => {
      trackEvent(TrackEvent.SYNC_FAILED_ERROR, { message: messageOf(fault, 'the download') });
      store.dispatch(clearDownloading());
      return { ok: false, failed: [...wanted.lists] };
    })
    .finally(() => unfinished.delete(download));
  unfinished.set(download, result);
  followDownload(result);
  return result;
}

/** Nothing that the agent still says is heard. */
export function removeAllSyncListeners(): void {
  listenAlone(syncEvents, {
    'SyncAgent.modelObjectCompleted': undefined,
    'SyncAgent.modelObjectInProgress': undefined,
    'SyncAgent.stateChange': undefined,
    'SyncAgent.syncComplete': undefined,
    'SyncAgent.syncFailed': undefined,
  });
}

/** Ends all downloads, waiting ones too. Afterwards the agent writes nothing more. */
export async function cancelDownloads(headers: RequestHeaders): Promise<void> {
  removeAllSyncListeners();
  forgetMissing();
  withdrawSyncQuestion();
  for (const download of unfinished.keys()) download.cancel();
  await KorvaneNativeSync.cancelSync(headers);
}

/** Every list that this user downloads. */
export async function getArrGlobalObjects(): Promise<ListName[]> {
  const chartLists = (await isChartDataWanted()) ? entityLists.chartEntities : [];
  return [...globalModelObjects.flat(), ...chartLists];
}

const everything = async () => ({ lists: await getArrGlobalObjects(), isFullSync: true });

/** Downloads everything, or what is owed or has changed of it. */
export async function refreshData(isDelta: boolean, isUnasked?: boolean): Promise<DownloadResult> {
  return startDownload({ ...(await everything()), isDelta, isUnasked });
}

/**
 * Looks for changes of some lists, given as tables or by name. Without a connection there is nothing to wait for. Gives
 * whether all have come.
 */
export async function pullToRefresh(
  items: readonly (ListName | { modelObject: string | null })[],
  isUnasked = false,
): Promise<boolean> {
  const wanted = items.flatMap((item) =>
    typeof item === 'string' ? item : (listOf(item.modelObject) ?? []),
  );
  const lists = [...new Set(wanted)];
  if (lists.length === 0) return true;
  if (!(await getConnection()).isInternetReachable) return false;
  return (await startDownload({ lists, isDelta: true, isFullSync: false, isUnasked })).ok;
}

/** The same unasked: a failure asks the person nothing. */
export const fetchTables = (tables: readonly { modelObject: string | null }[]): Promise<boolean> =>
  pullToRefresh(tables, true);
