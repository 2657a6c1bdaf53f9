import { TrackEvent } from '@/app/constants/events';
import { BAD_REQUEST, UNAUTHORIZED } from '@/app/constants/serviceCodes';
import { translator } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import type { Session } from '@/KorvaneLib/Database/currentSession';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { startUsageSession, trackEvent } from '@/platform/analytics';
import { settings } from '@/platform/settings';
import { constants, INVALID_GRANT, isCancel, NO_TENANT } from './apiConstants';
import { toDeviceTime } from './deviceTime';
import { reportFailure } from './reportFailure';
import { sessionAccess, tokenEvents } from './sessionAccess';
import {
  addressOf,
  ApiError,
  isSessionRefused,
  transfer,
  type ApiRequest,
  type ApiResponse,
} from './transfer';

const CLIENT_ID = 'korvaneAndroid';

type TokenAnswer = ApiResponse<TokenResponse>;

interface Refresh {
  shardID: string;
  answer: Promise<TokenAnswer>;
}

/** What the token endpoint is told of the tenant: "null" while none is chosen. */
const tenantOf = (session: Session): string => String(session.shardID);

/** Hours from UTC, with a minus sign at UTC itself. */
function getOffset(): string {
  const minutes = new Date().getTimezoneOffset();
  return `${minutes < 0 ? '+' : '-'}${Math.abs(minutes) / 60}`;
}

/**
 * Requests in the name of the session. One refresh of the access token at a time, for which all other requests wait;
 * a request whose token the server refuses goes once more with a new one.
 */
export class RestClient {
  readonly defaultHeaders: Record<string, string> = {
    platform: CLIENT_ID,
    version: settings.VERSION_NAME,
    timeOffset: getOffset(),
  };
  readonly getOffset = getOffset;

  /** Set while somebody ends to act as another: whatever renews the token meanwhile leads back, too. */
  isReturning = false;

  private deviceID: string | undefined;
  private refreshing: Refresh | null = null;
  private cancellation = new AbortController();

  setDeviceID(deviceID: string): void {
    this.deviceID = deviceID;
    this.defaultHeaders.deviceID = deviceID;
  }

  getDeviceID(): string | undefined {
    return this.deviceID;
  }

  // --- Requests

  async send<Body = unknown>(request: ApiRequest): Promise<ApiResponse<Body>> {
    try {
      return (await this.attempt(request)) as ApiResponse<Body>;
    } catch (failure) {
      if (!isCancel(failure)) reportFailure(request, failure);
      throw failure;
    }
  }

  /** Adds the identifier of this installation. */
  async buildRequest<Body = unknown>(request: ApiRequest): Promise<ApiResponse<Body>> {
    const installationID = await _KorvaneCommon.installationID();
    return this.send({ ...request, headers: { installationID, ...request.headers } });
  }

  /** Ends every request that has no cancellation of its own. Later ones aren't touched. */
  cancelAllRequests(): void {
    Console.debug('Cancelling all network requests...');
    const { cancellation } = this;
    this.cancellation = new AbortController();
    cancellation.abort();
  }

  private async attempt(request: ApiRequest, refused?: AbortSignal): Promise<ApiResponse> {
    if (this.refreshing && !request.skipAuthRefresh) {
      await this.refreshing.answer.catch((failure: unknown) => {
        throw refused || isCancel(failure) ? failure : new Error(constants.CANCEL_ERROR.message);
      });
    }
    const signal = request.signal ?? refused ?? this.cancellation.signal;
    if (signal.aborted) throw constants.CANCEL_ERROR;
    const session = sessionAccess.getSession();
    const headers = {
      ...this.defaultHeaders,
      ...request.headers,
      ...(session && { Authorization: `Bearer ${session.accessToken}`, userID: session.userID }),
    };
    try {
      return await transfer({ ...request, headers }, signal);
    } catch (failure) {
      const isRefused = failure instanceof ApiError && failure.response?.status === UNAUTHORIZED;
      if (refused || request.skipAuthRefresh || !isRefused) throw failure;
      // With another token by now, somebody else has renewed it already.
      if (session?.accessToken === sessionAccess.getSession()?.accessToken) await this.refreshToken();
      Console.debug('Error interceptor, trying request again');
      return this.attempt(request, signal);
    }
  }

  // --- Tokens

  /**
   * Renews the session's tokens, or fetches those of another tenant: hand in a copy of the session with its `shardID`
   * ("0" for none). Only the server's answer replaces the session.
   */
  async refreshToken(wanted?: Session | null): Promise<TokenAnswer> {
    const running = this.refreshing;
    if (running) {
      // Whoever only needs a token takes the next one. It may be another tenant's: the user is on the way there.
      if (!wanted || running.shardID === tenantOf(wanted)) return running.answer;
      await running.answer;
      const renewed = sessionAccess.getSession();
      return this.refreshToken({ ...wanted, refreshToken: renewed?.refreshToken ?? wanted.refreshToken });
    }
    const current = sessionAccess.getSession();
    const session = wanted ?? (current && this.isReturning ? { ...current, shardID: NO_TENANT } : current);
    if (!session) throw new Error('A session is required to refresh the token.');
    Console.debug('Refreshing token');
    const staysSame = session === current;
    const refresh: Refresh = { shardID: tenantOf(session), answer: this.renew(session, staysSame) };
    this.refreshing = refresh;
    return refresh.answer;
  }

  private async renew(session: Session, staysSame: boolean): Promise<TokenAnswer> {
    const query = { shardID: tenantOf(session) };
    const renewed = sessionAccess.getSession();
    try {
      const answer = await this.grant(refreshGrant(session), query);
      // The server has ended an impersonation. Screens and unsent changes of one person never become another's.
      const isOther = userOf(answer.data) !== session.userID.toLowerCase();
      if (staysSame && session.impersonationID && isOther) throw sessionOver();
      // Until it is stored, whoever needs a token would still see the old one and spend its refresh token again.
      if (!(await sessionAccess.updateSession(answer.data, renewed))) throw constants.CANCEL_ERROR;
      startUsage(answer.data);
      this.refreshing = null;
      return answer;
    } catch (failure) {
      this.refreshing = null;
      if (renewed !== sessionAccess.getSession()) throw constants.CANCEL_ERROR;
      if (isSessionRefused(failure)) {
        this.cancelAllRequests();
        tokenEvents.loginRequired(failure);
      } else if (!isCancel(failure)) {
        trackEvent(TrackEvent.TOKEN_REFRESH_ERROR, {
          message: failure instanceof Error ? failure.message : String(failure),
          requestURL: addressOf({ path: constants.TOKEN_REFRESH_URL, query }),
          errorMessage: failure instanceof ApiError ? failure.transportError : undefined,
        });
      }
      throw failure;
    }
  }

  /** Signs an administrator in as somebody else. */
  async impersonate(email: string): Promise<TokenAnswer> {
    await this.refreshing?.answer;
    const session = sessionAccess.getSession();
    if (!session) throw new Error('A session is required to refresh the token.');
    Console.debug('Refreshing token');
    const answer = await this.grant(refreshGrant(session), { actAs: email });
    await sessionAccess.updateSession(answer.data);
    return answer;
  }

  /** Asks for a session by password. Storing it is up to the caller, once the terms of service are accepted. */
  async login(username: string, password: string): Promise<TokenAnswer> {
    const answer = await this.grant({ username, password, grant_type: 'password', scope: 'read' });
    startUsage(answer.data);
    return answer;
  }

  private async grant(form: Record<string, string>, query?: ApiRequest['query']): Promise<TokenAnswer> {
    const answer = await this.send<TokenResponse>({
      method: 'POST',
      path: constants.LOGIN_URL,
      query,
      form: { ...form, client_id: CLIENT_ID },
      skipAuthRefresh: true,
    });
    const { access_token: access, refresh_token: refresh } = answer.data;
    if (!access || !refresh) throw new ApiError(translator('utils.alerts.messages.foreignanswer'));
    return { ...answer, data: toDeviceTime(answer.data) };
  }
}

const refreshGrant = (session: Session) => ({
  refresh_token: session.refreshToken,
  grant_type: 'refresh_token',
});

const userOf = ({ userID, userid }: TokenResponse) => (userID || userid || '').toLowerCase();

const sessionOver = () =>
  new ApiError('The session is over.', { status: BAD_REQUEST, data: { error: INVALID_GRANT } });

function startUsage(token: TokenResponse): void {
  const upper = (value: unknown, missing: string) => (value ? String(value).toUpperCase() : missing);
  startUsageSession({
    visitorID: upper(token.userID ?? token.userid, ''),
    accountID: upper(token.shardid, '-1'),
    visitorData: { email: token.userName },
    accountData: { brandID: upper(token.brandID, '') },
  });
}
