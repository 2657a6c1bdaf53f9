/*
 * Runs a whole download through a sync agent as one awaitable call: it asks for all lists in a
 * single header and turns the failure count of the completion event into a thrown error.
 */
import { globalModelObjects } from '@/KorvaneLib/server/catalogue';
import { syncEvents } from '@/platform/syncAgent/events';
import type { SyncAgent } from '@/platform/syncAgent/SyncAgent';
import type { AgentConfiguration } from '@/platform/transfer/assignment';

export const allLists = globalModelObjects.flat();

/** One run over all lists; fails when one of them does. */
export async function downloadAll(agent: SyncAgent, configuration: AgentConfiguration): Promise<void> {
  // Listening starts before the download does, so that even a quick completion is heard.
  const failures = new Promise<number>((resolve) => {
    const listener = syncEvents.addListener('SyncAgent.syncComplete', ({ failureCount }) => {
      listener.remove();
      resolve(failureCount);
    });
  });
  const headers = { ...configuration.headers, modelObjects: allLists.join() };
  await agent.startSync({ ...configuration, headers, debugConfirmSync: true });
  if ((await failures) > 0) throw new Error(`${await failures} lists failed`);
}
