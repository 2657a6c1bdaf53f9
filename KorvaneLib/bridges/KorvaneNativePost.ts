import type { AgentConfiguration } from '@/platform/transfer/assignment';
import { type AskedRow, PostModule } from '@/platform/uploadAgent';

/** The upload agent. It reports through `postEvents`. */
export const KorvaneNativePost = {
  startPost: (configuration: AgentConfiguration) => PostModule.start(configuration),
  startAppDataBackupPost: (configuration: AgentConfiguration) => PostModule.startAppDataBackup(configuration),
  sendPendingPosts: (configuration: AgentConfiguration) => PostModule.sendPendingPosts(configuration),
  postNotificationReceived: (data: Record<string, string>) => PostModule.notifyPostObjectResultReady(data),
  getPendingCounts: () => PostModule.getPendingCounts(),
  getRefusals: () => PostModule.getRefusals(),
  getUnsent: (rows: readonly AskedRow[]) => PostModule.getUnsent(rows),
  getClosedChanges: () => PostModule.getClosedChanges(),
  settleContents: () => PostModule.settleContents(),
  tryAll: () => PostModule.tryAll(),
};
