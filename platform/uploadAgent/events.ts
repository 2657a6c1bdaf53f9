import { Emitter } from '@/platform/emitter';

export interface PostEvents {
  'PostAgent.postModalObjectComplete': { completedCount: number; totalCount: number };
  'PostAgent.stateChange': undefined;
  /** `failureCount`: records that are still queued. */
  'PostAgent.postComplete': { failureCount: number };
  'PostAgent.postFailed': { errorCode: number; message: string };
  /** The server, or the agent itself, won't have a record. It stays queued. */
  'PostAgent.recordRefused': { entityType: string; entityID: string; message: string };
  'AppDataBackupAgent.processed': undefined;
}

/** What the upload agent reports. */
export const postEvents = new Emitter<PostEvents>();
