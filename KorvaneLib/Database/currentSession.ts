import { BehaviorSubject } from 'rxjs';

import { SessionStatus } from '@/app/constants/sessionStatus';

/** A row of the master database's `Session` table: who is signed in, in which tenant, with which tokens. */
export interface Session {
  userID: string;
  userName: string;
  accessToken: string;
  tokenType: string | null;
  /** Seconds. */
  expiresIn: number | null;
  refreshToken: string;
  asClientID: string | null;
  customerName: string | null;
  /** Null while no tenant is chosen. */
  shardID: string | null;
  issued: string;
  expires: string;
  /** Present for users who may switch between tenants. */
  adminUserID: string | null;
  impersonationID: string | null;
  impersonatorUserID: string | null;
  impersonatorUsername: string | null;
  /** Seconds, as text. */
  refreshExpiresIn: string | null;
}

/** "WAITING" until the stored session has been read; null when nobody is signed in. */
export type SessionValue = Session | typeof SessionStatus.waiting | null;

/** Only the database layer writes it. */
export const currentSessionSubject = new BehaviorSubject<SessionValue>(SessionStatus.waiting);

/** The session record, or null while there is none. */
export function currentSession(): Session | null {
  const value = currentSessionSubject.value;
  return value === SessionStatus.waiting ? null : value;
}
