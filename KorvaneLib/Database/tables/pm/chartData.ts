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

/** What assets have of a program. Custom values travel with their fields. */
const COPIES = ['assetSections', 'components', 'componentTasks', 'customFields'];

/** All that is looked into when a program reaches its assets. */
export const APPLIED_LISTS = [...new Set([...CHART_LISTS, 'assets', ...COPIES])];

/**
 * The order in which a download asks for lists. A part of a program that the office makes meanwhile must not come
 * without its copies, so these are asked for last.
 */
export const copiesLast = (lists: readonly string[]): string[] => [
  ...lists.filter((list) => !COPIES.includes(list)),
  ...lists.filter((list) => COPIES.includes(list)),
];

const KEYS = [AsyncStorageKeys.PM_CHART_DATA_IS_SYNCED, AsyncStorageKeys.SYNC_PM_CHARTS_DATA_SETTING];

/**
 * Whether this device holds the user's PM chart data: they have been downloaded here, in this tenant, and the downloads
 * since have brought their changes. That is enough to show and edit a chart; what goes on to make, copy or remove rows
 * of others needs `inWholeCharts`.
 */
export async function isChartDataComplete(): Promise<boolean> {
  const userID = currentSession()?.userID;
  if (!userID || databaseService.dbFileName === null) return false;
  const values = await Promise.all(KEYS.map((key) => keyValueStore.get(`${key}-${userID}`)));
  if (!values.every((value) => value === 'true')) return false;
  return areListsHere(databaseService, APPLIED_LISTS);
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
