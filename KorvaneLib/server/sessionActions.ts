import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { reasonText } from '@/app/constants/reasons';
import { Refusal } from '@/app/constants/refusal';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { logoutUser as forgetCurrentUser } from '@/app/store/currentUser';
import { clearDownloading } from '@/app/store/downloading';
import { resetMenuSettingsDetails } from '@/app/store/menuSettings';
import { store } from '@/app/store/store';
import { textsOf, translator } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { PushTokenRegistration } from '@/KorvaneLib/bridges/PushTokenRegistration';
import { currentSession, type Session } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { trackEvent } from '@/platform/analytics';
import { clearTray } from '@/platform/push';
import { tryDownload } from '@/platform/syncAgent';
import { agentHeaders, getDefaultHeaders, usableSession } from './agentConfiguration';
import { askAgain } from './askAgain';
import { NO_TENANT } from './apiConstants';
import { ClientManagerAPI } from './ClientManagerAPI';
import { cancelDownloads, refreshData } from './downloads';
import { isCancel, isSessionRefused, _KorvaneAPI } from './KorvaneAPI';
import { leaveBy, screens } from './leaving';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

const text = textsOf('scenes.leaving');

/** Why a download is cancelled. */
export const SyncCancelType = {
  LOGOUT: 'logout',
  USER: 'user',
  SWITCH_ACCOUNT: 'switchAccount',
  INTERNET_OFFLINE: 'internetOffline',
} as const;

export type SyncCancelReason = (typeof SyncCancelType)[keyof typeof SyncCancelType];

/** `keepDownloading`: another download follows at once, so what covers the screen stays. */
export async function cancelSync(syncCancelType: SyncCancelReason, keepDownloading = false): Promise<void> {
  _KorvaneAPI.cancelAllRequests();
  await cancelDownloads(await getDefaultHeaders());
  trackEvent(TrackEvent.SYNC_CANCELED, { syncCancelType });
  store.dispatch(clearDownloading(keepDownloading));
}

export async function restartSync(): Promise<void> {
  await cancelSync(SyncCancelType.USER, true);
  void refreshData(false);
}

// --- Starting anew

/** What is deleted must come back, so the server gives one row first. Null when there is nobody to ask for. */
async function sessionWithData(): Promise<Session | null> {
  const owner = StorageManager.getSessionKey('');
  try {
    const session = await usableSession();
    if (session) await tryDownload(await agentHeaders(session), 'users', session.userID);
    // Somebody else may have signed in meanwhile.
    return StorageManager.getSessionKey('') === owner ? session : null;
  } catch (failure) {
    // The person is on the way to the sign-in, and knows why.
    if (isCancel(failure) || isSessionRefused(failure)) return null;
    const reason = reasonText(failure) ?? messageOf(failure, 'the server');
    throw new Refusal(translator('utils.alerts.title.syncincomplete'), `${text('keptdata')}\n\n${reason}`);
  }
}

/**
 * Deletes the user's data on this device, unsent changes included, and downloads them anew. Ask before. Refuses while
 * nothing would come.
 */
export async function resetAllData(): Promise<void> {
  const session = await sessionWithData();
  if (!session) return;
  screens.discardInput();
  // The agent would go on writing into the new database.
  await cancelSync(SyncCancelType.USER, true);
  try {
    // First of all, since it makes room.
    await Database.resetDatabase(session);
  } catch (failure) {
    store.dispatch(clearDownloading());
    throw failure;
  }
  const keys = AsyncStorageKeys;
  const gone = [
    keys.recentRegularJobIDs,
    keys.recentDispatchJobIDs,
    keys.LAST_VIEWED_WORKORDER_ID,
    keys.LAST_SYNC_TIME,
    keys.FULL_DOWNLOAD_DUE,
  ];
  for (const key of gone) {
    await StorageManager.removeUserItem(key, session).catch((failure: unknown) =>
      Console.debug('A note about the old data stays: ', failure),
    );
  }
  void refreshData(false);
  trackEvent(TrackEvent.RESYNC, { isDeltaChanges: false, reset: true });
}

// --- Leaving

/**
 * The next person shall neither get this one's push messages nor find them in the phone's tray. Whoever has a session by
 * now may sign the phone off: after acting as somebody, that person's own no longer counts.
 */
function signOffPhone(): void {
  getDefaultHeaders()
    .then(PushTokenRegistration.handleFirebaseTokenUnregistration)
    .catch((failure: unknown) => Console.debug('The phone was not signed off: ', failure));
  clearTray().catch((failure: unknown) => Console.debug('The tray was not cleared: ', failure));
}

const cancelBeforeLeaving = (reason: SyncCancelReason): Promise<void> =>
  cancelSync(reason).catch((failure: unknown) => Console.debug('Error Cancelling sync', failure));

/** Signs out. The user's data and unsent changes stay on the device, for the next time. */
export async function logout(): Promise<void> {
  await cancelBeforeLeaving(SyncCancelType.LOGOUT);
  signOffPhone();
  store.dispatch(forgetCurrentUser());
  store.dispatch(resetMenuSettingsDetails());
  await Database.removeCurrentSession();
}

/** A button that seems to do nothing is worse than a message. After a refusal the person is at the sign-in anyway. */
function tellFailure(failure: unknown): void {
  if (currentSession() && !isCancel(failure))
    showAutoDismissAlert(translator('global.error'), messageOf(failure, 'the session'));
}

/** Back to the choice of tenants. */
async function leaveTenant(): Promise<void> {
  await cancelSync(SyncCancelType.SWITCH_ACCOUNT);
  await ClientManagerAPI.getAccessTokenForCM(signOffPhone, tellFailure, NO_TENANT);
}

const noteLeft = (impersonationID: string): Promise<void> =>
  StorageManager.setGlobalItem(AsyncStorageKeys.LEFT_IMPERSONATION, impersonationID).catch(
    (failure: unknown) => Console.debug('The end of acting as somebody was not noted: ', failure),
  );

/** Once the server has agreed, this person's session is over, whatever the line does next. */
async function endImpersonation(session: Session, impersonationID: string): Promise<void> {
  // On a slow line people close the app. It would go on as that person, whose edits the server no longer takes from here.
  await noteLeft(impersonationID);
  try {
    await ClientManagerAPI.stopImpersonate(impersonationID);
  } catch (failure) {
    await noteLeft('');
    return tellFailure(failure);
  }
  const now = currentSession();
  // A renewal on the way has led back already, and the list of tenants is being read.
  if (now && !now.impersonationID) return signOffPhone();
  await cancelBeforeLeaving(SyncCancelType.SWITCH_ACCOUNT);
  try {
    await askAgain(() => _KorvaneAPI.refreshToken({ ...(currentSession() ?? session), shardID: NO_TENANT }));
    signOffPhone();
  } catch (failure) {
    Console.debug('No session of the own after acting as somebody: ', failure);
    // After a refusal the person is on the way to the sign-in already, and knows why.
    if (!isSessionRefused(failure)) showAutoDismissAlert(translator('global.error'), text('signinagain'));
    await logout();
  }
}

/** Whoever signs out is not let in again by a name alone, nor is anybody else. */
const forgetSignInPage = (): Promise<void> =>
  _KorvaneCommon
    .forgetSignInPage()
    .catch((failure: unknown) => Console.debug('The sign-in page was not forgotten: ', failure));

/** Signs out; an administrator who acts as somebody else comes back to the own account instead. Ask before. */
export async function logoutUser(): Promise<void> {
  trackEvent(TrackEvent.LOGOUT);
  await forgetSignInPage();
  const session = currentSession();
  if (!session?.impersonationID) return logout();
  _KorvaneAPI.isReturning = true;
  await endImpersonation(session, session.impersonationID).finally(() => {
    _KorvaneAPI.isReturning = false;
  });
}

const cancelRequests = () => _KorvaneAPI.cancelAllRequests();

const pending = () => translator('components.globalsyncingbanner.pendingchanges');

/**
 * For who is signed out without having asked for it. Own changes go up with the next sign-in; what somebody did as
 * another person would wait here without anybody knowing.
 */
export async function tellUnsentOfOther({ impersonationID, userName: name }: Session): Promise<void> {
  const count = impersonationID ? await Database.countPending().catch(() => 0) : 0;
  if (count > 0) showAutoDismissAlert(pending(), text('unsentofother', { count, name }));
}

export function logoutUserWithAlert(): Promise<void> {
  const { impersonationID, userName: name } = currentSession() ?? {};
  const leaveText = translator('scenes.tools.toolsscreen.logoutbutton');
  const logoutQuestion = (count: number, mayStay: boolean) => ({
    title: pending(),
    message: text(mayStay ? 'unsentorstay' : 'unsent', { count }),
    cancel: translator('utils.alerts.actions.cancel'),
    leave: leaveText,
  });
  const returnQuestion = (count: number) => ({
    title: pending(),
    message: `${text('unsentofother', { count, name })} ${text('endnow')}`,
    leave: leaveText,
  });
  return leaveBy({
    ask: (count, mayStay) =>
      count ? (impersonationID ? returnQuestion(count) : logoutQuestion(count, mayStay)) : null,
    go: logoutUser,
    cancel: impersonationID ? cancelRequests : undefined,
    putAway: impersonationID ? undefined : () => forgetSignInPage().then(() => Database.endWithApp()),
  });
}

export function switchUserPressed(): Promise<void> {
  return leaveBy({
    ask: (count) =>
      count
        ? {
            title: pending(),
            message: text('unsentintenant', { count }),
            leave: translator('scenes.tools.toolsscreen.switchaccounts'),
          }
        : null,
    go: leaveTenant,
    cancel: cancelRequests,
  });
}
