import type { Session } from '@/KorvaneLib/Database/currentSession';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';

const unimplemented = (): never => {
  throw new Error('Unimplemented');
};

/** How the REST client gets at the session. Whoever owns the session puts the real functions here. */
export const sessionAccess: {
  getSession: () => Session | null;
  /** False when the session that these tokens are to renew is over. */
  updateSession: (response: TokenResponse, renewed?: Session | null) => Promise<boolean>;
} = { getSession: unimplemented, updateSession: unimplemented };

export const tokenEvents: {
  /** The server refuses to renew the session. */
  loginRequired: (failure: unknown) => void;
} = { loginRequired: unimplemented };
