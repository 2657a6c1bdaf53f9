import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { currentSession, type Session } from '@/KorvaneLib/Database/currentSession';
import { userDatabaseName } from '@/KorvaneLib/Database/ShardDbClient';
import { isChartDataWanted } from '@/KorvaneLib/Database/tables/pm/chartData';
import { keyValueStore } from '@/platform/keyValueStore';
import { CLOCK_TOLERANCE } from './deviceTime';
import { _KorvaneAPI } from './KorvaneAPI';

export const staleToken = (session: Session): boolean => Date.parse(session.expires) < Date.now();

/** Whether its token won't last for a while: a transfer takes its time, and the clock here may be a little slow. */
export const runsOut = (session: Session): boolean =>
  Date.parse(session.expires) < Date.now() + CLOCK_TOLERANCE;

/**
 * The session with a token that lasts for a while. None when nobody is signed in; fails when the token can't be renewed.
 */
export async function usableSession(): Promise<Session | null> {
  const session = currentSession();
  if (!session || !runsOut(session)) return session;
  await _KorvaneAPI.refreshToken();
  return currentSession();
}

/** A key of one user, whatever the tenant. */
export const getChartsDataAsyncStorageKey = (key: string): string => `${key}-${currentSession()?.userID}`;

export async function shouldUseKorvaneBlobStorageUrls(): Promise<boolean> {
  return (await keyValueStore.get(AsyncStorageKeys.USE_KORVANE_BLOB_STORAGE_URLS)) === 'true';
}

/** What every request of the agents carries. */
export async function agentHeaders(session: Session | null): Promise<Record<string, string>> {
  const deviceID = _KorvaneAPI.getDeviceID();
  return {
    requireConfirmationCall: 'true',
    installationID: await _KorvaneCommon.installationID(),
    ...(deviceID && { deviceID }),
    ...(session && { userID: session.userID, Authorization: `Bearer ${session.accessToken}` }),
  };
}

/** Whose data an agent is to work on. */
export async function agentConfiguration(session: Session) {
  const headers = await agentHeaders(session);
  return {
    headers,
    dbFileName: userDatabaseName(session),
    shardID: session.shardID,
    userID: session.userID,
    installationID: await _KorvaneCommon.installationID(),
  };
}

/** The headers of requests about the agents themselves, with the token as it is. */
export async function getDefaultHeaders(): Promise<Record<string, string>> {
  return {
    ...(await agentHeaders(currentSession())),
    syncPmCharting: String(await isChartDataWanted()),
    useDataLake: 'true',
  };
}
