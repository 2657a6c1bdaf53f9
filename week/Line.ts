import axios from 'axios';

import type { Answer } from '@/devserver/http';
import type { Clock } from './Clock';
import type { Dice } from './Dice';
import type { Office } from './office/Office';

interface Sending {
  method?: string;
  headers?: Record<string, string>;
  body?: string | Uint8Array;
  signal?: AbortSignal | null;
}

/** What the line does to a request, of those that the play has asked for. */
type Trouble = 'unsent' | 'answer lost' | 'half an answer';

/** The host in the addresses of files, which are the same for everybody. */
export const FILES = 'office';

/** By the host under which each app reaches the office, since all phones share one `fetch`. */
const lines = new Map<string, Line>();

/** The way from one running app to the office. Each request takes as long as the dice say. */
export class Line {
  private static opened = 0;
  isUp = true;
  /** Whether the office takes what is sent. All else works. */
  isTaking = true;
  /** Requests that brought nothing. */
  failures = 0;
  /** What happens to the next requests that bring or fetch data. */
  troubles: Trouble[] = [];
  /** Since when every request has been answered. */
  soundSince: number;

  constructor(
    private readonly office: Office,
    private readonly clock: Clock,
    private readonly dice: Dice,
    readonly host = `line-${(Line.opened += 1)}`,
  ) {
    this.soundSince = clock.now;
    lines.set(this.host, this);
  }

  /** The app has ended: nothing leaves it any more, and nothing arrives. */
  cut(): void {
    lines.delete(this.host);
  }

  async carry(address: URL, sending: Sending): Promise<Answer> {
    try {
      const answer = await this.pass(address, sending);
      if (answer.status >= 400) this.soundSince = this.clock.now;
      return answer;
    } catch (failure) {
      this.failures += 1;
      this.soundSince = this.clock.now;
      throw failure;
    }
  }

  private async pass(
    address: URL,
    { method = 'GET', headers = {}, body = '', signal }: Sending,
  ): Promise<Answer> {
    const path = address.pathname.slice(1);
    const trouble = path.includes('/Data') ? this.troubles.shift() : undefined;
    await this.takeTime(signal);
    const isTaken = this.isTaking || method === 'GET' || !path.startsWith('MobileAsync');
    if (!this.isUp || !isTaken || trouble === 'unsent') throw new TypeError('Network request failed');
    const answer = this.office.answer({
      method,
      path,
      query: address.searchParams,
      headers: Object.fromEntries(
        Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]),
      ),
      body: Buffer.from(body),
      origin: `http://${FILES}`,
    });
    await this.takeTime(signal);
    if (!this.isUp || trouble === 'answer lost') throw new TypeError('Network request failed');
    if (trouble !== 'half an answer') return answer;
    this.soundSince = this.clock.now;
    return { ...answer, body: answer.body.subarray(0, answer.body.length / 2) };
  }

  private takeTime(signal?: AbortSignal | null): Promise<void> {
    return new Promise((resolve, reject) => {
      const giveUp = () => reject(new Error('Aborted'));
      signal?.addEventListener('abort', giveUp);
      setTimeout(
        () => {
          signal?.removeEventListener('abort', giveUp);
          if (lines.has(this.host)) resolve();
        },
        20 + this.dice.below(400),
      );
    });
  }
}

async function send(url: string, sending: Sending): Promise<Answer> {
  const address = new URL(url);
  const line = lines.get(address.host);
  return line ? line.carry(address, sending) : new Promise(() => undefined);
}

/** Both ways in which the app asks a server lead to the lines. */
export function connectLines(): void {
  globalThis.fetch = (async (url: string, sending: Sending = {}) => {
    const { status, headers, body } = await send(url, sending);
    return new Response(new Uint8Array(body), { status, headers });
  }) as typeof fetch;
  axios.defaults.adapter = async (config) => {
    const { status, headers, body } = await send(config.url!, {
      method: config.method?.toUpperCase(),
      headers: config.headers.toJSON() as Record<string, string>,
      body: config.data as string | undefined,
      signal: config.signal as AbortSignal | undefined,
    });
    const contentType = headers['Content-Type'];
    return {
      status,
      statusText: '',
      data: body.toString('utf8'),
      headers: { 'content-type': contentType },
      config,
    };
  };
}
