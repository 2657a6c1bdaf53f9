import crypto, { webcrypto } from 'node:crypto';

import type { Area } from './areas';
import { Clock } from './Clock';
import type { Deed, Hand } from './deeds/Deed';
import { Dice } from './Dice';
import { connectLines, FILES, Line } from './Line';
import { Office } from './office/Office';
import { officeDeeds } from './office';
import { people } from './people';
import { Phone } from './Phone';
import { rulesOfDay, rulesOfMoment, rulesOfWeek, type Rules } from './rules';
import { troubles } from './troubles';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

/** A Monday, six in the morning where the tests live. */
const BEGINNING = Date.UTC(2026, 2, 2, 5);
export const OFFICE = 'The office';

const DAYS = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'];

/**
 * One thing that somebody does. What exactly follows from its own seed and from what is there, so a step stays itself
 * when others are left out of the course.
 */
export interface Step {
  day: number;
  who: string;
  area: Area | 'troubles';
  seed: number;
  /** How many other steps come between opening and saving. */
  lasts: number;
}

/** Something that was entered, as the evening looks for it. */
export interface Entry {
  who: string;
  tableName: string;
  id: string;
  values: Record<string, unknown>;
  /** Not when the app ended on the way, or the office has refused it: then it may be there or not. */
  isStored: boolean;
  /** It outlives the app, and is stored as soon as the person finds its screen open again. */
  isKept?: boolean;
  /** Who was signed in when it was stored on a phone, and when that was. */
  person?: string;
  storedAt?: number;
  /** The row is made with it. */
  isNew?: boolean;
  /** The values were added to those that were there. */
  isAdded?: boolean;
}

/** Why a week has failed, with all that had happened until then. */
export class BrokenRule extends Error {
  constructor(
    readonly rule: string,
    readonly findings: readonly string[],
    readonly story: readonly string[],
  ) {
    super(
      [rule, ...findings.slice(0, 12).map((finding) => `  ${finding}`), '', ...story.filter(Boolean)].join(
        '\n',
      ),
    );
    // Where in the play it was noticed tells nobody anything.
    this.stack = this.message;
  }
}

interface OpenScreen {
  lasts: number;
  save: () => void;
}

/** A company's working week: two phones, an office, and all that comes between them. */
export class Week {
  // First of all: the office's data are of this week, too.
  readonly clock = new Clock(BEGINNING);
  readonly office = new Office();
  phones: Phone[] = [];
  /** What was entered today, the latest last; what was added to quantities, all week. */
  entries: Entry[] = [];
  private readonly story: string[] = [];
  private screens: OpenScreen[] = [];
  private readonly dice: Dice;
  private failure: unknown = null;

  constructor(seed: number) {
    this.dice = new Dice(seed);
    this.drawIDs(new Dice(seed));
    connectLines();
    new Line(this.office, this.clock, this.dice, FILES);
  }

  private makePhone(owner: string): Phone {
    return new Phone(owner, people[owner]!, this.office, this.clock, this.dice, (phone, text, refused) => {
      this.tell(owner, text);
      this.drop(
        ({ who, id }) => who === owner && refused.some((one) => one.toLowerCase() === id.toLowerCase()),
      );
    });
  }

  /** Somebody's new phone: signed in, and with all data. */
  async newPhone(owner: string): Promise<Phone> {
    const phone = this.makePhone(owner);
    await phone.start();
    await phone.signIn();
    await phone.app.download(false);
    await phone.app.downloadChartData();
    return phone;
  }

  /** They too come out alike each time. */
  private drawIDs(dice: Dice): void {
    jest
      .spyOn(webcrypto, 'getRandomValues')
      .mockImplementation((bytes) => dice.fill(bytes as never) as never);
    jest.spyOn(crypto, 'randomUUID').mockImplementation(() => {
      const digits = Buffer.from(dice.fill(new Uint8Array(16))).toString('hex');
      return digits.replace(/(.{8})(.{4})(.{4})(.{4})(.{12})/, '$1-$2-$3-$4-$5') as never;
    });
  }

  /** Plays a course; fails with a `BrokenRule`. */
  async play(course: readonly Step[]): Promise<void> {
    for (const owner of Object.keys(people)) this.phones.push(await this.finish(this.newPhone(owner)));
    for (const day of new Set(course.map((step) => step.day))) {
      await this.clock.pass(BEGINNING + day * 24 * HOUR - this.clock.now);
      for (const step of course) if (step.day === day) await this.take(step);
      await this.endDay();
      await this.keep(rulesOfDay);
      this.entries = this.entries.filter(({ isAdded }) => isAdded);
    }
    await this.keep(rulesOfWeek);
  }

  private async keep(rules: Rules): Promise<void> {
    for (const [rule, findBreaches] of Object.entries(rules)) {
      const findings = await this.finish(findBreaches(this));
      if (findings.length > 0) throw new BrokenRule(rule, findings, this.story);
    }
  }

  async close(): Promise<void> {
    for (const phone of this.phones) await phone.remove();
    this.clock.stop();
    jest.restoreAllMocks();
  }

  tell(who: string, what: string): void {
    const day = DAYS[Math.floor((this.clock.now - BEGINNING) / (24 * HOUR))];
    this.story.push(`${day} ${new Date(this.clock.now).toTimeString().slice(0, 5)}  ${who} ${what}`);
  }

  /** Lets time pass until the work is done. */
  async finish<Result>(work: Promise<Result>): Promise<Result> {
    const results: Result[] = [];
    work.then(
      (result) => results.push(result),
      (failure: unknown) => (this.failure ??= failure),
    );
    if (!(await this.clock.until(() => results.length > 0 || this.failure, HOUR))) {
      throw new BrokenRule('Nothing hangs', ['for an hour'], this.story);
    }
    this.throwFailure();
    return results[0]!;
  }

  private throwFailure(): void {
    if (!this.failure) return;
    const { stack, message } = this.failure as Error;
    throw new BrokenRule('Nothing fails unforeseen', [stack ?? message], this.story);
  }

  private async take({ who, area, seed, lasts }: Step): Promise<void> {
    const dice = new Dice(seed);
    const phone = this.phones.find(({ owner }) => owner === who);
    if (phone && !phone.isRunning) await this.finish(phone.start());
    phone?.unlock();
    if (area === 'troubles') {
      await dice.pick(troubles)!(phone!, dice, (detail) => this.tell(who, detail));
    } else if (phone && !phone.app.isInUse()) {
      // Between two people, or without a signal after one of them has left.
    } else if (phone) {
      const [name, deed] = dice.pick(Object.entries(phone.app.deeds[area]))!;
      this.openScreen(phone, name, deed, dice, lasts);
    } else {
      const [name, deed] = dice.pick(Object.entries(officeDeeds[area] ?? {})) ?? [];
      if (name) deed?.(this.handOf(who, name, dice), this.office.company);
    }
    // Now and then two things happen at once, more often one after the other.
    await this.clock.pass([200, 3 * SECOND, MINUTE, 20 * MINUTE][dice.below(4)]!);
    this.saveScreens((screen) => (screen.lasts -= 1) < 0);
    await this.clock.pass([200, 3 * SECOND, MINUTE][dice.below(3)]!);
    this.throwFailure();
    await this.keep(rulesOfMoment);
  }

  private saveScreens(isDue: (screen: OpenScreen) => boolean): void {
    const due = this.screens.filter(isDue);
    this.screens = this.screens.filter((screen) => !due.includes(screen));
    for (const { save } of due) save();
  }

  /** The person was told that it isn't stored. Whoever tries again may still get it there. */
  private drop(isRefused: (entry: Entry) => boolean): void {
    for (const entry of this.entries)
      if (isRefused(entry)) Object.assign(entry, { isStored: false, isKept: false });
  }

  private handOf(who: string, deed: string, dice: Dice): Hand & { entries: Entry[]; forget: () => void } {
    const at = this.story.length;
    this.tell(who, deed);
    const entries: Entry[] = [];
    const note = (entry: Omit<Entry, 'who' | 'isStored'>) => {
      const noted = { ...entry, who, isStored: who === OFFICE };
      entries.push(noted);
      this.entries.push(noted);
    };
    return {
      dice,
      ownDice: new Dice(dice.below(1e9) + Object.keys(people).indexOf(who)),
      entries,
      enter: (tableName, id, values) => note({ tableName, id, values }),
      make: (tableName, id, values) => note({ tableName, id, values, isNew: true }),
      add: (tableName, id, values) => note({ tableName, id, values, isAdded: true }),
      keep: (tableName, id, values) => note({ tableName, id, values, isKept: true }),
      say: (detail) => (this.story[at] += `: ${detail}`),
      forget: () => (this.story[at] = ''),
    };
  }

  private openScreen(phone: Phone, name: string, deed: Deed, dice: Dice, lasts: number): void {
    const { app } = phone;
    const person = app.whoIsIn();
    // With the app, or with who was signed in, go the screens.
    const isGone = () => phone.app !== app || !phone.isRunning || app.whoIsIn() !== person;
    const hasNews = dice.oneIn(2) && lasts > 0;
    const hand = this.handOf(phone.owner, name, dice);
    const fail = (failure: unknown) => {
      if (isGone()) return;
      if (!app.isRefusal(failure)) this.failure ??= failure;
      else {
        this.tell(phone.owner, `reads, after "${name}": ${(failure as Error).message}`);
        this.drop((entry) => hand.entries.includes(entry));
      }
    };
    const opened = deed(hand);
    opened.catch(fail);
    const save = async () => {
      const store = await opened;
      if (!store) return hand.entries.length > 0 ? undefined : hand.forget();
      // What matters most is what comes between opening and saving.
      if (hasNews) await app.download(true);
      if (isGone()) return;
      phone.unlock();
      this.tell(phone.owner, `saves, after ${hasNews ? 'news and ' : ''}"${name}"`);
      await store();
      for (const entry of hand.entries)
        Object.assign(entry, { isStored: true, person, storedAt: this.clock.now });
    };
    this.screens.push({ lasts, save: () => void save().catch(fail) });
  }

  /** All is sent and fetched. */
  private async endDay(): Promise<void> {
    this.saveScreens(() => true);
    await this.clock.pass(MINUTE);
    this.throwFailure();
    this.office.faults.clear();
    for (const phone of this.phones) {
      if (!phone.isRunning) await this.finish(phone.start());
      phone.hasSignal(true);
      phone.line.troubles = [];
      phone.line.isTaking = true;
      phone.statementsLeft = Infinity;
    }
    for (const phone of this.phones) {
      // As the next morning: what was open then is found again.
      await phone.end();
      await this.finish(phone.start());
      phone.hasSignal(true);
      await this.finish(phone.saveLostPunches());
      if (phone.guests.size > 0) await this.finish(phone.returnToOwner());
    }
    // Twice: what the second one sends, the first one fetches then.
    for (const phone of [...this.phones, ...this.phones]) await this.finish(phone.app.exchange());
    await this.clock.pass(MINUTE);
  }
}
