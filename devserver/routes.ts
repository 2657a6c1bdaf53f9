/*
 * Ties the requests that this server answers itself to the functions that answer them. The router
 * goes through the joined table from the top and calls the first handler whose method and path
 * fit, passing the segments that stand under a "*" in their order. Handlers wrapped in forUser get
 * a session, or the caller gets a 401; those in inCompany also get the data of the chosen tenant,
 * or the caller gets a 403. The first segment of each path counts as well: a request under it that
 * fits no route is answered with 404 instead of being left to the app.
 */
import * as documents from './documents';
import type { Fault } from './faults';
import { json, jsonBody, refusal } from './http';
import { beaconID, linkedFormData, onlineData } from './onlineData';
import { changeEmail, requestVerification } from './profile';
import { embeddedReport, reportPage } from './reports';
import { forUser, inCompany, type Route } from './router';
import * as signIn from './signIn';

/**
 * Identifiers are compared without regard to case, so "4A1F" in a path fits "4a1f" in the session.
 */
const same = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();

/**
 * These stand without forUser because no session exists yet while somebody signs in; wrapped, they
 * would answer 401. The "!" after userID holds since the "*" in its path always yields a segment.
 */
const forSigningIn: Route[] = [
  ['POST', 'token', (request, { accounts }) => signIn.token(accounts, request)],
  ['POST', 'Auth/SSOCheck', (request, { accounts }) => signIn.singleSignOnAddress(accounts, request)],
  ['GET', 'sso/login', (request) => signIn.singleSignOnPage(request)],
  ['POST', 'sso/login', (request, { accounts }) => signIn.singleSignOn(accounts, request)],
  ['GET', 'ssoredirect/*', () => signIn.singleSignOnDone()],
  ['GET', 'terms', () => signIn.termsOfService()],
  ['POST', 'UserTermsOfService/Accept/*', (_, { accounts }, userID) => signIn.acceptTerms(accounts, userID!)],
  [
    'POST',
    'Core/Users/requestPasswordReset',
    (request, { accounts }) => signIn.resetPassword(accounts, request),
  ],
];

const forAccounts: Route[] = [
  [
    'GET',
    'Core/Users/GetAdminStatuses',
    forUser(({ session }) => json({ isSysAdmin: session.account.isSysAdmin })),
  ],
  [
    'GET',
    'Core/Users/Stopimpersonating',
    forUser(({ session, query }, { accounts }) =>
      accounts.stopImpersonating(session, query.get('impersonationID') ?? '')
        ? json({})
        : refusal(404, 'There is no such impersonation.'),
    ),
  ],
  [
    'GET',
    'Core/TenantGroups/*',
    forUser(({ session }, { accounts }, administratorID) =>
      same(administratorID!, session.account.userID)
        ? json(accounts.groupsOf(session.account))
        : refusal(403, 'These are the tenants of another user.'),
    ),
  ],
  ['GET', 'Core/Users/RequestEmailVerification/*', forUser(requestVerification)],
  ['PATCH', 'Core/Users/*', forUser(changeEmail)],
  // Push messages reach nobody from here, but an installation may sign up for them.
  [
    'POST',
    'MobileRegistration',
    forUser((request) =>
      json({ installationID: (jsonBody(request) as { installationID?: string }).installationID }),
    ),
  ],
  [
    'DELETE',
    'MobileRegistration/*',
    forUser((_request, _services, installationID) => json({ installationID })),
  ],
];

/**
 * The slash at the end of "MobileAsync/Data/" matters: it makes an empty third segment, and a
 * request without it has two segments, fits nothing and gets a 404.
 */
const forTransfers: Route[] = [
  [
    'GET',
    'Mobile/Data/*',
    inCompany((company, request, { transfers }, list) => transfers.download(company, request, list!)),
  ],
  ['POST', 'Mobile/Data', inCompany((company, request, { transfers }) => transfers.look(company, request))],
  ['POST', 'Mobile/Confirm', forUser((request, { transfers }) => transfers.confirm(request))],
  [
    'PUT',
    'MobileAsync/Data/files/*',
    inCompany((company, request, { transfers }, fileID) => transfers.putFile(company, request, fileID!)),
  ],
  [
    'POST',
    'MobileAsync/Data/',
    inCompany((company, request, { transfers }) => transfers.upload(company, request)),
  ],
  ['POST', 'MobileAsync/Data/backup', forUser((request, { transfers }) => transfers.backup(request))],
];

const forOnlineData: Route[] = [
  ['GET', 'Mobile/OnlineData', inCompany((company, request) => onlineData(company, request))],
  ['POST', 'Mobile/Forms/LinkedFormData', inCompany((company, request) => linkedFormData(company, request))],
  ['POST', 'Mobile/Forms/DraftCreated', inCompany(() => json({}))],
  ['GET', 'Mobile/BeaconBroadcastID/*', inCompany((_company, _request, _services, code) => beaconID(code!))],
  [
    'GET',
    'Core/Files/*',
    inCompany((company, request, _services, fileID) => documents.fileRecord(company, request, fileID!)),
  ],
  ['POST', 'Core/Pdfs/Aggregate', inCompany((company, request) => documents.mergedPdf(company, request))],
  ['POST', 'Core/Pdfs/Share', inCompany(() => json({}))],
  [
    'GET',
    'Reporting/Embedded/*',
    inCompany((company, request, _services, reportID) => embeddedReport(company, request, reportID!)),
  ],
  // Contents are fetched by image views and the like, which send no token.
  [
    'GET',
    'files/*/*',
    (_, { companies }, shardID, fileID) => documents.fileContent(companies.get(shardID!), fileID!),
  ],
  [
    'GET',
    'reports/*/*',
    (_, { companies }, shardID, reportID) => reportPage(companies.get(shardID!), reportID!),
  ],
];

const forTests: Route[] = [
  ['GET', 'received', (_, { transfers }) => json(transfers.received)],
  [
    'POST',
    'test/faults',
    (request, { faults }) => {
      // The body may be one fault or a list of them: wrapping and flattening by one level turns
      // both into a plain list, and an empty list adds nothing.
      faults.add(...([jsonBody(request)].flat() as Fault[]));
      return json({});
    },
  ],
  [
    'DELETE',
    'test/faults',
    (_, { faults }) => {
      faults.clear();
      return json({});
    },
  ],
];

/**
 * No two routes fit the same request at present, so the order of the groups is free until a "*"
 * overlaps with a literal path.
 */
export const routes: readonly Route[] = [
  ...forSigningIn,
  ...forAccounts,
  ...forTransfers,
  ...forOnlineData,
  ...forTests,
];
