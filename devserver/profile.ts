/*
 * Lets signed-in users change their own email address and ask for its verification, which is noted
 * as a time in their row. All checks come before the first change, so a refused request leaves
 * account and row as they were. The account and the row in the current tenant are changed
 * together.
 */
import type { Session } from './accounts';
import type { Row } from './Company';
import { isRecord, json, jsonBody, refusal, text, type Answer, type SignedInRequest } from './http';
import type { Services } from './router';

/** The user's row, in the tenant that they are in. */
function changeRow({ account, shardID }: Session, { companies }: Services, changes: Row): void {
  // Without a tenant there is no row to change, and the call does nothing.
  if (shardID) companies.get(shardID).change('users', account.userID, changes);
}

/**
 * Ids may come in capitals, so case is ignored; a missing id matches nobody.
 */
const isOwn = (userID: string | undefined, { account }: Session) =>
  userID?.toLowerCase() === account.userID.toLowerCase();

/** On a refusal the app shows the text of the answer. */
export function changeEmail(request: SignedInRequest, services: Services, userID?: string): Answer {
  const { session } = request;
  if (!isOwn(userID, session)) return refusal(403, 'This is another user.');
  const body = jsonBody(request);
  const email = isRecord(body) ? body.email : null;
  if (typeof email !== 'string' || !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) {
    return text('This is not an email address.', 400);
  }
  const holder = services.accounts.byName(email);
  // Users may send the address they already have, since the holder is then their own account.
  if (holder && holder !== session.account) return text('Another user has this email address.', 409);
  session.account.userName = email;
  // The new address has not been verified, so both dates of the old one are cleared.
  changeRow(session, services, { email, emailVerifiedOn: null, emailVerificationLinkSentOn: null });
  return json({});
}

export function requestVerification(
  { session }: SignedInRequest,
  services: Services,
  userID?: string,
): Answer {
  if (!isOwn(userID, session)) return refusal(403, 'This is another user.');
  changeRow(session, services, { emailVerificationLinkSentOn: new Date().toISOString() });
  return json({});
}
