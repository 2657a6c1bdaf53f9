/*
 * Checks that an address gives back the session in its last path segment, null when it is not the
 * final address, or an exception when the segment holds no usable session.
 */
import { readRedirect } from './readRedirect';

/**
 * The ÿ characters put a slash into the standard Base64, so one address needs percent-encoding and
 * the other the URL alphabet.
 */
const token = { access_token: 'a', customerName: 'Côté & Söhne ÿÿÿ??>>' };
const standard = Buffer.from(JSON.stringify(token)).toString('base64');
const urlSafe = Buffer.from(JSON.stringify(token)).toString('base64url');

test.each([
  ['Base64 as the address carries it', `https://s.example/ssoredirect/${encodeURIComponent(standard)}`],
  ['Base64 for addresses, without padding', `https://s.example/app/ssoredirect/x/${urlSafe}?from=a/b#c/d`],
])('the last address holds the session in %s', (_, address) => {
  expect(readRedirect(address)).toEqual({ data: token });
});

test('a page that only names the last address in its query is not the end', () => {
  expect(readRedirect('https://login.example/?back=https://s.example/ssoredirect/')).toBeNull();
});

test.each(['', 'no session', 'bnVsbA', 'e30'])('%p in place of a session is told', (segment) => {
  expect(readRedirect(`https://s.example/ssoredirect/${segment}`)).toEqual({ exception: expect.anything() });
});
