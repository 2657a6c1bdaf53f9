import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';

import type { Accounts } from './accounts';
import { askBundler, connectBundler } from './bundler';
import { Companies, type Scale } from './companies';
import type { Company } from './Company';
import { Faults, type RequestFault } from './faults';
import { BadRequest, html, json, refusal, type Answer, type Request } from './http';
import { tenants } from './people';
import { answerRequest, type Services } from './router';
import { routes } from './routes';
import { appFile } from './staticFiles';
import { Transfers, type ReceivedMessage } from './transfers';

export interface ServerOptions {
  /** 0 takes a free one. */
  port?: number;
  /** Adds a tenant with 20,000 work orders, 620,000 rows in all, and its sign-in, `scale@sample.test`. */
  scale?: Scale;
  /** Spells ids in lists and references in other letters than the rows that they name, as other servers may. */
  usesOtherLetters?: boolean;
  /** The exported app. */
  dist?: string;
  /** The address of a running bundler, which then serves the app in place of `dist`. */
  bundler?: string;
}

/** A request that reached the server, as tests may want to see it. */
export interface SeenRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingMessage['headers'];
  /** What a form or a JSON body held, without secrets; the bulk transfers are left out. */
  body: unknown;
  status: number;
}

export interface DevServer {
  /** Without a slash at its end. */
  address: string;
  /** Every message that was applied, once, in the order of arrival. */
  received: readonly ReceivedMessage[];
  /** Every request, refused ones too; not the app's own files. */
  requests: readonly SeenRequest[];
  faults: Faults;
  accounts: Accounts;
  transfers: Transfers;
  /** A tenant's data, to look into or to change as if another user had. */
  company: (shardID: string) => Company;
  close: () => Promise<void>;
}

async function readBody(message: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of message) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}

/** Pages served by a bundler on another port of this machine may ask too. */
function crossOriginHeaders(origin: string | undefined): Record<string, string> {
  if (!origin || !/^http:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/.test(origin)) return {};
  return {
    'Access-Control-Allow-Origin': origin,
    'Access-Control-Allow-Headers': '*, Authorization',
    'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
    Vary: 'Origin',
  };
}

const HOST = '127.0.0.1';

/** Names of this machine; the last is that for the emulator on it. */
const isHere = (address: string): boolean =>
  /^(http:\/\/)?(localhost|127\.0\.0\.1|10\.0\.2\.2)(:\d+)?$/.test(address);

/**
 * A page of the web could read all that is served: it may let its own name lead here, run the app's code as a script of
 * its own, or open a socket to the bundler. The browser keeps it from the rest.
 */
const isAskedHere = ({ headers }: IncomingMessage): boolean =>
  isHere(headers.host ?? '') &&
  !(headers['sec-fetch-site'] === 'cross-site' && headers['sec-fetch-dest'] === 'script') &&
  !(headers.upgrade && headers.origin && !isHere(headers.origin));

const secrets = ['password', 'refresh_token'];

function seenBody({ path, headers, body }: Request): unknown {
  if (path.startsWith('MobileAsync/') || body.length === 0) return null;
  if (!headers['content-type']?.includes('form-urlencoded')) {
    try {
      return JSON.parse(body.toString('utf8'));
    } catch {
      return body.toString('utf8');
    }
  }
  const form = Object.fromEntries(new URLSearchParams(body.toString('utf8')));
  for (const name of secrets) if (name in form) form[name] = '*****';
  return form;
}

/** The answer to one of the server's own requests; null when the path is none of them. */
function respond(request: Request, services: Services): Answer | null {
  try {
    return answerRequest(routes, request, services);
  } catch (error) {
    if (error instanceof BadRequest || error instanceof URIError) return refusal(400, error.message);
    console.error(error);
    return refusal(500, error instanceof Error ? error.message : String(error));
  }
}

/** What a faulty network or server answers in place of the data; null when the request is handled as ever. */
function faultyAnswer(fault: RequestFault): Answer | null {
  if (fault.kind === 'html')
    return html('<!doctype html><title>Welcome</title><p>Please accept our terms.</p>');
  if (fault.kind === 'garbage') return { ...json({}), body: Buffer.from('{"lists": {"ass\u0000') };
  if (fault.kind !== 'status') return null;
  const answer = json(fault.body ?? {}, fault.status);
  return fault.body === '' ? { ...answer, body: Buffer.alloc(0) } : answer;
}

/** The company's server as the app sees it, for development and tests. All data live as long as the process. */
export async function startServer(options: ServerOptions = {}): Promise<DevServer> {
  const { port = 0, dist = join(__dirname, '..', 'dist', 'web') } = options;
  const companies = new Companies(options.scale ?? false);
  // Takes some seconds, which must not fall into anybody's measurement.
  if (options.scale) companies.get(tenants.scale);
  const faults = new Faults();
  const transfers = new Transfers(faults);
  transfers.usesOtherLetters = options.usesOtherLetters ?? false;
  const services: Services = { accounts: companies.accounts, companies, transfers, faults };
  const requests: SeenRequest[] = [];

  async function handle(message: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(message.url ?? '/', 'http://localhost');
    const request: Request = {
      method: message.method === 'HEAD' ? 'GET' : (message.method ?? 'GET'),
      path: url.pathname.replace(/^\/+/, ''),
      query: url.searchParams,
      headers: message.headers,
      body: await readBody(message),
      origin: `http://${message.headers.host ?? 'localhost'}`,
    };
    const shared = { ...crossOriginHeaders(message.headers.origin), 'Cache-Control': 'no-store' };
    if (request.method === 'OPTIONS') {
      response.writeHead(204, shared).end();
      return;
    }
    const { method, path, body } = request;
    const fault = path.startsWith('test/') ? null : await faults.meet(method, path, body);
    if (fault?.kind === 'drop-before') {
      message.socket.destroy();
      return;
    }
    const own = fault ? faultyAnswer(fault) : null;
    const served = own ?? respond(request, services);
    if (!served && options.bundler) {
      askBundler(options.bundler, message, request.body, response);
      return;
    }
    const answer = served ?? (await appFile(dist, request.path));
    if (served) {
      const { authorization: _token, cookie: _cookie, ...headers } = message.headers;
      const query = Object.fromEntries(request.query);
      requests.push({ method, path, query, headers, body: seenBody(request), status: answer.status });
    }
    if (fault?.kind === 'drop-after') {
      message.socket.destroy();
      return;
    }
    response.writeHead(answer.status, { ...shared, ...answer.headers, 'Content-Length': answer.body.length });
    if (message.method === 'HEAD') response.end();
    else if (fault?.kind === 'half-answer') {
      response.write(answer.body.subarray(0, answer.body.length / 2), () => message.socket.destroy());
    } else response.end(answer.body);
  }

  const server = createServer((message, response) => {
    if (!isAskedHere(message)) {
      response.writeHead(403).end();
      return;
    }
    handle(message, response).catch((error: unknown) => {
      // The caller went away, or sent an address that can't be read.
      if (!message.destroyed) console.error(error);
      response.destroy();
    });
  });
  if (options.bundler) connectBundler(options.bundler, server, isAskedHere);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, HOST, resolve);
  });
  return {
    address: `http://${HOST}:${(server.address() as AddressInfo).port}`,
    received: transfers.received,
    requests,
    faults,
    accounts: companies.accounts,
    transfers,
    company: (shardID) => companies.get(shardID),
    close: () =>
      new Promise((resolve, reject) => {
        server.close((error) => (error ? reject(error) : resolve()));
        server.closeAllConnections();
      }),
  };
}
