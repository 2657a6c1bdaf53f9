/** How each object of a download fared, in the sync agent's report. */
export const SyncErrorCode = {
  ERROR_NONE: 0,
  ERROR_SAVE_TO_DB: 1,
  ERROR_GET_FROM_SERVER: 2,
  ERROR_TOO_MANY_ATTEMPTS: 3,
} as const;

export type SyncErrorCode = (typeof SyncErrorCode)[keyof typeof SyncErrorCode];

/** Why a whole download failed. */
export const SyncAgentErrorCode = {
  SAS_TOKEN_ERROR: 1,
  GET_REQUEST_PARSE_ERROR: 2,
  GET_REQUEST_ERROR: 3,
} as const;
