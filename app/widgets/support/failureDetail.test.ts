/*
 * Pins the sentence a person reads for a failed request. Each row builds an `ApiError` from a
 * message and a response, and all patterns are anchored at the start, so raw text put before the
 * sentence fails the row.
 */
import { ApiError } from '@/KorvaneLib/server/transfer';
import { failureDetail } from './failureDetail';

test.each([
  [
    "Failed to execute 'setItem' on 'Storage': Setting the value exceeded the quota.",
    undefined,
    /^This device is full/,
  ],
  ['Network Error', undefined, /^The connection broke/],
  ['Request failed', { status: 503, data: '' }, /^The server is not available/],
  ['Request failed', { status: 400, data: { error: 'invalid_grant' } }, /^Invalid user or password/],
  ['Request failed', { status: 400, data: { message: 'The disk is full.' } }, /^The disk is full/],
  ['Odd', undefined, /^Odd$/],
])('a sign-in that fails with "%s" and %j says why', (message, response, text) => {
  expect(failureDetail(new ApiError(message, response))).toMatch(text);
});
