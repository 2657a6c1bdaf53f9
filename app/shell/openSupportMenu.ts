import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { mailSupport } from '@/app/widgets/support/mailSupport';
import { tellDisconnected } from '@/app/widgets/support/syncHelp';
import { Database } from '@/KorvaneLib/Database/Database';
import Korvane from '@/KorvaneLib/server/Korvane';
import { sendEverything } from '@/KorvaneLib/server/uploadLoop';
import { databaseService } from '@/platform/database';
import { keyValueStore } from '@/platform/keyValueStore';
import { isReachable } from '@/platform/reachability';
import { oweLists } from '@/platform/syncAgent';

interface AppState {
  stateData: ConnectionStatus;
  contentReady: boolean;
}

async function supportMail({ stateData, contentReady }: AppState): Promise<string> {
  const session = currentSession();
  const lines: [label: string, value: unknown][] = [
    ['InstallationID', `${await _KorvaneCommon.installationID()}\n`],
    ['Connected', stateData.connected],
    ['Authentication', stateData.authState],
    ['DB Version', await keyValueStore.get('Pragma_Version')],
    ['shardID', session?.shardID ?? (await keyValueStore.get('shardID'))],
    ['userID', session?.userID ?? (await keyValueStore.get('userID'))],
    ['contentReady', contentReady],
    ['email', session?.userName],
  ];
  const known = lines.map(([label, value]) => `${label}: ${value ?? 'none'}\n`).join('');
  return known + Database.getDatabaseInitSteps().join(',');
}

async function contactSupport(state: AppState): Promise<void> {
  const subject = 'Korvane Mobile Customer Support (Android)';
  await mailSupport(subject, await supportMail(state));
}

/** A download that was started here runs. */
let isSyncing = false;

function syncNow(): void {
  // Or the person would learn of it when the line is back.
  if (!isReachable()) return tellDisconnected();
  isSyncing = true;
  void sendEverything();
  void Korvane.refreshData(() => (isSyncing = false), false);
}

async function logout(): Promise<void> {
  // Whatever kept the app from opening may lie in the data. Without a database, or room in it, people leave all the same.
  await oweLists(databaseService).catch(() => undefined);
  await Korvane.logoutUserWithAlert();
}

/** The way on for somebody whose app stays at its first screen. */
export async function openSupportMenu(state: AppState): Promise<void> {
  // Where the session couldn't be read, perhaps because another window has it, there is nothing to sign out of.
  const hasUser = currentSession() !== null;
  showAlertWithMultipleActions('Support Information', 'Customer Support Information', [
    { text: translator('scenes.tools.settings.contactsupport'), onPress: () => void contactSupport(state) },
    hasUser && !isSyncing && { text: translator('scenes.tools.toolsscreen.syncnowbutton'), onPress: syncNow },
    hasUser && { text: translator('scenes.tools.toolsscreen.logoutbutton'), onPress: () => void logout() },
  ]);
}
