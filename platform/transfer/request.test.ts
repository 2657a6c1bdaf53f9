/*
 * Runs two requests against a real local HTTP server and hurries both, to show that progress on
 * one extends its deadline while the other runs out of time.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';

import { isReachable } from '@/platform/reachability';
import { settings } from '@/platform/settings';
import { pace } from './pace';
import { hurryRequests, request } from './request';

test('an answer that comes slowly arrives, whoever is in a hurry; one that stands still is given up', async () => {
  const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
  if (originalfetch) globalThis.fetch = originalfetch;
  const text = JSON.stringify({ name: 'Prüfung' });
  const server = createServer(async (message, response) => {
    // Also in the middle of a letter.
    for (const byte of Buffer.from(text)) {
      response.write(Buffer.of(byte));
      if (message.url === '/stands-still') return;
      // The text is 19 bytes, so this answer takes about 2.9 seconds, longer than the standstill
      // of 1500; it survives because each byte renews its patience.
      await sleep(150);
    }
    response.end();
  });
  await new Promise<void>((resolve) => void server.listen(0, resolve));
  settings.BASE_API = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  pace.standstill = 1500;

  const flowing = request('flows', { headers: {} });
  const silent = request('stands-still', { headers: {} });
  await sleep(300);
  // Cuts the silent request's deadline from two minutes to 1.5 seconds from here.
  hurryRequests();
  await expect(silent).rejects.toMatchObject({ reason: 'no answer' });
  expect(await flowing).toMatchObject({ status: 200, body: { name: 'Prüfung' } });
  expect(isReachable()).toBe(true);
  // The silent answer was never ended, and an open connection can keep the server from closing.
  server.closeAllConnections();
  server.close();
});
