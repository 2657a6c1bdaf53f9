/*
 * Passes calls from the app on to `PostModule` and hands back what it returns, without keeping any
 * state or catching a failure. Several names change on the way: `startPost` becomes `start`, and
 * `postNotificationReceived` becomes `notifyPostObjectResultReady`. Each method is looked up when
 * it is called, and stays bound to `PostModule`.
 */
import type { AgentConfiguration } from '@/platform/transfer/assignment';
import { PostModule, type RowName } from '@/platform/uploadAgent';

/** The upload agent. It reports through `postEvents`. */
export const KorvaneNativePost = {
  startPost: (configuration: AgentConfiguration) => PostModule.start(configuration),
  startAppDataBackupPost: (configuration: AgentConfiguration) => PostModule.startAppDataBackup(configuration),
  sendPendingPosts: (configuration: AgentConfiguration) => PostModule.sendPendingPosts(configuration),
  postNotificationReceived: (data: Record<string, string>) => PostModule.notifyPostObjectResultReady(data),
  getPendingCounts: () => PostModule.getPendingCounts(),
  getRefusals: () => PostModule.getRefusals(),
  getUnsent: (rows: readonly RowName[]) => PostModule.getUnsent(rows),
  getClosedRecords: () => PostModule.getClosedRecords(),
  isSendingContents: () => PostModule.isSendingContents(),
  settleContents: () => PostModule.settleContents(),
  tryAll: () => PostModule.tryAll(),
};
