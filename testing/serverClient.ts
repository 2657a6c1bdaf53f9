/*
 * Sends single requests to a test server and gathers each reply whole. `json` and `signIn` both go
 * through `send`, and the token that `signIn` stores goes along with every later request of the
 * same client.
 */
import { request } from 'node:http';

import type { DevServer } from '@/devserver/startServer';

export interface Reply {
  status: number;
  headers: Record<string, string | string[] | undefined>;
  body: Buffer;
}

/** Speaks to the server as the app does. Over node:http, since the unit tests' preset replaces `fetch`. */
export class TestClient {
  /**
   * While this is empty, no Authorization header is sent.
   */
  token = '';

  constructor(private readonly server: DevServer) {}

  send(method: string, path: string, body?: unknown, more: Record<string, string> = {}): Promise<Reply> {
    // `more` is spread last, so a test can replace the Authorization header for one request.
    const headers = { ...(this.token && { Authorization: `Bearer ${this.token}` }), ...more };
    return new Promise((resolve, reject) => {
      const sent = request(`${this.server.address}/${path}`, { method, headers }, (response) => {
        const chunks: Buffer[] = [];
        response.on('data', (chunk: Buffer) => chunks.push(chunk));
        response.on('error', reject);
        // Any status resolves, 400 and above too; only a failed connection or a broken reply
        // rejects.
        response.on('end', () =>
          resolve({
            status: response.statusCode ?? 0,
            headers: response.headers,
            body: Buffer.concat(chunks),
          }),
        );
      });
      sent.on('error', reject);
      // A form must be turned into text here, since `JSON.stringify` would make `{}` of it.
      // Strings go out as they are, other values as JSON.
      if (body instanceof URLSearchParams) sent.end(body.toString());
      else sent.end(typeof body === 'string' || body === undefined ? body : JSON.stringify(body));
    });
  }

  /**
   * The status isn't looked at, and a body that isn't JSON, an empty one included, rejects.
   */
  async json<Body = Record<string, unknown>>(method: string, path: string, body?: unknown): Promise<Body> {
    return JSON.parse((await this.send(method, path, body)).body.toString()) as Body;
  }

  async signIn(userName: string, password = 'sample'): Promise<Record<string, string>> {
    const form = new URLSearchParams({ username: userName, password, grant_type: 'password' });
    const response = await this.json<Record<string, string>>('POST', 'token', form);
    // A refused sign-in doesn't throw: without an `access_token` in the reply the client is signed
    // out, and the caller gets the reply to examine.
    this.token = response.access_token ?? '';
    return response;
  }
}
