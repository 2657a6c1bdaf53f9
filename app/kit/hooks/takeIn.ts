import { delayInFront } from '@/platform/delayInFront';
import { inTime, plainDelay } from '@/platform/inTime';
import { flushPendingWrites, hasPendingWrites } from './usePendingWrite';

/** For how long at most something is waited for. The phone may never tell how a picker ended, and must save all the same. */
const PATIENCE = 60_000;

/** Each tells whether it worked. */
const underWay = new Set<Promise<boolean>>();

/** How many alerts tell at the moment that something typed can't be taken. */
let refusals = 0;

/**
 * Until the person has read why something typed can't be taken, nothing that was pressed is done: a save would store the
 * former value.
 */
export async function refuseUntil(isRead: Promise<unknown>): Promise<void> {
  refusals += 1;
  await isRead;
  refusals -= 1;
}

/**
 * Does what a person believes to be done already: a chosen photo is made smaller, and stored. `useAction`, buttons, the
 * links of headers, the back key, closing and signing out wait for it. Its failure, which the caller tells, stops them.
 * Whoever gets the result and has more to do with it takes that in as well, at once.
 */
export function takeIn<Result>(work: () => Promise<Result>): Promise<Result> {
  const running = work();
  const settled: Promise<boolean> = running.then(
    () => true,
    () => false,
  );
  underWay.add(settled);
  void settled.then(() => underWay.delete(settled));
  return running;
}

/** Whether something has to be taken in before what the screen holds may be saved or left. */
export const holdsMore = (): boolean => hasPendingWrites() || underWay.size > 0 || refusals > 0;

/** Locking the phone doesn't end it, or a photo would be left out. */
async function patiently(work: Promise<boolean>): Promise<boolean> {
  const isDone = await inTime(work, PATIENCE, plainDelay);
  underWay.delete(work);
  return isDone ?? true;
}

/** Takes in typing that waits for a pause, and all that is under way. False when some of it has failed. */
export async function takeInAll(): Promise<boolean> {
  await flushPendingWrites();
  if (refusals > 0) return false;
  while (underWay.size > 0) {
    const done = await Promise.all([...underWay].map(patiently));
    if (done.includes(false)) return false;
    // Whoever waited for it takes it from here, and may have begun the next step.
    await new Promise<void>((resolve) => void delayInFront(resolve));
  }
  return true;
}
