export { SyncAgentErrorCode, SyncErrorCode } from '@/platform/syncAgent/errorCodes';

/** @spare */
export const HTTPMethod = {
  get: 'GET',
  post: 'POST',
  patch: 'PATCH',
  put: 'PUT',
} as const;

export const BAD_REQUEST = 400;
export const UNAUTHORIZED = 401;

/** What a successful sign-in says of the terms of service. */
export const TermsOfServiceAgreeState = {
  ACCEPTED: 'Accepted',
  NOT_ACCEPTED: 'NotAccepted',
  UPDATED: 'Updated',
} as const;

/** Kinds of documents that the server makes PDFs of. */
export const Type = {
  ServiceTicket: 1,
  AccountinServiceTicket: 2,
  Form: 3,
  Quote: 4,
} as const;

/** A scanned or linked address with this piece in it is one of the app's own codes. */
export const INTERNAL_URL_ENDING = '/r2/';

/** The two kinds of bulk saving: of synced rows, and of rows that are only looked at online. @spare */
export const DB_INSERT_TYPE = {
  REPLACE: 'replace',
  IGNORE: 'ignore',
} as const;
