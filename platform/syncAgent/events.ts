import { Emitter } from '@/platform/emitter';
import type { RequestError } from '@/platform/transfer/request';
import type { SyncErrorCode } from './errorCodes';

export interface ListResult {
  modelObjectName: string;
  errorCodeID: SyncErrorCode;
  /** Empty when all went well. */
  errorMessage: string;
  /** Of a list that didn't arrive. */
  reason?: RequestError['reason'];
}

export interface SyncReport {
  /** ISO-8601, UTC. */
  startTime: string;
  endTime: string;
  confirmationID: string;
  successCount: number;
  failureCount: number;
  data: ListResult[];
}

export interface SyncFailure {
  message: string;
  syncAgentErrorCode: number;
  additionalProperties?: Record<string, unknown>;
}

export interface SyncEvents {
  /** Also for a list that wasn't asked for and came along with another one; the counts then stay as they are. */
  'SyncAgent.modelObjectCompleted': {
    completedCount: number;
    totalCount: number;
    modelObjectName: string;
    /** False when nothing has changed since the list's last download. */
    hasNews: boolean;
  };
  'SyncAgent.modelObjectInProgress': { lastUpdated: string };
  'SyncAgent.stateChange': undefined;
  'SyncAgent.syncComplete': SyncReport;
  'SyncAgent.syncFailed': SyncFailure;
}

/** What the download agent reports. */
export const syncEvents = new Emitter<SyncEvents>();
