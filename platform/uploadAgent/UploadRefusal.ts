import type { RequestError } from '@/platform/transfer/request';

/** Why a record stays in the queue. The server's refusals are written for people; for the rest the app has texts. */
export interface UploadRefusal {
  /**
   * "no content": what was to be sent, mostly a photo, can't be read on this device. "closed": the row takes no changes
   * any more, so the person decides what becomes of this one.
   */
  reason: RequestError['reason'] | 'no content' | 'closed';
  message: string;
}
