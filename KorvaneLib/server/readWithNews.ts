import type { Tables } from '@/KorvaneLib/Database/registry';
import { fetchTables } from './downloads';

/** Milliseconds for which somebody who wants to go on waits for news, at most. */
export const newsPatience = { milliseconds: 4000 };

/**
 * Nobody is asked for what a colleague may have done already: where something is lacking, this looks for news of these
 * tables, and reads again. Without a quick answer it stays as this device knows it.
 */
export async function readWithNews<Found>(
  read: () => Promise<Found>,
  lacks: (found: Found) => boolean,
  newsOf: readonly Tables[keyof Tables][],
): Promise<Found> {
  const found = await read();
  if (!lacks(found)) return found;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const isLate = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, newsPatience.milliseconds);
  });
  await Promise.race([fetchTables(newsOf), isLate]);
  clearTimeout(timer);
  return read();
}
