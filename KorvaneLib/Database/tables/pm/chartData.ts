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
] as const;

/** What assets have of a program. Custom values travel with their fields. */
const COPIES = ['assetSections', 'components', 'componentTasks', 'customFields'] as const;
const isCopied = (list: string): boolean => COPIES.some((name) => name === list);

/** All that is looked into when a program reaches its assets. */
export const APPLIED_LISTS = [...new Set([...CHART_LISTS, 'assets' as const, ...COPIES])];

/**
 * The order in which a download asks for lists. A part of a program that the office makes meanwhile must not come
 * without its copies, so these are asked for last.
 */
export const copiesLast = (lists: readonly string[]): string[] => [
  ...lists.filter((list) => !isCopied(list)),
  ...lists.filter(isCopied),
];

const { PM_CHART_DATA_IS_SYNCED, SYNC_PM_CHARTS_DATA_SETTING } = AsyncStorageKeys;

/** Whether the user's downloads bring the PM chart data. */
export const isChartDataWanted = async (): Promise<boolean> =>
  (await keyValueStore.get(`${SYNC_PM_CHARTS_DATA_SETTING}-${currentSession()?.userID}`)) === 'true';

/**
 * Whether this device holds the user's PM chart data: they have been downloaded here, in this tenant, and the downloads
 * since have brought their changes. That is enough to show and edit a chart; what goes on to make, copy or remove rows
 * of others needs `inWholeCharts`.
 */
export const isChartDataComplete = async (): Promise<boolean> =>
  databaseService.dbFileName !== null &&
  (await isChartDataWanted()) &&
  areListsHere(databaseService, APPLIED_LISTS);

/** From now on the user's downloads bring the PM chart data, or leave them out. `isHere` is only stored, for support. */
export async function setChartDataKept(userID: string, isKept: boolean, isHere = isKept): Promise<void> {
  await keyValueStore.set(`${SYNC_PM_CHARTS_DATA_SETTING}-${userID}`, String(isKept));
  await keyValueStore.set(`${PM_CHART_DATA_IS_SYNCED}-${userID}`, String(isHere));
}

/** Refused, since part of the PM chart data is missing here. After their download the same call works. */
export class ChartDataMissingError extends Error {
  override readonly name = 'ChartDataMissingError';

  constructor() {
    super('the PM chart data are not complete on this device');
  }
}
