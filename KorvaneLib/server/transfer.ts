import axios from 'axios';

import { translator } from '@/app/strings/translator';
import { isRecord } from '@/platform/isRecord';
import { noteArrival } from '@/platform/reachability';
import { settings } from '@/platform/settings';
import { constants, INVALID_GRANT, NETWORK_ERROR } from './apiConstants';

export interface ApiRequest {
  method?: 'GET' | 'POST' | 'PATCH';
  path: string;
  /** Empty values are left out. */
  query?: Readonly<Record<string, string | number | null | undefined>>;
  headers?: Readonly<Record<string, string>>;
  /** A body that travels as a form. */
  form?: Readonly<Record<string, string>>;
  /** A body that travels as JSON. */
  json?: unknown;
  /** Milliseconds. */
  timeout?: number;
  /** Cancels this request alone; without one it ends with all others. */
  signal?: AbortSignal;
  /** Neither waits for a new access token nor asks for one. */
  skipAuthRefresh?: boolean;
}

export interface ApiResponse<Body = unknown> {
  status: number;
  /** Parsed when it was JSON, else the text itself. */
  data: Body;
}

/** A request that brought nothing usable. It holds nothing of what was sent, so it can be shown and reported. */
export class ApiError extends Error {
  override readonly name = 'ApiError';

  constructor(
    message: string,
    /** Absent when the server didn't answer, or somebody else did. */
    readonly response?: ApiResponse,
    /** What the network layer says of a request without an answer. */
    readonly transportError?: string,
  ) {
    super(message);
  }

  /** As the agents' requests name it. */
  get reason(): 'no answer' | 'busy' | undefined {
    if (this.message === NETWORK_ERROR) return 'no answer';
    return this.response && this.response.status >= 500 ? 'busy' : undefined;
  }
}

/**
 * The token endpoint won't renew the session: only a new sign-in helps. Nothing but the server's own word for it counts:
 * any other refusal may come from a gateway, and be over in a minute.
 */
export const isSessionRefused = (failure: unknown): boolean =>
  failure instanceof ApiError &&
  isRecord(failure.response?.data) &&
  failure.response.data.error === INVALID_GRANT;

/** Nobody waits longer than this for an answer, unless the request says so itself. */
const PATIENCE = 60_000;

const encodePairs = (values: object): string =>
  Object.entries(values)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&');

export function addressOf({ path, query = {} }: ApiRequest): string {
  const pairs = encodePairs(query);
  return settings.BASE_API + path + (pairs && `?${pairs}`);
}

function bodyOf({ form, json }: ApiRequest): { data?: string; type?: Record<string, string> } {
  if (form) return { data: encodePairs(form), type: { 'Content-Type': 'application/x-www-form-urlencoded' } };
  if (json === undefined) return {};
  return { data: JSON.stringify(json), type: { 'Content-Type': 'application/json' } };
}

function read(status: number, text: string, contentType: string): ApiResponse {
  const isPage = contentType.includes('html') || /^\s*</.test(text);
  // An error page of the server's own gateway says nothing to a person; its status does.
  if (isPage && status >= 500) return { status, data: '' };
  // A plain text may look like a number and isn't one: "12e4" is the name of a beacon.
  const isJSON = text !== '' && (contentType.includes('json') || /^\s*[{["]/.test(text));
  if (!isPage && !isJSON) return { status, data: text };
  try {
    if (isJSON) return { status, data: JSON.parse(text) };
  } catch {
    // Half an answer fails like a page, below.
  }
  // The sign-in page of somebody's network, or half an answer.
  throw new ApiError(translator('utils.alerts.messages.foreignanswer'));
}

/** Sends one request as it is. Fails unless the server answers with a status of success. */
export async function transfer(request: ApiRequest, signal: AbortSignal): Promise<ApiResponse> {
  const { data, type } = bodyOf(request);
  const answer = await axios
    .request<string>({
      url: addressOf(request),
      method: request.method ?? 'GET',
      headers: { ...request.headers, ...type },
      data,
      timeout: request.timeout ?? PATIENCE,
      signal,
      responseType: 'text',
      transformResponse: (text: string) => text,
      validateStatus: () => true,
    })
    .catch((failure: unknown) => {
      if (signal.aborted) throw constants.CANCEL_ERROR;
      const { code, message } = failure as { code?: string; message?: string };
      if (code === 'ECONNABORTED' || code === 'ETIMEDOUT') {
        throw new ApiError(translator('utils.alerts.messages.noanswerintime'), undefined, message);
      }
      throw new ApiError(NETWORK_ERROR, undefined, message);
    });
  noteArrival();
  const contentType = String(answer.headers['content-type'] ?? '');
  const response = read(answer.status, answer.data ?? '', contentType);
  if (response.status >= 200 && response.status < 300) return response;
  throw new ApiError(`Request failed with status code ${response.status}`, response);
}
