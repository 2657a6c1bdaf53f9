import { SessionStatus, type SessionStatusValue } from '@/app/constants/sessionStatus';
import type { SessionValue } from './currentSession';

const isPast = (milliseconds: number): boolean => milliseconds < Date.now();

/** What the whole app goes by. A time that can't be read never makes a session stale. */
export function evaluateSessionStatus(session: SessionValue | undefined): SessionStatusValue {
  if (!session) return SessionStatus.none;
  if (session === SessionStatus.waiting) return SessionStatus.waiting;
  const refreshEnds = Date.parse(session.issued) + parseInt(session.refreshExpiresIn ?? '', 10) * 1000;
  if (isPast(Date.parse(session.expires)) && isPast(refreshEnds)) return SessionStatus.stale;
  return session.shardID === null ? SessionStatus.clientManager : SessionStatus.authenticated;
}
