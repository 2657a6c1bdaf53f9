import { existsSync, mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContext, type Locator, type Page } from 'playwright-core';

import { downloadableLists } from '@/devserver/catalogue';
import type { Scale } from '@/devserver/companies';
import { startServer, type DevServer } from '@/devserver/startServer';
import type { BrowserFeed } from '@/platform/browserFeed';
import { pressPatiently } from './steps/patience';
import { strayTexts, watchForStrayTexts } from './strayTexts';
import { expectFreeControls, pageWithBars } from './systemBars';

const SCREENSHOTS = join(__dirname, '..', 'dist', 'screenshots');
const PHONE = { width: 360, height: 740 };
/** Milliseconds. */
const PATIENCE = 15_000;
const IN_BACKGROUND = 1000;

const ownFile = ({ pathname }: URL) =>
  join(__dirname, '..', 'dist', 'web', pathname === '/' ? 'index.html' : decodeURIComponent(pathname));
const isOwnFile = (address: URL) => existsSync(ownFile(address));

export interface AppOptions {
  /** In points; a phone's when nothing is said. */
  viewport?: { width: number; height: number };
  locale?: string;
  timezoneId?: string;
  /** Adds the large tenant. */
  scale?: Scale;
  /** The folder of another build than `dist/web`. */
  dist?: string;
}

/** The app as a person has it: a browser of their own, with a server that knows nobody else. */
export class App {
  private isOffline = false;
  private offlineSince = 0;

  private constructor(
    readonly server: DevServer,
    readonly context: BrowserContext,
    public page: Page,
    /** What went wrong in the page without anybody catching it. */
    readonly errors: Error[],
    private readonly profile: string,
  ) {}

  static async open({ scale, dist, viewport = PHONE, ...options }: AppOptions): Promise<App> {
    // Some servers, labels and devices spell ids otherwise than the rows that they name.
    const server = await startServer({ scale, dist, usesOtherLetters: true });
    const profile = mkdtempSync(join(tmpdir(), 'korvane-browser-'));
    // Not a private window: Chromium writes the files of those fifty times more slowly.
    const context = await chromium.launchPersistentContext(profile, {
      executablePath: process.env.CHROMIUM,
      args: [
        // A page that the test has handed over counts as one from the internet, whose frames may show no local address.
        '--ip-address-space-overrides=127.0.0.1:0=public',
        // Chromium refuses to shut itself in when it runs as the administrator, as it does in a container.
        ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ],
      baseURL: server.address,
      locale: 'en-US',
      viewport,
      hasTouch: true,
      ...options,
    });
    context.setDefaultTimeout(PATIENCE);
    const errors: Error[] = [];
    context.on('weberror', (event) => errors.push(event.error()));
    await watchForStrayTexts(context);
    await pressPatiently(context);
    const app = new App(server, context, await pageWithBars(context, errors), errors, profile);
    await app.page.goto('/');
    return app;
  }

  byID(testID: string): Locator {
    return this.page.getByTestId(testID);
  }

  /** Waits until the text can be read on the screen. */
  async sees(text: string | RegExp): Promise<void> {
    await this.page.getByText(text).filter({ visible: true }).first().waitFor();
  }

  /** Waits until it is so, on the screen or at the server. What fails isn't so yet: a control may still be drawn. */
  async until(holds: () => Promise<boolean> | boolean): Promise<void> {
    const end = Date.now() + PATIENCE;
    for (;;) {
      let failure: unknown = new Error(`Waited in vain for ${String(holds)}`);
      try {
        if (await holds()) return;
      } catch (error) {
        failure = error;
      }
      if (Date.now() > end) throw failure;
      await this.page.waitForTimeout(50);
    }
  }

  async goOffline(): Promise<void> {
    this.isOffline = true;
    this.offlineSince = Date.now();
    await this.context.setOffline(true);
  }

  async goOnline(): Promise<void> {
    // Without a line for less than two seconds, as between two networks, nobody counts as offline.
    const unnoticed = this.offlineSince + 3000 - Date.now();
    if (unnoticed > 0) await new Promise((resolve) => setTimeout(resolve, unnoticed));
    this.isOffline = false;
    await this.context.setOffline(false);
  }

  /** Ends the app wherever it is. */
  async kill(): Promise<void> {
    if (this.page.isClosed()) return;
    // A page that closes has its connection back for a moment, and a last try to send would get through.
    if (this.isOffline) await this.page.goto('about:blank');
    await this.page.close();
  }

  /** Ends the app as a phone does behind the camera: it leaves the front, and some time later nothing in it runs. */
  async crashInBackground(): Promise<void> {
    await this.page.evaluate(() => {
      Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
      document.dispatchEvent(new Event('visibilitychange'));
    });
    await this.page.waitForTimeout(IN_BACKGROUND);
    const debuggingSession = await this.context.newCDPSession(this.page);
    const crashed = this.page.waitForEvent('crash');
    debuggingSession.send('Page.crash').catch(() => undefined);
    await crashed;
    await this.page.close();
  }

  /** Ends the app, and opens it again with all that it has stored. */
  async killAndReopen(): Promise<void> {
    await this.kill();
    this.page = await pageWithBars(this.context, this.errors);
    // A phone has the app on it; without a signal the browser gets it from the test. The app's question whether the
    // server can be reached goes to the same address, and stays without an answer.
    if (this.isOffline)
      await this.page.route(isOwnFile, (route) =>
        route.request().method() === 'GET'
          ? route.fulfill({ path: ownFile(new URL(route.request().url())) })
          : route.continue(),
      );
    await this.page.goto('/');
  }

  /** Lets the app notice what only a phone would: a push message, a link that opens it. */
  async feed<Kind extends keyof BrowserFeed>(kind: Kind, value: BrowserFeed[Kind]): Promise<void> {
    await this.page.evaluate((message) => new BroadcastChannel('korvane').postMessage(message), {
      kind,
      value,
    });
  }

  /** A picture of the screen in `dist/screenshots`. */
  async screenshot(name: string): Promise<void> {
    mkdirSync(SCREENSHOTS, { recursive: true });
    await this.page.screenshot({ path: join(SCREENSHOTS, `${name.replace(/[^\w-]+/g, '-')}.png`) });
  }

  async close(): Promise<void> {
    await this.context.close();
    rmSync(this.profile, { force: true, recursive: true });
    await this.server.close();
  }
}

const LISTS = 'Mobile/Data/';
const wantsUnknownList = ({ path }: { path: string }): boolean =>
  path.startsWith(LISTS) && !downloadableLists.some((list) => path === LISTS + list);

/**
 * A test with an app of its own. It fails, too, on an error that nobody caught, a stray text, a control under the bars of a
 * phone, or a list that the server doesn't have.
 */
export function appTest(
  name: string,
  body: (app: App) => Promise<void>,
  options: AppOptions = {},
  timeout?: number,
): void {
  test(
    name,
    async () => {
      const app = await App.open(options);
      try {
        await body(app);
        await expectFreeControls(app.page);
        if (!app.page.isClosed()) expect(await app.page.evaluate(strayTexts)).toEqual([]);
        if (app.errors.length > 0) throw app.errors[0];
        expect(app.server.requests.filter(wantsUnknownList)).toEqual([]);
      } catch (error) {
        await app.screenshot(`failed ${name}`);
        throw error;
      } finally {
        await app.close();
      }
    },
    timeout,
  );
}
