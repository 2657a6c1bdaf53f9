import { showAutoDismissAlert } from '@/app/constants/alerts';
import { UNAUTHORIZED } from '@/app/constants/serviceCodes';
import { store } from '@/app/store/store';
import { updateAppDataBackupButtonActionCreator } from '@/app/store/uiChanges';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { AgentError } from '@/platform/transfer/AgentError';
import { postEvents } from '@/platform/uploadAgent';
import { agentConfiguration, usableSession } from './agentConfiguration';
import { _KorvaneAPI } from './KorvaneAPI';
import { listenAlone } from './listenAlone';
import { startPost } from './uploadLoop';

/** Whose data the upload agent is to back up or send. */
async function getDefaultProperties() {
  const session = await usableSession();
  if (!session) throw new Error('A session was not found. User not logged in.');
  return agentConfiguration(session);
}

const setIsBackingUp = (isRunning: boolean) =>
  store.dispatch(updateAppDataBackupButtonActionCreator(isRunning));

function reportBackupError(reason: string): void {
  const message = `Unable to backup data: ${reason}`;
  Console.error(message);
  showAutoDismissAlert('Backup Error', message);
}

/** The server may have ended a token before its time. */
async function sendBackup(properties: Awaited<ReturnType<typeof getDefaultProperties>>) {
  try {
    return await KorvaneNativePost.startAppDataBackupPost(properties);
  } catch (failure) {
    if (!(failure instanceof AgentError) || failure.status !== UNAUTHORIZED) throw failure;
    await _KorvaneAPI.refreshToken();
    return KorvaneNativePost.startAppDataBackupPost(await getDefaultProperties());
  }
}

/** Sends a copy of the change queue to support, and tells the person how that went. */
export async function startAppDataSync(): Promise<void> {
  let properties: Awaited<ReturnType<typeof getDefaultProperties>>;
  setIsBackingUp(true);
  try {
    properties = await getDefaultProperties();
  } catch (failure) {
    setIsBackingUp(false);
    return reportBackupError(messageOf(failure, 'the backup'));
  }
  listenAlone(postEvents, {
    'AppDataBackupAgent.processed': () => {
      showAutoDismissAlert(
        'Backup Complete',
        `Backup successful for installationID: ${properties.installationID}`,
      );
      setIsBackingUp(false);
    },
  });
  try {
    const { started } = await sendBackup(properties);
    if (!started) setIsBackingUp(false);
  } catch (failure) {
    setIsBackingUp(false);
    const { userInfo } = failure as { userInfo?: unknown };
    reportBackupError(String(userInfo ?? messageOf(failure, 'the backup')));
  }
}

/** Has everything sent that is queued, also what rests after its refusals. */
export async function sendAppPosts(): Promise<void> {
  try {
    await KorvaneNativePost.sendPendingPosts(await getDefaultProperties());
    // Joins that pass, so that the person sees its progress.
    await startPost();
  } catch (failure) {
    Console.debug('Unable to send pending posts: ', failure);
  }
}
