import { delayInFront } from './delayInFront';

/** For what only tells or shows something: in a pocket nobody waits for it, and there it stands still. */
export const plainDelay: typeof delayInFront = (work, milliseconds) => {
  const timer = setTimeout(work, milliseconds);
  return () => clearTimeout(timer);
};

/**
 * What comes of the work, or undefined once it takes longer than that: then it goes on without whoever waited. Locking the
 * phone ends the wait, unless another `delay` is given.
 */
export async function inTime<Result>(
  work: Promise<Result>,
  milliseconds: number,
  delay = delayInFront,
): Promise<Result | undefined> {
  let cancel = () => {};
  const late = new Promise<undefined>((resolve) => {
    cancel = delay(() => resolve(undefined), milliseconds);
  });
  try {
    return await Promise.race([work, late]);
  } finally {
    cancel();
  }
}
