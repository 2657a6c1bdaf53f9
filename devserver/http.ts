/*
 * Gives the request handlers their shapes for requests and answers, with helpers that build the
 * one and read the other. Bodies are raw buffers on both sides: handlers parse them here when they
 * need to, and the builders encode text and set the matching content type.
 */
import type { IncomingMessage } from 'node:http';

import type { Session } from './accounts';

export interface Request {
  method: string;
  /** Decoded, without the leading slash. */
  path: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  body: Buffer;
  /** The address under which the caller reached the server. */
  origin: string;
}

export interface SignedInRequest extends Request {
  session: Session;
}

export interface Answer {
  status: number;
  headers: Record<string, string>;
  body: Buffer;
}

/**
 * Headers given by the caller are spread last, so they win over the content type.
 */
const answer = (status: number, type: string, body: string | Buffer, headers = {}): Answer => ({
  status,
  headers: { 'Content-Type': type, ...headers },
  body: Buffer.from(body),
});

export const json = (value: unknown, status = 200) =>
  answer(status, 'application/json; charset=utf-8', JSON.stringify(value));
export const text = (value: string, status = 200) => answer(status, 'text/plain; charset=utf-8', value);
export const html = (value: string, status = 200) => answer(status, 'text/html; charset=utf-8', value);
export const content = (type: string, body: Buffer) => answer(200, type, body);
export const redirect = (address: string): Answer => ({
  status: 302,
  headers: { Location: address },
  body: Buffer.alloc(0),
});
/**
 * Refusals are JSON with a message, so callers read the reason in one place whatever the status.
 */
export const refusal = (status: number, message: string) => json({ message }, status);

/** The body as a JSON value; a body that isn't whole JSON fails the request with 400. */
export function jsonBody(request: Request): unknown {
  try {
    // An empty body throws here too, just like one that was cut off.
    return JSON.parse(request.body.toString('utf8'));
  } catch {
    throw new BadRequest('The body is not whole JSON.');
  }
}

export const formBody = (request: Request) => new URLSearchParams(request.body.toString('utf8'));

export class BadRequest extends Error {}

/**
 * Arrays and null are also of type "object", hence the two further checks.
 */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
