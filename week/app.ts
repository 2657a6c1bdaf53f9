import { filter, firstValueFrom } from 'rxjs';

import { Refusal } from '@/app/constants/refusal';
import { HomeItemIDs } from '@/app/home/getHomeScreenData';
import { readHomeCount, type WeeklyHours } from '@/app/home/readHomeCount';
import { store } from '@/app/store/store';
import { followLostForms } from '@/app/shell/followLostForms';
import { findLostPunch, keptPunchID } from '@/app/time/editor/keptPunch';
import { saveTimerEntries } from '@/app/time/editor/saveTimerEntries';
import { KorvaneNativePost } from '@/KorvaneLib/bridges/KorvaneNativePost';
import { currentSession, currentSessionSubject } from '@/KorvaneLib/Database/currentSession';
import { Database } from '@/KorvaneLib/Database/Database';
import { forgetInput, readLostInput } from '@/KorvaneLib/Database/keptInput';
import { getTableByName, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { ChartDataMissingError } from '@/KorvaneLib/Database/tables/pm/chartData';
import Korvane from '@/KorvaneLib/server/Korvane';
import { _KorvaneAPI } from '@/KorvaneLib/server/KorvaneAPI';
import { sendEverything, uploadEvents } from '@/KorvaneLib/server/uploadLoop';
import { answerAlert, currentAlert, subscribeToAlerts } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import type { StoredRow } from '@/platform/database/contract';
import { saveFile } from '@/platform/files';
import { forceReachable } from '@/platform/reachability';
import { readBody } from '@/platform/transfer/readBody';
import { rowsInBody } from '@/platform/transfer/rowsInBody';
import type { ClosedRecord } from '@/platform/uploadAgent';
import type { Dice } from './Dice';

/** What the play can do with the app on a phone. Each start of it loads all this anew. */

export { readLostInput };
export { downloadChartData } from '@/KorvaneLib/server/downloadChartData';
export { deeds } from './deeds';
export { findWrongCounts } from './rules/findWrongCounts';
export { forceReachable, tables };

/** Whether the person is told what to do instead. */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof Refusal || failure instanceof ChartDataMissingError;

export async function opened(): Promise<void> {
  await firstValueFrom(currentSessionSubject.pipe(filter((session) => session !== 'WAITING')));
  const failure = Database.openingFailureSubject.value;
  if (failure) throw failure;
  followLostForms();
}

export async function signIn(userName: string, shardID: string): Promise<void> {
  const { data } = await _KorvaneAPI.login(userName, 'sample');
  await Korvane.updateSession(data);
  const session = currentSession();
  if (session && session.shardID !== shardID) await Korvane.refreshToken({ ...session, shardID });
}

/** Whether deeds find what they need: somebody is signed in, and the app knows who. */
export function isInUse(): boolean {
  const session = currentSession();
  const { userID } = store.getState().currentUser;
  return Database.isReady() && session?.userID.toLowerCase() === (userID ?? '').toLowerCase();
}

export const whoIsIn = (): string | undefined => currentSession()?.userID;

/** Somebody else signs in, whatever is on its way. */
export async function changeHands(userName: string, shardID: string): Promise<void> {
  await Korvane.logout();
  await signIn(userName, shardID);
  await download(false);
}

export const download = (isDelta: boolean): Promise<unknown> =>
  new Promise((resolve) => void Korvane.refreshData(resolve, isDelta));

/** "Sync Now", until nothing is left to send. */
export async function exchange(): Promise<boolean> {
  for (let tries = 0; tries < 20; tries += 1) {
    await sendEverything();
    await download(true);
    if ((await Database.countPending()) === 0) return true;
  }
  return false;
}

export async function takePhoto(): Promise<void> {
  const file = await tables.File.getNewRecord();
  await saveFile(file.fileID!, Buffer.from('A photo').toString('base64'), 'png', false);
  await tables.File.saveEntity({ ...file, fileExtension: 'png' });
}

export const readTable = (tableName: string): Promise<StoredRow[]> =>
  databaseService.getEntitiesByQuery({ tableName, query: `SELECT * FROM "${tableName}"` });

/** All rows that the server could send, each as its table and its id. */
export async function readIDs(): Promise<[string, string][]> {
  const known = Object.values(tables as Record<string, Table>).filter(({ modelObject }) => modelObject);
  const ids = known.map(
    ({ tableName, type }) =>
      `SELECT '${tableName}' AS name, lower("${type.primaryKey}") AS id FROM "${tableName}"`,
  );
  const rows = await databaseService.getEntitiesByQuery({ tableName: '', query: ids.join(' UNION ALL ') });
  return rows.map(({ name, id }) => [String(name), String(id)]);
}

export async function hasRow(tableName: string, id: string): Promise<boolean> {
  const { primaryKey } = getTableByName(tableName)!.type;
  const query = `SELECT 1 FROM "${tableName}" WHERE "${primaryKey}" = ?`;
  return (await databaseService.getEntityByQuery({ tableName, query, values: [id] })) !== null;
}

/** What the office has closed, by record: a new try forgets why until the office refuses it again. */
const closed = new Map<string, ClosedRecord>();
uploadEvents.addListener('refused', async () => {
  if (!Database.isReady()) return;
  for (const record of await KorvaneNativePost.getClosedRecords()) closed.set(record.id, record);
});

/** The rows whose changes wait for the person's word: those of records that are still queued. */
async function readRefusedRows(): Promise<string[]> {
  if (!Database.isReady()) return [];
  const rows = [...closed.values()].map(async ({ id, entityID }) => {
    const [created, changed] = [await tables.POST.getEntity(id), await tables.PATCH.getEntity(id)];
    if (!created && !changed) return [];
    // With a draft go its answers.
    const brought = rowsInBody(readBody(created?.postBody), databaseService.schema);
    // Whoever lets go of hours that he has split lets go of both parts.
    const { parts } = readBody(changed?.changes) ?? {};
    return [entityID, ...brought.map((row) => row.id), ...(Array.isArray(parts) ? parts.map(String) : [])];
  });
  return (await Promise.all(rows)).flat();
}

/** The person reads each alert and presses one of its buttons. */
export function followAlerts(dice: Dice, onRead: (text: string, refused: readonly string[]) => void): void {
  subscribeToAlerts(() => {
    const alert = currentAlert();
    if (!alert) return;
    setTimeout(async () => {
      if (currentAlert() !== alert) return;
      const button = dice.pick(alert.buttons) ?? null;
      const pressed = button ? ` and presses "${button.text}"` : '';
      onRead(`reads "${[alert.title, alert.message].join(': ')}"${pressed}`, await readRefusedRows());
      answerAlert(alert, button);
    }, 5000);
  });
}

/** Whoever finds the editor open again in which he had clocked in or out saves it. Gives what is refused, and why. */
export async function saveLostPunches(): Promise<{ id: string; reason: string }[]> {
  const { userID } = store.getState().currentUser;
  const refused: { id: string; reason: string }[] = [];
  while (isInUse()) {
    const [first, ...further] = findLostPunch(await readLostInput())?.entries ?? [];
    if (!first) return refused;
    const id = first.timerObject.timerID!;
    try {
      await saveTimerEntries(first, further, { userID: userID!, autosave: true });
    } catch (failure) {
      if (!isRefusal(failure)) throw failure;
      refused.push({ id, reason: (failure as Error).message });
      await forgetInput(keptPunchID(id));
    }
  }
  return refused;
}

/** What the home shows of the week. */
export async function readWeeklyHours() {
  const { currentUser } = store.getState();
  const hours = (await readHomeCount(HomeItemIDs.WEEKLY_HOURS_ID, currentUser)) as WeeklyHours;
  return { employeeID: currentUser.employeeID, hours };
}
