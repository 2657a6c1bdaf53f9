import type { Tables } from '@/KorvaneLib/Database/registry';
import { inTime } from '@/platform/inTime';
import { fetchTables } from './downloads';

/** Milliseconds for which somebody who wants to go on waits for news, at most. */
export const newsPatience = { milliseconds: 4000 };

/**
 * Nobody is asked for what a colleague may have done already: where something is lacking, this looks for news of these
 * tables, and tries again.
 */
export async function withNews<Found>(
  attempt: () => Promise<Found>,
  lacks: (found: Found) => boolean,
  newsOf: readonly Tables[keyof Tables][],
): Promise<Found> {
  const found = await attempt();
  if (!lacks(found)) return found;
  // Without a quick answer all stays as this device knows it.
  await inTime(fetchTables(newsOf), newsPatience.milliseconds);
  return attempt();
}
