import { randomUUID } from 'node:crypto';

export type TermsState = 'Accepted' | 'NotAccepted' | 'Updated';

export interface Account {
  userID: string;
  userName: string;
  firstName: string;
  lastName: string;
  password: string;
  terms: TermsState;
  /** Signs in on a web page instead of with a password in the app. */
  singleSignOn: boolean;
  isSysAdmin: boolean;
  /** The tenants this account may enter. With exactly one, signing in chooses it. */
  shardIDs: string[];
  /** What the account is good for, printed beside it. */
  note: string;
}

export interface TenantGroup {
  groupID: string;
  name: string | null;
  shards: { shardID: string; displayName: string }[];
}

interface Impersonation {
  id: string;
  administrator: Account;
  ended: boolean;
}

/** What a bearer token stands for. */
export interface Session {
  account: Account;
  shardID: string | null;
  impersonation: Impersonation | null;
}

interface Grant {
  session: Session;
  expires: number;
}

/** Lifetimes of new tokens, in seconds. */
export interface Lifetimes {
  access: number;
  /** After this long the app counts its session as stale and must refresh before it goes on. */
  stale: number;
  /** How long a refresh token is honoured: longer, so that a device that was offline for days gets on. */
  refresh: number;
}

export type TokenResponse = Record<string, string | number | null>;

const sameText = (one: string, other: string) => one.trim().toLowerCase() === other.trim().toLowerCase();

/** Who may sign in, and the tokens handed out. A null instead of a token response means that it is refused. */
export class Accounts {
  readonly lifetimes: Lifetimes = { access: 3600, stale: 28799, refresh: 30 * 86400 };
  private readonly accessTokens = new Map<string, Grant>();
  private readonly refreshTokens = new Map<string, Grant>();
  private readonly impersonations = new Map<string, Impersonation>();

  constructor(
    readonly all: Account[],
    readonly groups: TenantGroup[],
  ) {}

  byName(userName: string): Account | undefined {
    return this.all.find((account) => sameText(account.userName, userName));
  }

  byID(userID: string): Account | undefined {
    return this.all.find((account) => sameText(account.userID, userID));
  }

  groupsOf(account: Account): TenantGroup[] {
    return this.groups
      .map((group) => ({
        ...group,
        shards: group.shards.filter((shard) => account.shardIDs.includes(shard.shardID)),
      }))
      .filter((group) => group.shards.length > 0);
  }

  signIn(userName: string, password: string): TokenResponse | null {
    const account = this.byName(userName);
    if (!account || account.password !== password) return null;
    return this.issue({ account, shardID: this.tenantFor(account, null), impersonation: null });
  }

  /** A new token for the same session, or for another of the user's tenants. */
  refresh(refreshToken: string, wantedShardID: string | null): TokenResponse | null {
    const session = this.valid(this.refreshTokens, refreshToken);
    if (!session) return null;
    // Once the impersonation has ended, its tokens only lead the administrator back.
    const impersonation = session.impersonation?.ended ? null : session.impersonation;
    const account = impersonation
      ? session.account
      : (session.impersonation?.administrator ?? session.account);
    const wanted = wantedShardID && !['null', '0', ''].includes(wantedShardID) ? wantedShardID : null;
    if (wanted && !account.shardIDs.includes(wanted)) return null;
    return this.issue({ account, shardID: this.tenantFor(account, wanted), impersonation });
  }

  actAs(refreshToken: string, userName: string): TokenResponse | null {
    const session = this.valid(this.refreshTokens, refreshToken);
    const account = this.byName(userName);
    const administrator = session?.impersonation ? session.impersonation.administrator : session?.account;
    if (!administrator?.isSysAdmin || !account) return null;
    const impersonation = { id: randomUUID(), administrator, ended: false };
    this.impersonations.set(impersonation.id, impersonation);
    return this.issue({ account, shardID: this.tenantFor(account, null), impersonation });
  }

  /** Only the administrator who began an impersonation can end it. */
  stopImpersonating(session: Session, impersonationID: string): boolean {
    const impersonation = this.impersonations.get(impersonationID);
    const caller = session.impersonation?.administrator ?? session.account;
    if (impersonation?.administrator !== caller) return false;
    impersonation.ended = true;
    return true;
  }

  session(accessToken: string): Session | null {
    const session = this.valid(this.accessTokens, accessToken);
    return session?.impersonation?.ended ? null : session;
  }

  /** Makes tokens that are out there expire now, as if their time had passed. */
  expireTokens(which: 'access' | 'refresh' | 'all'): void {
    if (which !== 'refresh') this.accessTokens.clear();
    if (which !== 'access') this.refreshTokens.clear();
  }

  private valid(grants: Map<string, Grant>, token: string): Session | null {
    const grant = grants.get(token);
    if (!grant) return null;
    if (grant.expires > Date.now()) return grant.session;
    grants.delete(token);
    return null;
  }

  private tenantFor(account: Account, wanted: string | null): string | null {
    return wanted ?? (account.shardIDs.length === 1 ? account.shardIDs[0]! : null);
  }

  private issue(session: Session): TokenResponse {
    const { account, shardID, impersonation } = session;
    const now = Date.now();
    const accessToken = randomUUID();
    const refreshToken = randomUUID();
    this.accessTokens.set(accessToken, { session, expires: now + this.lifetimes.access * 1000 });
    this.refreshTokens.set(refreshToken, { session, expires: now + this.lifetimes.refresh * 1000 });
    const tenant = this.groups.flatMap((group) => group.shards).find((shard) => shard.shardID === shardID);
    return {
      access_token: accessToken,
      token_type: 'bearer',
      expires_in: this.lifetimes.access,
      refresh_token: refreshToken,
      'as:client_id': 'korvaneAndroid',
      userName: account.userName,
      userID: account.userID,
      customerName: tenant?.displayName ?? null,
      shardid: shardID,
      '.issued': new Date(now).toISOString(),
      '.expires': new Date(now + this.lifetimes.access * 1000).toISOString(),
      adminuserid: account.shardIDs.length > 1 ? account.userID : null,
      impersonationID: impersonation?.id ?? null,
      impersonator_userid: impersonation?.administrator.userID ?? null,
      impersonator_username: impersonation?.administrator.userName ?? null,
      refresh_expires_in: this.lifetimes.stale,
      tosAcceptedState: account.terms,
      brandID: null,
    };
  }
}
