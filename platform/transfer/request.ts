import { isRecord } from '@/platform/isRecord';
import { settings } from '@/platform/settings';

export type RequestHeaders = Readonly<Record<string, string>>;

export interface Answer {
  status: number;
  /** Parsed; null when it was empty. */
  body: unknown;
}

interface RequestOptions {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  headers: RequestHeaders;
  /** A text is JSON. */
  body?: string | Uint8Array<ArrayBuffer>;
  signal?: AbortSignal;
  /** Milliseconds until the answer must be here as a whole. */
  patience?: number;
}

/** Why a request brought nothing that can be used. */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  constructor(
    readonly reason: 'cancelled' | 'no answer' | 'unreadable' | 'refused',
    message: string,
    /** The HTTP status of a refusal, else 0. */
    readonly status = 0,
  ) {
    super(message);
  }
}

function parse(text: string): unknown {
  try {
    return text === '' ? null : JSON.parse(text);
  } catch {
    // Half an answer, or the sign-in page of somebody's Wi-Fi.
    throw new RequestError('unreadable', 'The answer did not come from the server, or not as a whole.');
  }
}

function refusal(status: number, text: string): RequestError {
  let message = `The server answered with the status ${status}.`;
  try {
    const body: unknown = JSON.parse(text);
    if (isRecord(body) && typeof body.message === 'string') message = body.message;
  } catch {
    // No message then.
  }
  return new RequestError('refused', message, status);
}

/**
 * A request that has done its work only when the answer holds these values. A 200 alone proves nothing: the network of
 * a hotel gives one to everything.
 */
export async function deliver(
  path: string,
  options: RequestOptions,
  receipt: Readonly<Record<string, string | number>>,
): Promise<void> {
  const { body } = await request(path, options);
  const isConfirmed =
    isRecord(body) && Object.entries(receipt).every(([name, value]) => body[name] === value);
  if (!isConfirmed) throw new RequestError('unreadable', 'The server has not confirmed what was sent.');
}

/** One request to the server. Settles at once when the signal says stop, whatever the network layer does. */
export async function request(path: string, options: RequestOptions): Promise<Answer> {
  const { method = 'GET', headers, body, signal, patience = 120_000 } = options;
  const cancelled = () => new RequestError('cancelled', 'The request was cancelled.');
  if (signal?.aborted) throw cancelled();

  const stop = new AbortController();
  const abort = () => stop.abort();
  signal?.addEventListener('abort', abort);
  const timer = setTimeout(abort, patience);
  const stopped = new Promise<never>((_, reject) => {
    stop.signal.addEventListener('abort', () => reject(new Error('stopped')));
  });
  try {
    const type = typeof body === 'string' ? 'application/json' : 'application/octet-stream';
    const answer = await Promise.race([
      fetch(settings.BASE_API + path, {
        method,
        headers: body === undefined ? headers : { ...headers, 'Content-Type': type },
        body,
        signal: stop.signal,
      }).then(async (response) => ({ status: response.status, text: await response.text() })),
      stopped,
    ]);
    if (answer.status < 200 || answer.status > 299) throw refusal(answer.status, answer.text);
    return { status: answer.status, body: parse(answer.text) };
  } catch (error) {
    if (signal?.aborted) throw cancelled();
    if (error instanceof RequestError) throw error;
    throw new RequestError('no answer', 'The server could not be reached.');
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', abort);
  }
}
