/*
 * Turns the sign-in answer of the server into the session that the app keeps, with one spelling
 * for each value and null for most optional ones that are absent.
 */
import type { Session } from './currentSession';

/** What the server's token endpoint answers, whichever way somebody signed in. */
export interface TokenResponse {
  userName: string;
  access_token: string;
  refresh_token: string;
  token_type?: string;
  expires_in?: number;
  userID?: string;
  userid?: string;
  'as:client_id'?: string;
  customerName?: string;
  shardid?: string | number;
  '.issued'?: string;
  '.expires'?: string;
  adminuserid?: string;
  impersonationID?: string;
  impersonator_userid?: string;
  impersonator_username?: string;
  refresh_expires_in?: string | number;
  /** One of `TermsOfServiceAgreeState`. */
  tosAcceptedState?: string;
  brandID?: string | null;
}

/**
 * Numbers become text, and 0 is kept as "0", which a plain truthiness test would lose. For
 * `shardid` this matters: `evaluateSessionStatus` takes a session whose `shardID` is null for a
 * client manager's.
 */
const text = (value: unknown): string | null =>
  value === undefined || value === null || value === '' ? null : String(value);

/**
 * The user's ID may come as `userID` or `userid`; the first that holds something wins, so `userid`
 * counts only when `userID` is missing or empty.
 */
export function sessionFromToken(response: TokenResponse): Session {
  return {
    userID: text(response.userID) ?? text(response.userid) ?? '',
    userName: response.userName,
    accessToken: response.access_token,
    tokenType: text(response.token_type),
    expiresIn: response.expires_in ?? null,
    refreshToken: response.refresh_token,
    asClientID: text(response['as:client_id']),
    customerName: text(response.customerName),
    shardID: text(response.shardid),
    issued: response['.issued'] ?? '',
    expires: response['.expires'] ?? '',
    adminUserID: text(response.adminuserid),
    impersonationID: text(response.impersonationID),
    impersonatorUserID: text(response.impersonator_userid),
    impersonatorUsername: text(response.impersonator_username),
    refreshExpiresIn: text(response.refresh_expires_in),
  };
}
