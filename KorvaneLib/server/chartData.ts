import { AsyncStorageKeys } from '../../app/constants/storageKeys';
import { keyValueStore } from '../../platform/keyValueStore';
import { currentSession } from '../Database/currentSession';

/**
 * Whether this device holds the user's PM chart data whole: they have been downloaded once, and every download since
 * has brought their changes.
 */
export async function isChartDataComplete(): Promise<boolean> {
  const userID = currentSession()?.userID;
  if (!userID) return false;
  const keys = [AsyncStorageKeys.PM_CHART_DATA_IS_SYNCED, AsyncStorageKeys.SYNC_PM_CHARTS_DATA_SETTING];
  const values = await Promise.all(keys.map((key) => keyValueStore.get(`${key}-${userID}`)));
  return values.every((value) => value === 'true');
}

/** Refused, since part of the PM chart data is missing here. After their download the same call works. */
export class ChartDataMissingError extends Error {
  override readonly name = 'ChartDataMissingError';

  constructor() {
    super('the PM chart data are not complete on this device');
  }
}
