/*
 * Starts a server for a test, points the app's global settings at it, signs users in through the
 * app's own login, and clears up afterwards. Settings, session and databases are shared by the
 * whole process, so each `openTestServer` needs its `closeTestServer` before the next one.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { filter, firstValueFrom } from 'rxjs';

import { startServer, type DevServer } from '@/devserver/startServer';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import Korvane from '@/KorvaneLib/server/Korvane';
import { _KorvaneAPI } from '@/KorvaneLib/server/KorvaneAPI';
import { usualPauses } from '@/KorvaneLib/server/Retry';
import { uploadDelay } from '@/KorvaneLib/server/uploadTrigger';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService, deleteDatabaseFile } from '@/platform/database';
import { forceReachable } from '@/platform/reachability';
import { settings } from '@/platform/settings';
import { pace } from '@/platform/transfer/pace';

/** For tests: a server of their own, and the app in front of it, with nobody signed in. */
export async function openTestServer(): Promise<DevServer> {
  // The unit tests' preset puts the phone's `fetch` over that of Node.
  const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
  if (originalfetch) globalThis.fetch = originalfetch;
  const server = await startServer();
  // The address is known only once the server has started. The pauses below are cut to
  // milliseconds, so that retries and uploads don't hold up a test.
  settings.BASE_API = `${server.address}/`;
  pace.retries = [1, 1];
  uploadDelay.milliseconds = 5;
  Object.assign(usualPauses, { first: 5, longest: 20 });
  forceReachable(true);
  // The session starts as 'WAITING' until the stored one has been looked up; a sign-in before that
  // could be overtaken by it.
  await firstValueFrom(currentSessionSubject.pipe(filter((session) => session !== 'WAITING')));
  return server;
}

export async function signIn(userName: string, shardID?: string): Promise<void> {
  const { data } = await _KorvaneAPI.login(userName, 'sample');
  await Korvane.updateSession(data);
  const session = currentSession();
  // Moves to another shard by refreshing the session that the login has just made.
  if (shardID && session) await Korvane.refreshToken({ ...session, shardID });
}

/** Signs out and leaves nothing of the user behind. */
export async function closeTestServer(server: DevServer): Promise<void> {
  // Cleared before the steps below, which may still speak to the server.
  server.faults.clear();
  await Korvane.cancelSync('logout');
  const session = currentSession();
  // Has to come before the logout, since it needs the session whose database it resets.
  if (session) await Database.resetDatabase(session);
  await Korvane.logout();
  // Asks anew after each answer, because another alert may take the place of the one answered.
  for (let alert = currentAlert(); alert; alert = currentAlert())
    answerAlert(alert, alert.buttons[0] ?? null);
  for (const name of await databaseService.getDBList()) {
    // The master database and the file in use now are spared.
    if (name !== 'KorvaneMaster.db' && name !== databaseService.dbFileName) await deleteDatabaseFile(name);
  }
  await AsyncStorage.clear();
  await server.close();
}

/**
 * Has no limit of its own, so a condition that never holds runs into the test's timeout.
 * `lockPhone` finds this file's name in the call stack to let these timers run on; renaming the
 * file would stop them while the phone is locked.
 */
export async function until(condition: () => unknown): Promise<void> {
  while (!(await condition())) await new Promise((resolve) => setTimeout(resolve, 2));
}
