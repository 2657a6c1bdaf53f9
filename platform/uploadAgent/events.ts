import { Emitter } from '@/platform/emitter';
import type { Outgoing } from './outgoing';

export interface PostEvents {
  /** The server has taken `body`. */
  'PostAgent.postModalObjectComplete': { completedCount: number; totalCount: number } & Pick<
    Outgoing,
    'body'
  >;
  'PostAgent.stateChange': undefined;
  /** `failureCount`: records that are still queued. */
  'PostAgent.postComplete': { failureCount: number };
  'PostAgent.postFailed': { errorCode: number; message: string };
  /** The content of a file that took long has ended, whichever way: there may be more to send. */
  'PostAgent.contentSettled': { hasArrived: boolean };
  'AppDataBackupAgent.processed': undefined;
}

/** What the upload agent reports. */
export const postEvents = new Emitter<PostEvents>();
