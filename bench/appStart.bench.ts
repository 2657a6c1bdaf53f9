import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContext } from 'playwright-core';

import { startServer, type DevServer } from '../devserver/startServer';
import { hasAllData, signIn } from '../e2e/signIn';
import { compare } from './compare';

let server: DevServer;
const profiles: string[] = [];
const browsers: BrowserContext[] = [];

/** The browser of somebody who works in this company. It has a folder on the disk: a private one writes far slower. */
async function openBrowser(userName: string): Promise<BrowserContext> {
  const profile = mkdtempSync(join(tmpdir(), 'korvane-'));
  profiles.push(profile);
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: process.env.CHROMIUM,
    args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
    baseURL: server.address,
    locale: 'en-US',
    viewport: { width: 360, height: 740 },
  });
  browsers.push(context);
  const page = await context.newPage();
  await page.goto('/');
  await signIn({ page }, userName);
  await hasAllData({ page });
  await page.close();
  return context;
}

/** Until a finger would reach the first card of the home screen. */
async function start(context: BrowserContext): Promise<void> {
  const page = await context.newPage();
  await page.goto('/', { waitUntil: 'commit' });
  await page.waitForFunction(() => {
    const card = document.querySelector('[data-testid="Today\'s Schedule"]');
    if (!card) return false;
    const { x, y, width, height } = card.getBoundingClientRect();
    return card.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
  await page.close();
}

beforeAll(async () => {
  server = await startServer({ scale: true });
});

afterAll(async () => {
  await Promise.all(browsers.map((browser) => browser.close()));
  await server.close();
  for (const profile of profiles) rmSync(profile, { recursive: true, force: true });
});

test('from opening the app to cards that can be tapped', async () => {
  const large = await openBrowser('scale@sample.test');
  const empty = await openBrowser('empty@sample.test');
  await compare('Opening the app with 20,000 work orders, against an empty company', {
    ours: () => start(large),
    bare: () => start(empty),
    goal: 1.2,
  });
});
