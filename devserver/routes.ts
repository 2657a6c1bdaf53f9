import type { Accounts, Session } from './accounts';
import type { Companies } from './companies';
import type { Company } from './Company';
import type { Fault, Faults } from './faults';
import {
  isRecord,
  json,
  jsonBody,
  refusal,
  text,
  type Answer,
  type Request,
  type SignedInRequest,
} from './http';
import * as signIn from './signIn';
import type { Transfers } from './transfers';

export interface Services {
  accounts: Accounts;
  companies: Companies;
  transfers: Transfers;
  faults: Faults;
}

type OpenHandler = (request: Request, services: Services, segment: string) => Answer;
type UserHandler = (request: SignedInRequest, services: Services, segment: string) => Answer;
type CompanyHandler = (
  company: Company,
  request: SignedInRequest,
  services: Services,
  segment: string,
) => Answer;

/** Method, path, handler. A path that ends with a slash takes one more segment, which the handler gets. */
const open: [string, string, OpenHandler][] = [
  ['POST', 'token', (request, { accounts }) => signIn.token(accounts, request)],
  ['POST', 'Auth/SSOCheck', (request, { accounts }) => signIn.singleSignOnAddress(accounts, request)],
  ['GET', 'sso/login', (request) => signIn.singleSignOnPage(request)],
  ['POST', 'sso/login', (request, { accounts }) => signIn.singleSignOn(accounts, request)],
  ['GET', 'ssoredirect/', () => signIn.singleSignOnDone()],
  [
    'POST',
    'UserTermsOfService/Accept/',
    (_request, { accounts }, userID) => signIn.acceptTerms(accounts, userID),
  ],
  [
    'POST',
    'Core/Users/requestPasswordReset',
    (request, { accounts }) => signIn.resetPassword(accounts, request),
  ],
  // For the app's reachability monitor.
  ['GET', 'reachable', () => ({ ...text(''), status: 204 })],
  ['GET', 'received', (_request, { transfers }) => json(transfers.received)],
  [
    'POST',
    'test/faults',
    (request, { faults }) => {
      faults.add(...([jsonBody(request)].flat() as Fault[]));
      return json({});
    },
  ],
  [
    'DELETE',
    'test/faults',
    (_request, { faults }) => {
      faults.clear();
      return json({});
    },
  ],
];

/** Need a signed-in user, with or without a tenant. */
const forUsers: [string, string, UserHandler][] = [
  ['GET', 'Core/Users/GetAdminStatuses', ({ session }) => json({ isSysAdmin: session.account.isSysAdmin })],
  [
    'GET',
    'Core/Users/Stopimpersonating',
    ({ session, query }, { accounts }) =>
      accounts.stopImpersonating(session, query.get('impersonationID') ?? '')
        ? json({})
        : refusal(404, 'There is no such impersonation.'),
  ],
  [
    'GET',
    'Core/TenantGroups/',
    ({ session }, { accounts }, administratorID) =>
      administratorID.toLowerCase() === session.account.userID.toLowerCase()
        ? json(accounts.groupsOf(session.account))
        : refusal(403, 'These are the tenants of another user.'),
  ],
  [
    'PATCH',
    'Core/Users/',
    (request, { accounts }, userID) => {
      const body = jsonBody(request);
      if (userID.toLowerCase() !== request.session.account.userID.toLowerCase()) {
        return refusal(403, 'This is another user.');
      }
      return signIn.changeEmail(accounts, request.session.account, isRecord(body) ? body.email : null);
    },
  ],
  ['POST', 'Mobile/Confirm', (request, { transfers }) => transfers.confirm(request)],
  ['POST', 'MobileAsync/Data/backup', (request, { transfers }) => transfers.backup(request)],
];

/** Need a signed-in user in a tenant. */
const forCompanies: [string, string, CompanyHandler][] = [
  [
    'GET',
    'Mobile/Data/',
    (company, request, { transfers }, list) => transfers.download(company, request, list),
  ],
  [
    'PUT',
    'MobileAsync/Data/files/',
    (company, request, { transfers }, fileID) => transfers.putFile(company, request, fileID),
  ],
  ['POST', 'MobileAsync/Data/', (company, request, { transfers }) => transfers.upload(company, request)],
];

const apiRoots = [
  'Auth',
  'Core',
  'Mobile',
  'MobileAsync',
  'Reporting',
  'UserTermsOfService',
  'test',
  'token',
];

function match<Handler>(routes: [string, string, Handler][], request: Request): [Handler, string] | null {
  const path = request.path;
  for (const [method, pattern, handler] of routes) {
    if (method !== request.method) continue;
    if (path === pattern) return [handler, ''];
    const segment = pattern.endsWith('/') && path.startsWith(pattern) ? path.slice(pattern.length) : '';
    if (segment && !segment.includes('/')) return [handler, decodeURIComponent(segment)];
  }
  return null;
}

function sessionOf(request: Request, accounts: Accounts): Session | null {
  const [, token] = /^Bearer (\S+)$/i.exec(request.headers.authorization ?? '') ?? [];
  return token ? accounts.session(token) : null;
}

/** The answer to one of the app's requests; null when the path is none of the server's own. */
export function answerRequest(request: Request, services: Services): Answer | null {
  const found = match(open, request);
  if (found) return found[0](request, services, found[1]);
  if (!apiRoots.includes(request.path.split('/')[0]!)) return null;
  const userRoute = match(forUsers, request);
  const companyRoute = match(forCompanies, request);
  if (!userRoute && !companyRoute) return refusal(404, 'There is no such request.');
  const session = sessionOf(request, services.accounts);
  if (!session) return refusal(401, 'The access token is refused.');
  const signedIn: SignedInRequest = { ...request, session };
  if (userRoute) return userRoute[0](signedIn, services, userRoute[1]);
  if (!session.shardID) return refusal(403, 'Choose a tenant first.');
  const [handler, segment] = companyRoute!;
  return handler(services.companies.get(session.shardID), signedIn, services, segment);
}
