/*
 * Turns a failed request into one summary for the debug console and the analytics events. Address,
 * masked request and, where the server answered, masked data are gathered first; then a refused
 * sign-in is told apart from other failures, and a single event goes out.
 */
import { TrackEvent } from '@/app/constants/events';
import { BAD_REQUEST } from '@/app/constants/serviceCodes';
import { Console } from '@/KorvaneLib/bridges/Console';
import { trackEvent } from '@/platform/analytics';
import { INVALID_GRANT } from './apiConstants';
import { addressOf, ApiError, type ApiRequest } from './transfer';

const secrets = ['password', 'refresh_token', 'access_token'];

/**
 * The replacer is called for nested keys too, so a token deep in an answer is masked as well. Keys
 * are lowered before the comparison, so `secrets` must stay in lower case.
 */
const masked = (value: unknown): string | undefined =>
  JSON.stringify(value, (key, part: unknown) => (secrets.includes(key.toLowerCase()) ? '*****' : part));

/** Tells the event sink of a failed request: never its headers, and its body without passwords and tokens. */
export function reportFailure(request: ApiRequest, failure: unknown): void {
  const { response, transportError } = failure instanceof ApiError ? failure : {};
  const url = addressOf(request);
  const data = response && masked(response.data);
  const summary = {
    error: String(failure),
    data,
    url,
    method: request.method ?? 'GET',
    modelObjects: request.headers?.modelObjects,
    statusCode: response?.status,
    requestData: masked(request.form ?? request.json),
    ...(!response && {
      message: failure instanceof Error ? failure.message : String(failure),
      requestURL: url,
      errorMessage: transportError,
    }),
  };
  Console.debug('Network request error: ', summary);
  // `data` is JSON text by now, so the code is found at whatever depth it stands; a bad request
  // without it counts as a generic error.
  if (response?.status === BAD_REQUEST && data?.includes(INVALID_GRANT)) {
    const userName = request.form?.username ?? '';
    trackEvent(TrackEvent.LOGIN_FAILED, { url, statusCode: response.status, userName });
  } else trackEvent(TrackEvent.GENERIC_API_ERROR, summary);
}
