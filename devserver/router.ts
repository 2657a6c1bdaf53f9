import type { Accounts, Session } from './accounts';
import type { Companies } from './companies';
import type { Company } from './Company';
import type { Faults } from './faults';
import { refusal, type Answer, type Request, type SignedInRequest } from './http';
import type { Transfers } from './transfers';

export interface Services {
  accounts: Accounts;
  companies: Companies;
  transfers: Transfers;
  faults: Faults;
}

type Handler = (request: Request, services: Services, ...segments: string[]) => Answer;

/** Method, path, handler. A "*" in the path stands for one segment, which the handler gets. */
export type Route = readonly [method: string, path: string, handler: Handler];

function sessionOf(request: Request, accounts: Accounts): Session | null {
  const [, token] = /^Bearer (\S+)$/i.exec(request.headers.authorization ?? '') ?? [];
  return token ? accounts.session(token) : null;
}

/** Lets only signed-in users through, with or without a tenant. */
export const forUser =
  (handler: (request: SignedInRequest, services: Services, ...segments: string[]) => Answer): Handler =>
  (request, services, ...segments) => {
    const session = sessionOf(request, services.accounts);
    if (!session) return refusal(401, 'The access token is refused.');
    return handler({ ...request, session }, services, ...segments);
  };

/** Lets only users through who have chosen a tenant, and hands over its data. */
export const inCompany = (
  handler: (company: Company, request: SignedInRequest, services: Services, ...segments: string[]) => Answer,
): Handler =>
  forUser((request, services, ...segments) => {
    const { shardID } = request.session;
    if (!shardID) return refusal(403, 'Choose a tenant first.');
    return handler(services.companies.get(shardID), request, services, ...segments);
  });

function segmentsOf(path: string, pattern: string): string[] | null {
  const parts = path.split('/');
  const wanted = pattern.split('/');
  const matches =
    parts.length === wanted.length && wanted.every((part, at) => part === '*' || part === parts[at]);
  return matches ? parts.filter((_, at) => wanted[at] === '*').map(decodeURIComponent) : null;
}

/** The answer to one of the server's own requests; null when the path belongs to the app. */
export function answerRequest(routes: readonly Route[], request: Request, services: Services): Answer | null {
  for (const [method, pattern, handler] of routes) {
    const segments = method === request.method ? segmentsOf(request.path, pattern) : null;
    if (segments) return handler(request, services, ...segments);
  }
  const [root] = request.path.split('/');
  const own = routes.some(([, pattern]) => pattern.split('/')[0] === root);
  return own ? refusal(404, 'There is no such request.') : null;
}
