import type { Week } from '@/week/Week';

/** Those of a few lists, of an upload and of its second try. */
const SOME = 20;

/** Nothing there would slow down who asks again and again: the phone would be hot, and soon empty. */
export const restsInPocket = async ({ phones }: Week): Promise<string[]> =>
  phones
    .filter(({ isRunning, isLocked, line }) => isRunning && isLocked && line.failures > SOME)
    .map(({ owner, line }) => `${owner}'s phone has asked ${line.failures} times`);
