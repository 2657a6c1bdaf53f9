/*
 * Builds one upload agent that opens file contents through openStoredFile, and passes the calls of
 * the rest of the app on to it. Callers get PostModule, the events and some types, but not the
 * agent itself.
 */
import { openStoredFile } from '@/platform/files';
import type { AgentConfiguration } from '@/platform/transfer/assignment';
import type { RowName } from './QueuedRecord';
import { UploadAgent } from './UploadAgent';

export { postEvents } from './events';
export type { PostEvents } from './events';
export type { UploadRefusal } from './UploadRefusal';
export type { RowName } from './QueuedRecord';
export type { ClosedRecord } from './UploadAgent';

/**
 * Made once, when the module is first loaded, so all importers share its state.
 */
const agent = new UploadAgent(openStoredFile);

/** The upload agent. */
export const PostModule = {
  start: (configuration: AgentConfiguration) => agent.start(configuration),
  startAppDataBackup: (configuration: AgentConfiguration) => agent.startAppDataBackup(configuration),
  sendPendingPosts: (configuration: AgentConfiguration) => agent.sendPendingPosts(configuration),
  isSendingContents: () => agent.isSendingContents(),
  settleContents: () => agent.settleContents(),
  tryAll: () => agent.tryAll(),
  // The data is dropped: the agent learns only that the call came.
  notifyPostObjectResultReady: (_data: Record<string, string>): void => agent.notifyPostObjectResultReady(),
  getPendingCounts: () => agent.getPendingCounts(),
  getRefusals: () => agent.getRefusals(),
  getUnsent: (rows: readonly RowName[]) => agent.getUnsent(rows),
  getClosedRecords: () => agent.getClosedRecords(),
};
