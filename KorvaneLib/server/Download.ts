import { NOT_RENEWED } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { MAX_GET_RETRY_COUNT } from '@/app/constants/limits';
import { reasonText } from '@/app/constants/reasons';
import { SyncAgentErrorCode, SyncErrorCode, UNAUTHORIZED } from '@/app/constants/serviceCodes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { dataResync } from '@/app/store/dataChanges';
import {
  clearDownloading,
  setDownloading,
  setDownloadingCategories,
  setUpdateDownloading,
} from '@/app/store/downloading';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNativeSync } from '@/KorvaneLib/bridges/KorvaneNativeSync';
import { currentSession, type Session } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { copiesLast, isChartDataWanted } from '@/KorvaneLib/Database/tables/pm/chartData';
import { trackEvent } from '@/platform/analytics';
import { databaseService, isDamaged, isDiskFull } from '@/platform/database';
import { inQueue } from '@/platform/serialQueue';
import {
  noteMissing,
  oweLists,
  readWholeLists,
  syncEvents,
  wereListsFetched,
  type ListResult,
  type SyncFailure,
  type SyncReport,
} from '@/platform/syncAgent';
import {
  agentConfiguration,
  runsOut,
  shouldUseKorvaneBlobStorageUrls,
  usableSession,
} from './agentConfiguration';
import { askToSyncNow } from './askToSyncNow';
import { isTestBuild } from './buildFlavor';
import { getCategories, globalModelObjects, type ListName } from './catalogue';
import { isCancel, isSessionRefused, _KorvaneAPI } from './KorvaneAPI';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { listenAlone } from './listenAlone';
import { askToBeginAnew, startPost } from './uploadLoop';

export interface DownloadResult {
  /** False when lists are missing: the download failed, was put off or cancelled. */
  ok: boolean;
  /** Their names. */
  failed: string[];
}

export interface WantedLists {
  lists: readonly ListName[];
  /** Only what is owed or has changed. Any other download owes all of these lists first. */
  isDelta: boolean;
  /** The whole catalogue. */
  isFullSync: boolean;
  /** Nobody has asked for it: it asks nothing, and covers nothing. */
  isUnasked?: boolean;
}

/** How one try ended; null when nobody is signed in any more or somebody cancelled it. */
type End = { report: SyncReport; session: Session } | FailedEnd | null;

interface FailedEnd {
  failure: SyncFailure;
  /** With whose token it was tried, if it came to that. */
  session?: Session;
  /** For the person, where it is known what went wrong. */
  text?: string;
}

/** Fetching again without asking, and then asking, take turns. */
let retryCount = 0;

/** Whether the user's first download is over. Before that there is next to nothing to work with. */
export const hasData = async (): Promise<boolean> =>
  Database.isReady() && wereListsFetched(databaseService, globalModelObjects.flat());

const syncFailedText = (errorCode: number | string): string =>
  translator('utils.alerts.messages.syncfail', { errorCode: String(errorCode) });

const namesOf = (results: readonly ListResult[]) => results.map((result) => result.modelObjectName);

/** One download, with all the tries that it takes and the questions in between. */
export class Download {
  /** Nothing has been asked of the server yet. */
  isWaiting = true;
  private isCancelled = false;
  /** There is nothing to work with until it is through, with all its tries: it covers the app. */
  private isFirst = false;
  /** Whether anything has come since the server last refused a token. */
  private getsOn = true;
  private markCancelled!: () => void;
  private readonly cancelled = new Promise<null>((resolve) => {
    this.markCancelled = () => resolve(null);
  });
  /** What is asked for whole, until that is noted: then it comes, whatever becomes of this download. */
  private toOwe: readonly string[] = [];
  /** Lists of earlier tries that were given up. */
  private readonly missing: string[] = [];

  /** `note` is told after each try whether all is here, or lists are missing that may come later. */
  constructor(
    readonly wanted: WantedLists,
    private readonly note: (isWhole: boolean) => void,
  ) {}

  /** Settles when all is here, or for now nothing more will come. */
  async run(): Promise<DownloadResult> {
    let wanted: WantedLists | null = this.wanted;
    this.isFirst = wanted.isFullSync && !wanted.isUnasked && !(await hasData());
    // The first one brings everything anyway, and goes on where it was broken off.
    if (!wanted.isDelta && !this.isFirst) this.toOwe = wanted.lists;
    while (wanted) {
      const trying: WantedLists = wanted;
      // One at a time: the agent tells only one caller what it does.
      const end = await inQueue('download', () => this.attempt(trying));
      if (!end) {
        // Whoever has been signed out doesn't go on without the rest.
        this.cancel();
        this.missing.push(...trying.lists);
      }
      wanted = end && (await ('report' in end ? this.conclude(end, trying) : this.recover(end, trying)));
    }
    // The data are here, whatever becomes of this. The next download tries it again.
    await this.followUp().catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'Download')));
    return { ok: this.missing.length === 0, failed: this.missing };
  }

  private async followUp(): Promise<void> {
    const ok = this.missing.length === 0;
    if (!this.isCancelled) {
      // Where nothing was before, nothing can be out of date, and the person waits.
      if (!this.isFirst) await Database.removeOutdatedData();
      // Whoever goes on without the rest isn't covered again: it comes meanwhile.
      else if (!ok) await noteMissing(databaseService, this.missing);
    }
    if (!ok || !Database.isReady()) return;
    await tables.ProgramDebts.handleNews(this.wanted.lists);
    await tables.AssociatedProducts.handleNews(this.wanted.lists);
  }

  cancel(): void {
    this.isWaiting = false;
    this.isCancelled = true;
    this.markCancelled();
  }

  private async attempt(wanted: WantedLists): Promise<End> {
    if (this.isCancelled) return null;
    this.isWaiting = false;
    try {
      if (this.toOwe.length > 0 && Database.isReady()) await oweLists(databaseService, this.toOwe);
      this.toOwe = [];
    } catch (failure) {
      return refused(failure);
    }
    // What the server sends should know of the user's own changes. Those that it refuses hold nothing up.
    await Promise.race([startPost(), this.cancelled]);
    let session: Session | null;
    try {
      session = await usableSession();
    } catch (failure) {
      if (isCancel(failure) || isSessionRefused(failure)) return null;
      return { ...refused(failure), text: reasonText(failure) ?? NOT_RENEWED };
    }
    if (!session || !Database.isReady()) {
      store.dispatch(clearDownloading());
      return null;
    }
    const configuration = await downloadConfiguration(session, wanted);
    if (this.isCancelled) return null;

    const end = this.listen(session);
    try {
      await KorvaneNativeSync.startSync(configuration);
    } catch (refusal) {
      Console.debug(messageOf(refusal, 'the download agent'));
      return refused(refusal);
    }
    const { isDelta, isFullSync, lists } = wanted;
    const { useKorvaneBlobStorageURLs } = configuration;
    trackEvent(TrackEvent.SYNC_STARTED, { isDeltaChanges: isDelta, isFullSync, useKorvaneBlobStorageURLs });
    store.dispatch(setDownloadingCategories(getCategories(lists, isFullSync)));
    store.dispatch(setDownloading(!this.isFirst));
    return end;
  }

  private listen(session: Session): Promise<End> {
    const ended = new Promise<End>((resolve) => {
      listenAlone(syncEvents, {
        'SyncAgent.modelObjectCompleted': ({ completedCount, totalCount, modelObjectName, hasNews }) => {
          store.dispatch(setDownloading(!this.isFirst, completedCount, totalCount, modelObjectName));
          if (hasNews) void Database.handleModalObjectSaveComplete(modelObjectName);
        },
        // No screen reads this.
        'SyncAgent.modelObjectInProgress': ({ lastUpdated }) => {
          this.getsOn = true;
          store.dispatch(setUpdateDownloading(lastUpdated));
        },
        'SyncAgent.syncComplete': (report) => resolve({ report, session }),
        'SyncAgent.syncFailed': (failure) => resolve({ failure, session }),
      });
    });
    return Promise.race([ended, this.cancelled]);
  }

  /** The agent is through. Gives what to fetch again, or null. */
  private async conclude(
    { report, session }: { report: SyncReport; session: Session },
    wanted: WantedLists,
  ): Promise<WantedLists | null> {
    const { isDelta, isFullSync } = wanted;
    const { startTime, endTime, confirmationID, successCount, failureCount, data } = report;
    trackEvent(TrackEvent.SYNC_TIME, {
      seconds: Math.trunc((Date.parse(endTime) - Date.parse(startTime)) / 1000),
      isDeltaChanges: isDelta,
      fullSync: isFullSync,
      confirmationID,
    });
    // No screen reads this: they follow the tables.
    if (!isDelta) store.dispatch(dataResync(new Date().toISOString()));
    // A few lists are no look for news, and in a hotel's network, say, nothing arrives at all.
    if (this.wanted.isFullSync && successCount > 0) {
      await StorageManager.setUserItem(AsyncStorageKeys.LAST_SYNC_TIME, String(Date.now()), session);
    }
    await StorageManager.setUserItem('loggedinForFirstTime', 'false', session);
    if (failureCount === 0)
      await StorageManager.setUserItem(AsyncStorageKeys.FULL_DOWNLOAD_DUE, 'false', session);
    store.dispatch(clearDownloading());
    if (failureCount === 0) {
      if (this.missing.length === 0) this.note(true);
      return null;
    }

    const unsaved = data.filter((list) => list.errorCodeID === SyncErrorCode.ERROR_SAVE_TO_DB);
    const timedOut = data.filter((list) => list.errorCodeID === SyncErrorCode.ERROR_TOO_MANY_ATTEMPTS);
    const notSent = data.filter((list) => list.errorCodeID === SyncErrorCode.ERROR_GET_FROM_SERVER);
    const notArrived = data.filter((list) => timedOut.includes(list) || notSent.includes(list));
    const failures = notArrived.length > 0 ? notArrived : unsaved;
    const errorMessage = failures[0]?.errorMessage;
    trackEvent(TrackEvent.SYNC_PARTIAL_ERROR, {
      successCount,
      saveErrorCount: unsaved.length,
      timeoutErrorCount: timedOut.length,
      serverErrorCount: notSent.length,
      errorMessage,
    });
    // Those that arrived and couldn't be stored come with the next download of the catalogue.
    if (notArrived.length > 0) this.missing.push(...namesOf(unsaved));

    const lists = wanted.lists.filter((list) => namesOf(failures).includes(list));
    const modelObjects = lists.join(',');
    const again = { ...wanted, lists, isFullSync: false };
    // What can't be stored is told first: only the person can help.
    const reasons = [...unsaved, ...notArrived].map(({ reason, errorMessage: message }) => ({
      reason,
      message,
    }));
    let text = reasons.map(reasonText).find(Boolean) ?? syncFailedText('-1');
    if (notArrived.length > 0) {
      const autoretry = retryCount < MAX_GET_RETRY_COUNT;
      retryCount = autoretry ? retryCount + 1 : 0;
      trackEvent(TrackEvent.GET_ERROR, { autoretry, modelObjects, errorMessage });
      if (autoretry) return again;
    } else trackEvent(TrackEvent.PARSE_ERROR, { modelObjects });
    if (isTestBuild()) {
      const question = notArrived.length > 0 ? text : translator('utils.alerts.messages.syncparseerror');
      text = `${failures.length}(${modelObjects}: ${errorMessage}) ${question}`;
    }
    const type = notArrived.length > 0 ? 'getRequest' : 'parseError';
    return this.ask(text, type, again, reasons);
  }

  /** The agent couldn't go on. Gives what to fetch again, or null. */
  private async recover(
    { failure, text, session }: FailedEnd,
    wanted: WantedLists,
  ): Promise<WantedLists | null> {
    const { message, syncAgentErrorCode, additionalProperties } = failure;
    const isTokenRefused =
      syncAgentErrorCode === SyncAgentErrorCode.SAS_TOKEN_ERROR &&
      additionalProperties?.errorCode === UNAUTHORIZED;
    const now = currentSession();
    // On a slow line a download outlasts its token, which an upload may have renewed already. The next try takes the new
    // one, and goes on where this one was. A server that refuses every token would be asked for ever.
    if (isTokenRefused && this.getsOn && now && (now !== session || runsOut(now))) {
      this.getsOn = false;
      return wanted;
    }
    store.dispatch(clearDownloading());
    trackEvent(TrackEvent.SYNC_FAILED_ERROR, {
      message: message || 'Unknown',
      syncAgentErrorCode,
      ...additionalProperties,
    });
    const reason = text ?? reasonText(failure) ?? syncFailedText(syncAgentErrorCode);
    const again = await this.ask(reason, 'syncError', wanted, [failure]);
    if (!again || !isTokenRefused) return again;
    try {
      await _KorvaneAPI.refreshToken();
      return again;
    } catch (refusal) {
      if (isSessionRefused(refusal)) this.cancel();
      this.missing.push(...wanted.lists);
      return null;
    }
  }

  private async ask(
    text: string,
    type: string,
    again: WantedLists,
    reasons: readonly { message: string }[],
  ): Promise<WantedLists | null> {
    const isAny = (isIt: (message: string) => boolean) => reasons.some(({ message }) => isIt(message));
    const isHopeless = isAny(isDamaged);
    if (isHopeless) askToBeginAnew();
    else if (!this.isCancelled && !isAny(isDiskFull)) this.note(false);
    const isAsked = !isHopeless && !this.isCancelled && !this.wanted.isUnasked;
    const answer = isAsked ? await askToSyncNow(text, type, again.lists) : 'later';
    if (answer === 'now') return again;
    if (answer === 'later') this.missing.push(...again.lists);
    return null;
  }
}

/** The download couldn't begin: for whoever waits for it that is no different from one that breaks off. */
const refused = (reason: unknown): FailedEnd => ({
  failure: {
    message: messageOf(reason, 'the download'),
    syncAgentErrorCode: SyncAgentErrorCode.GET_REQUEST_ERROR,
  },
});

/** On a line that breaks often, looking for changes of what is here would be all that a first download gets done. */
async function missingFirst(lists: readonly string[]): Promise<string[]> {
  const whole = await readWholeLists(databaseService);
  return [...lists.filter((list) => !whole.has(list)), ...lists.filter((list) => whole.has(list))];
}

async function downloadConfiguration(session: Session, wanted: WantedLists) {
  const { lists, isDelta, isFullSync } = wanted;
  const configuration = await agentConfiguration(session);
  const isUnconfirmed =
    isTestBuild() && (await StorageManager.getUserItem(AsyncStorageKeys.DEBUG_CONFIRM_SYNC)) === 'false';
  return {
    ...configuration,
    headers: {
      ...configuration.headers,
      modelObjects: copiesLast(await missingFirst(lists)).join(','),
      getDeltaChanges: String(isDelta),
      syncPmCharting: String(await isChartDataWanted()),
      useDataLake: 'true',
      fullSync: String(isFullSync),
    },
    debugConfirmSync: !isUnconfirmed,
    useKorvaneBlobStorageURLs: await shouldUseKorvaneBlobStorageUrls(),
  };
}
