import type { Accounts, TokenResponse } from './accounts';
import { formBody, html, json, redirect, refusal, text, type Answer, type Request } from './http';

const refused = (description: string) =>
  json({ error: 'invalid_grant', error_description: description }, 400);

/** The three grants of the token endpoint. */
export function token(accounts: Accounts, request: Request): Answer {
  const form = formBody(request);
  if (form.get('grant_type') === 'password') {
    const response = accounts.signIn(form.get('username') ?? '', form.get('password') ?? '');
    return response ? json(response) : refused('The user name or password is incorrect.');
  }
  if (form.get('grant_type') === 'refresh_token') {
    const refreshToken = form.get('refresh_token') ?? '';
    const actAs = request.query.get('actAs');
    const response =
      actAs === null
        ? accounts.refresh(refreshToken, request.query.get('shardID'))
        : accounts.actAs(refreshToken, actAs);
    return response ? json(response) : refused('The refresh token is refused.');
  }
  return json({ error: 'unsupported_grant_type' }, 400);
}

/** Where a single-sign-on user signs in; empty for everybody else. */
export function singleSignOnAddress(accounts: Accounts, request: Request): Answer {
  const account = accounts.byName(formBody(request).get('email') ?? '');
  if (!account?.singleSignOn) return text('');
  return text(`${request.origin}/sso/login?email=${encodeURIComponent(account.userName)}`);
}

const escape = (value: string) => value.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

const page = (title: string, content: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>body{font:16px sans-serif;margin:2rem auto;max-width:20rem;padding:0 1rem}
label,input,button{display:block;width:100%;box-sizing:border-box;margin:.5rem 0;padding:.5rem 0;font:inherit}</style>
<h1>${title}</h1>${content}</html>`;

export function singleSignOnPage(request: Request): Answer {
  const email = escape(request.query.get('email') ?? '');
  return html(
    page(
      'Company sign-in',
      `<form method="post" action="/sso/login">
<label>Email<input name="email" type="email" value="${email}"></label>
<label>Password<input name="password" type="password" autofocus></label>
<button>Sign in</button></form>`,
    ),
  );
}

export function singleSignOn(accounts: Accounts, request: Request): Answer {
  const form = formBody(request);
  const userName = form.get('email') ?? '';
  const response = accounts.byName(userName)?.singleSignOn
    ? accounts.signIn(userName, form.get('password') ?? '')
    : null;
  if (!response) return html(page('Not signed in', '<p>The email or password is wrong.</p>'), 401);
  return redirect(`/ssoredirect/${encodeSession(response)}`);
}

/**
 * The app takes what stands after the last slash of the address. Base64 of plain ASCII holds no "/" and no "+"
 * as long as the text has none of the three characters escaped here.
 */
function encodeSession(response: TokenResponse): string {
  const plain = JSON.stringify(response).replace(
    /[?>~\u007f-\uffff]/g,
    (character) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
  return Buffer.from(plain).toString('base64');
}

/** Tells the app in the browser, which opened this page and reads the session from its address. */
export const singleSignOnDone = () =>
  html(
    page(
      'Signed in',
      `<p>You can close this page.</p>
<script>window.opener?.postMessage(location.href, location.origin)</script>`,
    ),
  );

export const termsOfService = () =>
  html(page('Terms of Service', '<p>This is a sample. Do with it what you like.</p>'));

/** Arrives before the app stores a session, so it carries no token; only a state that is open can change. */
export function acceptTerms(accounts: Accounts, userID: string): Answer {
  const account = accounts.byID(userID);
  if (!account) return refusal(404, 'There is no such user.');
  account.terms = 'Accepted';
  return json({});
}

export const resetPassword = (accounts: Accounts, request: Request): Answer =>
  accounts.byName(request.query.get('email') ?? '') ? json({}) : refusal(404, 'There is no such user.');
