import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { inQueue } from '@/platform/serialQueue';

const KEY = AsyncStorageKeys.PROGRAMS_TO_APPLY;

/** How many applications of a program are under way or wait. Only the last one brings all that was changed. */
const underWay = new Map<string, number>();

/** The programs whose last change hasn't reached all of their assets: the app was ended meanwhile, or it failed. */
export const readOwedPrograms = async (): Promise<string[]> =>
  idsOf(await StorageManager.getUserItem(KEY)).filter((programID) => !underWay.get(programID));

/** The program is owed to its assets from now on, until it has been applied. */
export async function oweUntilApplied(programID: string, application: Promise<void>): Promise<void> {
  const owner = currentSession();
  const change = (isOwed: boolean) =>
    inQueue(KEY, async () => {
      const others = idsOf(await StorageManager.getUserItem(KEY, owner)).filter((id) => id !== programID);
      const owed = isOwed ? [...others, programID] : others;
      await StorageManager.setUserItem(KEY, JSON.stringify(owed), owner);
    });
  const count = (by: number) => underWay.set(programID, (underWay.get(programID) ?? 0) + by);

  count(1);
  try {
    await Promise.all([change(true), application]);
  } finally {
    count(-1);
  }
  if (underWay.get(programID) === 0) await change(false);
}
