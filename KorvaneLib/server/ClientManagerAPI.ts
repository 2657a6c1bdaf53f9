import { Console } from '@/KorvaneLib/bridges/Console';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { _KorvaneAPI, type ApiResponse } from './KorvaneAPI';

/** What somebody who manages several tenants, or acts as other users, asks of the server. */
export const ClientManagerAPI = Object.freeze({
  getTenantGroups: (adminUserID: string) => _KorvaneAPI.getTenantGroup(adminUserID),
  getAdminRoles: () => _KorvaneAPI.getAdminRoles(),
  impersonate: (email: string) => _KorvaneAPI.impersonate(email),
  stopImpersonate: (impersonationID: string) => _KorvaneAPI.stopImpersonating(impersonationID),

  /** Enters a tenant; without one the session is renewed as it is. The session changes only when the server agrees. */
  async getAccessTokenForCM(
    onSuccess?: ((response: ApiResponse<TokenResponse>) => void) | null,
    onFailure?: ((failure: unknown) => void) | null,
    shardID?: string,
  ): Promise<void> {
    const session = currentSession();
    try {
      const wanted = session && shardID ? { ...session, shardID } : null;
      const response = await _KorvaneAPI.refreshToken(wanted);
      onSuccess?.(response);
    } catch (failure) {
      onFailure?.(failure);
      Console.debug('refresh token CM failed ', failure);
    }
  },
});
