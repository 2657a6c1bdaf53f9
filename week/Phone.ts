import { rmSync } from 'node:fs';
import { AppState, type AppStateStatus } from 'react-native';

import { tenants } from '@/devserver/people';
import type { Connection, Driver } from '@/platform/database/Connection';
import type * as App from './app';
import type { Clock } from './Clock';
import type { Dice } from './Dice';
import { Line } from './Line';
import type { Office } from './office/Office';

/** What outlives the app on a phone. */
interface Storage {
  folder?: string;
  values: Record<string, string>;
  files: ReadonlyMap<string, unknown>;
}

/** Hears what the person reads in an alert, and which rows' changes the server has refused by then. */
export type OnAlert = (phone: Phone, text: string, refused: readonly string[]) => void;

const forEver = new Promise<never>(() => undefined);

/** A phone and the app on it, whose modules are its own. The app may end at any moment and be started again. */
export class Phone {
  app!: typeof App;
  line!: Line;
  isRunning = false;
  /** The app ends after as many more statements of its databases. */
  statementsLeft = Infinity;
  isLocked = false;
  /** Tells the app whether it is in front. */
  private tellState: (state: AppStateStatus) => void = () => undefined;
  private isInReach = true;
  private storage: Storage = { values: {}, files: new Map() };
  private takeStorage: () => Promise<void> = async () => undefined;
  private ended: Promise<void> = Promise.resolve();

  constructor(
    readonly owner: string,
    private readonly userName: string,
    private readonly office: Office,
    private readonly clock: Clock,
    private readonly dice: Dice,
    private readonly onAlert: OnAlert,
  ) {}

  async start(): Promise<void> {
    await this.ended;
    this.line = new Line(this.office, this.clock, this.dice);
    this.statementsLeft = Infinity;
    this.isRunning = true;
    this.isLocked = false;
    const { calls } = jest.mocked(AppState.addEventListener).mock;
    const others = calls.length;
    jest.isolateModules(() => this.load());
    const listeners = calls.slice(others).map(([, listener]) => listener);
    this.tellState = (state) => listeners.forEach((listen) => listen(state));
    await this.app.opened();
    this.hasSignal(this.isInReach);
    this.app.followAlerts(this.dice, (text, refused) => this.onAlert(this, text, refused));
  }

  private load(): void {
    const { storage } = this;
    const timer = this.clock.timerOf(() => this.isLocked);
    (require as unknown as { setTimers: (own: typeof timer) => void }).setTimers(timer);
    require('@/platform/settings').settings.BASE_API = `http://${this.line.host}/`;
    require('@react-native-async-storage/async-storage').__INTERNAL_MOCK_STORAGE__ = storage.values;
    const { contents } = require('@/platform/files/appFolder');
    for (const [name, content] of storage.files) contents.set(name, content);
    const { driver, place } = require('@/platform/database/databaseDriver');
    place.folder = storage.folder;
    const closeFiles = this.guard(driver);
    this.takeStorage = async () => {
      // Whatever the old app still does, it does to what nobody reads any more.
      this.storage = { folder: place.folder, values: { ...storage.values }, files: new Map(contents) };
      await closeFiles();
    };
    this.app = require('./app');
  }

  /** As Android does it: without a word. */
  end(): Promise<void> {
    this.isRunning = false;
    this.line.cut();
    this.ended = this.takeStorage();
    return this.ended;
  }

  async remove(): Promise<void> {
    if (this.isRunning) await this.end();
    if (this.storage.folder) rmSync(this.storage.folder, { force: true, recursive: true });
  }

  signIn(): Promise<void> {
    return this.app.signIn(this.userName, tenants.main);
  }

  async saveLostPunches(): Promise<void> {
    for (const { id, reason } of await this.app.saveLostPunches())
      this.onAlert(this, `reads, of a punch that was still open: ${reason}`, [id]);
  }

  /** Those who have taken the phone since the morning. */
  readonly guests = new Set<string>();

  /** Without a signal nobody gets in. */
  async changeHands(userName: string): Promise<void> {
    this.guests.add(userName);
    await this.app.changeHands(userName, tenants.main).catch(() => undefined);
  }

  /** What anybody has left here is sent, and the owner has the phone again. */
  async returnToOwner(): Promise<void> {
    this.guests.delete(this.userName);
    for (const userName of [...this.guests, this.userName]) {
      await this.app.changeHands(userName, tenants.main);
      await this.saveLostPunches();
      await this.app.exchange();
    }
    this.guests.clear();
  }

  /** Its timers stand still until somebody has it in his hand again. */
  lock(): void {
    this.isLocked = true;
    this.line.failures = 0;
    this.tellState('background');
  }

  unlock(): void {
    if (!this.isLocked) return;
    this.isLocked = false;
    // What stood still goes on from here.
    this.line.soundSince = this.clock.now;
    this.tellState('active');
  }

  hasSignal(isInReach: boolean): void {
    this.isInReach = isInReach;
    if (this.line.isUp !== isInReach) this.line.soundSince = this.clock.now;
    this.line.isUp = isInReach;
    this.app.forceReachable(isInReach);
  }

  /** Counts what goes to the databases. Gives the function that takes them away from the app. */
  private guard(driver: Driver): () => Promise<void> {
    const open = new Set<Connection>();
    let isOver = false;
    const unlessOver =
      <Args extends unknown[], Result>(work: (...args: Args) => Promise<Result>) =>
      async (...args: Args): Promise<Result> => {
        if (!isOver && (this.statementsLeft -= 1) < 0) await this.end();
        return isOver ? forEver : work(...args);
      };
    const openFile = driver.open;
    driver.open = unlessOver(async (fileName) => {
      const connection = await openFile(fileName);
      open.add(connection);
      return {
        all: unlessOver(connection.all),
        first: unlessOver(connection.first),
        run: unlessOver(connection.run),
        script: unlessOver(connection.script),
        close: unlessOver(async () => {
          open.delete(connection);
          await connection.close();
        }),
      };
    });
    driver.remove = unlessOver(driver.remove);
    return async () => {
      isOver = true;
      for (const connection of open) await connection.close();
    };
  }
}
