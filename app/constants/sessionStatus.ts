/**
 * Names a session's states; the type below follows from these values.
 */
export const SessionStatus = {
  waiting: 'WAITING',
  none: 'NONE',
  clientManager: 'CLIENTMANAGER',
  stale: 'STALE',
  authenticated: 'AUTHENTICATED',
} as const;

export type SessionStatusValue = (typeof SessionStatus)[keyof typeof SessionStatus];
