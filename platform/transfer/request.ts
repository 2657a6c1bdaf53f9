import { delayUntilHope, isInPocket } from '@/platform/delayInFront';
import { isRecord } from '@/platform/isRecord';
import { noteArrival } from '@/platform/reachability';
import { settings } from '@/platform/settings';
import { pace } from './pace';
import { readParts } from './readParts';

export type RequestHeaders = Readonly<Record<string, string>>;

export interface Answer {
  status: number;
  /** Parsed; null when it was empty. */
  body: unknown;
  /** In characters, which are bytes for the most part. */
  size: number;
}

interface Sending {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  headers: RequestHeaders;
  signal: AbortSignal;
  /** Called whenever more of the body has left or more of the answer has come, where that can be seen. */
  onProgress: () => void;
}

interface PlainAnswer {
  status: number;
  text: string;
}

/** A body that goes up straight from its place: a film would not fit into a phone's memory. */
export interface StoredContent {
  size: number;
  send: (address: string, sending: Sending) => Promise<PlainAnswer>;
}

interface RequestOptions extends Partial<Omit<Sending, 'headers' | 'onProgress'>> {
  headers: RequestHeaders;
  /** A text is JSON. */
  body?: string | StoredContent;
  /** Milliseconds until the answer must be here as a whole, counted anew whenever more gets through. */
  patience?: number;
}

/**
 * The answer to a request, whatever its status. It is read as it comes, which only Expo's `fetch` allows on a phone:
 * React Native's own tells nothing before the end.
 */
export async function sendByFetch(
  address: string,
  { onProgress, ...sending }: Omit<RequestInit, 'signal'> & Pick<Sending, 'signal' | 'onProgress'>,
): Promise<PlainAnswer> {
  const response = await fetch(address, sending);
  onProgress();
  const parts = await readParts(response, onProgress);
  const bytes = new Uint8Array(parts.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const part of parts) {
    bytes.set(part, at);
    at += part.length;
  }
  // All at once: the phone's decoder takes far longer over a text in parts.
  return { status: response.status, text: new TextDecoder().decode(bytes) };
}

/** Why a request brought nothing that can be used. */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  constructor(
    /** "busy": the server takes and gives nothing now, as a rule whatever is asked. */
    readonly reason: 'cancelled' | 'no answer' | 'unreadable' | 'busy' | 'refused',
    message: string,
    /** The HTTP status of a refusal or of a busy server, else 0. */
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
  const isBusy = status >= 500 || status === 408 || status === 429;
  return new RequestError(isBusy ? 'busy' : 'refused', message, status);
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

/** Milliseconds by which a timer is late if it has stood still meanwhile. */
const STOOD_STILL = 2000;

const underway = new Set<() => void>();

/**
 * There is a new line, or a person waits: a request that stands still may hang on the old line, and has little time left.
 * One of which more gets through goes on as before.
 */
export function hurryRequests(): void {
  for (const hurry of underway) hurry();
}

/** One request to the server. Settles at once when the signal says stop, whatever the network layer does. */
export async function request(path: string, options: RequestOptions): Promise<Answer> {
  const { method = 'GET', headers, body, signal, patience = 120_000 } = options;
  const cancelled = () => new RequestError('cancelled', 'The request was cancelled.');
  if (signal?.aborted) throw cancelled();

  const stop = new AbortController();
  const abort = () => stop.abort();
  signal?.addEventListener('abort', abort);
  let cancel = () => {};
  let moved = 0;
  let end = 0;
  // In the pocket timers stand still. There the time counts by the clock, whenever there is a line.
  const look = () => {
    cancel();
    const late = Date.now() - end;
    if (late >= 0 && (isInPocket() || late < STOOD_STILL)) return abort();
    // After unlocking, the answer may be about to come.
    if (late >= 0) end += late + pace.standstill;
    cancel = delayUntilHope(look, end - Date.now());
  };
  const onProgress = () => {
    moved = Date.now();
    end = moved + patience;
    look();
  };
  const onArrival = () => {
    noteArrival();
    onProgress();
  };
  const hurry = () => {
    end = Math.min(end, (isInPocket() ? moved : Date.now()) + pace.standstill);
    look();
  };
  onProgress();
  underway.add(hurry);
  const stopped = new Promise<never>((_, reject) => {
    stop.signal.addEventListener('abort', () => reject(new Error('stopped')));
  });
  try {
    const address = settings.BASE_API + path;
    const type = typeof body === 'string' ? 'application/json' : 'application/octet-stream';
    const sending = {
      method,
      headers: body === undefined ? headers : { ...headers, 'Content-Type': type },
      signal: stop.signal,
    };
    const answer = await Promise.race([
      typeof body === 'object'
        ? body.send(address, { ...sending, onProgress })
        : sendByFetch(address, { ...sending, body, onProgress: onArrival }),
      stopped,
    ]);
    noteArrival();
    if (answer.status < 200 || answer.status > 299) throw refusal(answer.status, answer.text);
    return { status: answer.status, body: parse(answer.text), size: answer.text.length };
  } catch (error) {
    if (signal?.aborted) throw cancelled();
    if (error instanceof RequestError) throw error;
    throw new RequestError('no answer', 'The server could not be reached.');
  } finally {
    underway.delete(hurry);
    cancel();
    signal?.removeEventListener('abort', abort);
  }
}
