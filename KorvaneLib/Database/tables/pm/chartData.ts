import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { databaseService } from '@/platform/database';
import { keyValueStore } from '@/platform/keyValueStore';
import { areListsHere } from '@/platform/syncAgent';

/** The lists that are downloaded only for those who ask for PM charts. */
export const CHART_LISTS = [
  'componentTaskRoutes',
  'routes',
  'programs',
  'programSections',
  'programComponents',
  'programComponentTasks',
  'programAssets',
  'componentTasks',
];

const KEYS = [AsyncStorageKeys.PM_CHART_DATA_IS_SYNCED, AsyncStorageKeys.SYNC_PM_CHARTS_DATA_SETTING];

/**
 * Whether this device holds the user's PM chart data whole: they have been downloaded here, in this tenant, and every
 * download since has brought their changes.
 */
export async function isChartDataComplete(): Promise<boolean> {
  const userID = currentSession()?.userID;
  if (!userID || databaseService.dbFileName === null) return false;
  const values = await Promise.all(KEYS.map((key) => keyValueStore.get(`${key}-${userID}`)));
  if (!values.every((value) => value === 'true')) return false;
  return areListsHere(databaseService, CHART_LISTS);
}

/** Whether the user's downloads bring the PM chart data from now on, and the device is said to have them. */
export async function setChartDataKept(userID: string, isKept: boolean): Promise<void> {
  for (const key of KEYS) await keyValueStore.set(`${key}-${userID}`, String(isKept));
}

/** Refused, since part of the PM chart data is missing here. After their download the same call works. */
export class ChartDataMissingError extends Error {
  override readonly name = 'ChartDataMissingError';

  constructor() {
    super('the PM chart data are not complete on this device');
  }
}
