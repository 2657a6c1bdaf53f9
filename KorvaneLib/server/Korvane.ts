import { tellNotRenewed } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { currentSession, currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { trackEvent } from '@/platform/analytics';
import { setRequestHeaders } from '@/platform/syncAgent';
import {
  agentHeaders,
  getChartsDataAsyncStorageKey,
  getDefaultHeaders,
  shouldUseKorvaneBlobStorageUrls,
  staleToken,
  usableSession,
} from './agentConfiguration';
import {
  downloadingCategoriesList,
  entityLists,
  getCategories,
  globalModelObjects,
  listOf,
  type ListName,
} from './catalogue';
import { connectionAuthCombined } from './connection';
import { hasData, type DownloadResult } from './Download';
import { getArrGlobalObjects, refreshData, removeAllSyncListeners, startDownload } from './downloads';
import {
  _KorvaneAPI,
  sessionAccess,
  tokenEvents,
  type ApiResponse,
  type PDFDocument,
  type PDFRecipient,
} from './KorvaneAPI';
import { screens } from './leaving';
import * as onlineRequests from './onlineRequests';
import { sendDocuments } from './sendDocuments';
import * as sessionActions from './sessionActions';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { postConnectionCombined, startUploadTrigger } from './uploadTrigger';

export type { DownloadResult } from './Download';
export { SyncCancelType } from './sessionActions';

/** Told how a download has ended, whichever way it did. */
type Completion = ((result: DownloadResult) => void) | null | undefined;

const listsOf = (modelObjects: readonly string[] | string): ListName[] =>
  (typeof modelObjects === 'string' ? modelObjects.split(',') : modelObjects).flatMap(
    (name) => listOf(name) ?? [],
  );

/**
 * All that reaches beyond the device's own database, as one interface. Each thing it does has a module of its own: what is
 * new stands there alone, and is called there. Members without a caller in the app belong to the interface all the same.
 */
class Korvane {
  /** Known once `setDeviceType` has settled. */
  isTabletDevice = false;

  readonly connectionAuthCombined = connectionAuthCombined;
  readonly postConnectionCombined = postConnectionCombined;
  readonly postConnectionSubscription = startUploadTrigger();

  readonly formsEntities = entityLists.formsEntities;
  readonly documentEntities = entityLists.documentEntities;
  readonly commHubEntities = entityLists.commHubEntities;
  readonly peopleEntities = entityLists.peopleEntities;
  readonly certificationEntities = entityLists.certificationEntities;
  readonly assetsEntities = entityLists.assetsEntities;
  readonly fileManagerEntities = entityLists.fileManagerEntities;
  readonly maintenanceEntities = entityLists.maintenanceEntities;
  readonly jobsEntities = entityLists.jobsEntities;
  readonly timeEntities = entityLists.timeEntities;
  readonly inventoryEntities = entityLists.inventoryEntities;
  readonly reportsEntities = entityLists.reportsEntities;
  readonly chartEntities = entityLists.chartEntities;
  readonly downloadingCategoriesList = downloadingCategoriesList;
  readonly globalModelObjects = globalModelObjects;
  readonly getCategories = getCategories;
  readonly getArrGlobalObjects = getArrGlobalObjects;

  readonly getDefaultHeaders = getDefaultHeaders;
  readonly staleToken = staleToken;
  readonly getChartsDataAsyncStorageKey = getChartsDataAsyncStorageKey;
  readonly shouldUseKorvaneBlobStorageUrls = shouldUseKorvaneBlobStorageUrls;

  readonly hasData = hasData;
  readonly removeAllSyncListeners = removeAllSyncListeners;

  readonly cancelSync = sessionActions.cancelSync;
  readonly restartSync = sessionActions.restartSync;
  readonly resetAllData = sessionActions.resetAllData;
  readonly logout = sessionActions.logout;
  readonly logoutUser = sessionActions.logoutUser;
  readonly logoutUserWithAlert = sessionActions.logoutUserWithAlert;
  readonly switchUserPressed = sessionActions.switchUserPressed;

  readonly getOnlineData = onlineRequests.getOnlineData;
  readonly getDataResponse = onlineRequests.getDataResponse;
  readonly getFormSubmissionOnline = onlineRequests.getFormSubmissionOnline;
  readonly getOnlineJobsBySearchText = onlineRequests.getOnlineJobsBySearchText;
  readonly getOnlineJobsData = onlineRequests.getOnlineJobsData;
  readonly getFile = onlineRequests.getFile;
  readonly getFormLinkedData = onlineRequests.getFormLinkedData;
  readonly getBeaconID = onlineRequests.getBeaconID;
  readonly formDraftCreated = onlineRequests.formDraftCreated;
  readonly getEmbeddedReport = onlineRequests.getEmbeddedReport;

  constructor() {
    sessionAccess.getSession = currentSession;
    sessionAccess.updateSession = this.updateSession;
    tokenEvents.loginRequired = this.loginRequired;
    setRequestHeaders(async () => agentHeaders(await usableSession()));
  }

  // --- Session

  getSession = () => currentSessionSubject.value;

  updateSession: typeof sessionAccess.updateSession = (response, renewed) =>
    Database.createSession(response, renewed);

  refreshToken = (session?: Session): Promise<ApiResponse<TokenResponse>> =>
    _KorvaneAPI.refreshToken(session);

  private refused: Session | null = null;

  /** The server refuses to renew the session. Until the person can leave, edits are stored and queued as without a signal. */
  loginRequired = async (reason: unknown): Promise<void> => {
    const session = currentSession();
    // Whatever asks the server meanwhile is refused, too.
    if (session && this.refused === session) return;
    this.refused = session;
    Console.debug('Logging out, because token refresh failed - ', reason);
    trackEvent(TrackEvent.AUTOMATIC_LOGOUT);
    tellNotRenewed();
    await screens.readyToLeave();
    if (session !== currentSession()) return;
    if (session) await sessionActions.tellUnsentOfOther(session);
    await this.logout();
  };

  login(
    userName: string,
    password: string,
    onSuccess?: (response: ApiResponse<TokenResponse>) => void,
    onFailure: (failure: unknown) => void = (failure) => Console.debug('login failed ', failure),
  ): void {
    _KorvaneAPI.login(userName, password).then(onSuccess, onFailure);
  }

  /** Its answer has the address of the user's sign-in page, if there is one. A failure is answered, not thrown. */
  isSSOUser(email: string): Promise<ApiResponse<string> | Error> {
    return _KorvaneAPI.isSSOCheck(email).catch((failure: Error) => {
      Console.debug('sso check failed: ', failure);
      return failure;
    });
  }

  changePassword = (email: string) => _KorvaneAPI.changePassword(email);

  async setDeviceType(): Promise<void> {
    this.isTabletDevice = (await KorvaneNative.getDeviceType()) === 'TABLET';
  }

  getAsyncStorageBySession = (key: string) => StorageManager.getUserItem(key);

  setAsyncStorageBySession = (key: string, text: string) => StorageManager.setUserItem(key, text);

  // --- Downloads

  getEntitiesForCharts = (): readonly string[] => entityLists.chartEntities;

  /** Downloads some lists. Returns when that is asked for; a running download ends first. */
  async startAsyncRefreshDataObjects(
    completion: Completion,
    isDeltaChanges: boolean,
    modelObjects: readonly string[] | string,
    isFullSync: boolean,
  ): Promise<void> {
    const wanted = { lists: listsOf(modelObjects), isDelta: isDeltaChanges, isFullSync };
    void startDownload(wanted).then(completion);
  }

  /** Downloads everything, or what has changed of it. */
  async refreshData(completion: Completion, isDeltaChanges: boolean, isUnasked?: boolean): Promise<void> {
    void refreshData(isDeltaChanges, isUnasked).then(completion);
  }

  /** Settles with the end of the download, however it ended. */
  async getData(
    modelObjects: readonly string[] | string,
    isDeltaChanges: boolean,
  ): Promise<'success' | 'incomplete'> {
    const lists = listsOf(modelObjects);
    const { ok } = await startDownload({ lists, isDelta: isDeltaChanges, isFullSync: false });
    return ok ? 'success' : 'incomplete';
  }

  // --- Documents

  getPDFAggregate: typeof _KorvaneAPI.getPDFAggregate = async (documents, signal) => {
    await sendDocuments(documents);
    return _KorvaneAPI.getPDFAggregate(documents, signal);
  };

  /** `goesOut` is called when the office has the documents. Unless it throws, nobody can call the sharing off any more. */
  readonly sharePDF = async (
    documents: readonly PDFDocument[],
    employees: readonly PDFRecipient[],
    roles: readonly string[],
    documentName?: string,
    goesOut?: () => void,
  ) => {
    await sendDocuments(documents);
    goesOut?.();
    return _KorvaneAPI.sharePDF(documents, employees, roles, documentName);
  };
}

export default new Korvane();
