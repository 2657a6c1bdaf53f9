import { appendFileSync, mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';

import { watchModules } from '@/bench/insideApp';
import type { App } from '@/e2e/appTest';
import { flawsOf } from '@/e2e/flaws';
import { holdAt } from '@/e2e/steps/gestures';
import { strayTexts } from '@/e2e/strayTexts';
import { type Control, type Eyes, openEyes, type View } from './eyes';
import { type Hands, Questions } from './questions';
import { components, inAllLanguages, ownWords, places } from './source';

declare const eyes: Eyes;

export const RESULTS = join(__dirname, '..', '..', 'dist', 'walk');

/** They would end the walk, hold it up for minutes, or take its tabs away. */
const NEVER = /^(Logout|Full Sync|Switch Account|Reset Data|Stop Impersonating|Tab Count|Restart) </i;
/** They leave the screen or take from it what is still to be pressed, so they wait for the others. */
const LATE = /^(Save|Submit|Done|Apply|Complete|Create|Next|searchbar)\b/i;
const LAST = /^(Cancel|Back|Close|Delete|Remove|Discard|header-back)\b/i;
/** Milliseconds. */
const LONGEST_SPIN = 12_000;

interface Kind {
  /** What was pressed when it first showed. */
  opener: string | undefined;
  /** The highest is pressed first. */
  turn: number;
  /** Steps taken towards it. */
  steps: number;
  /** How often its opener has failed to show it. */
  misses: number;
  /** Lost: the way to it led elsewhere. It is open again when it is met. Passed: it lies beside a path. */
  state: 'open' | 'lost' | 'passed' | 'done';
}

/** Presses every kind of control once, depth first, and writes down what it sees in a folder of `dist/walk`. */
export class Walker {
  private readonly kinds = new Map<string, Kind>();
  private readonly written = new Set<string>();
  private readonly folder: string;
  private view!: View;
  private pictures = 0;
  private last = '';
  private answered = 0;
  private turns = 0;
  private path: string[] = [];
  /** The views that the back key has left since the last press. */
  private left: string[] = [];
  private isAsking = false;

  constructor(
    private readonly app: App,
    name: string,
  ) {
    this.folder = join(RESULTS, name);
    rmSync(this.folder, { recursive: true, force: true });
    mkdirSync(this.folder, { recursive: true });
  }

  async begin(): Promise<void> {
    const { page } = this.app;
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.addInitScript(watchModules);
    await page.addInitScript(openEyes, { components, places, words: [...ownWords] });
    await page.reload();
    page.on('popup', (popup) => void popup.close().catch(() => {}));
    page.on(
      'filechooser',
      (chooser) => void chooser.setFiles(join(this.folder, '..', 'photo.png')).catch(() => {}),
    );
    await page.screenshot({ path: join(RESULTS, 'photo.png') });
  }

  /** Checks a screen whose controls are left alone. */
  async glance(): Promise<void> {
    await this.look();
    this.kinds.clear();
  }

  /** From a tab, until nothing is left or the time is up. */
  async walk(firstTab: string, end: number): Promise<void> {
    await this.app.byID(firstTab).click();
    await this.look(`tab ${firstTab}`);
    await this.pressAll(end);
    for (const kind of this.kinds.values())
      if (kind.state === 'lost') Object.assign(kind, { state: 'open', steps: 0, misses: 1 });
    await this.pressAll(end);
    for (const [name, { state }] of this.kinds)
      if (state !== 'done') this.write('unpressed', `${state}: ${name}`);
  }

  /** From a fresh start along these steps, and on through what the last one shows. */
  async follow(path: string[], time: number): Promise<void> {
    this.path = path;
    await this.app.page.reload();
    await this.app.byID('toolstab').waitFor();
    await this.look(undefined, 1000);
    for (const step of path) {
      const find = () =>
        this.view.controls.find(({ kind }) => kind.toLowerCase().startsWith(`${step.toLowerCase()} <`)) ??
        this.view.controls.find(({ words }) => words.includes(step)) ??
        this.view.controls.find(({ words }) => inAllLanguages(step).some((text) => words.includes(text)));
      if (!find()) await this.look(undefined, 2000);
      const control = find();
      if (!control) return void this.write('findings', `no "${step}" on the path ${path.join(' > ')}`);
      for (const kind of this.kinds.values()) if (kind.state === 'open') kind.state = 'passed';
      // The next control may lie where the last one did, and such a tap counts as the second of a double one.
      await this.app.page.waitForTimeout(500);
      await this.use(control);
    }
    await this.pressAll(Date.now() + time);
  }

  private async pressAll(end: number): Promise<void> {
    for (let goal; (goal = this.open().pop()) && Date.now() < end;) {
      const kind = this.kinds.get(goal)!;
      const way = this.wayTo(goal);
      const step = way.map((name) => this.shown(name)).find(Boolean);
      if (++kind.steps > way.length + 6) this.lose(kind.opener);
      else if (!step || (step.kind.startsWith('tab ') && this.view.hasWayBack)) {
        if (!(await this.goBack())) this.lose(kind.opener);
      } else {
        await this.use(step);
        if (step.kind === kind.opener && !this.shown(goal) && ++kind.misses > 1) this.lose(kind.opener);
      }
    }
  }

  /** The control, the one that has shown it, and so on. */
  private wayTo(goal: string): string[] {
    const way = [goal];
    for (
      let { opener } = this.kinds.get(goal)!;
      opener && !way.includes(opener);
      { opener } = this.kinds.get(opener)!
    )
      way.push(opener);
    return way;
  }

  /** Presses a control again, where need be through the menu that shows it. */
  private async repeat(kind: string): Promise<void> {
    const way = this.wayTo(kind);
    for (let steps = 0; steps < way.length; steps++) {
      const step = way.map((name) => this.shown(name)).find(Boolean);
      if (!step) return;
      await this.use(step);
      if (step.kind === kind) return;
    }
  }

  private open = () =>
    [...this.kinds]
      .filter(([, { state }]) => state === 'open')
      .sort(([, one], [, other]) => one.turn - other.turn)
      .map(([name]) => name);

  private shown(name: string): Control | undefined {
    const alike = this.view.controls.filter(({ kind }) => kind === name);
    return alike.find(({ words }) => this.path.some((step) => words.includes(step))) ?? alike[0];
  }

  /** Gives up the goal, and what showed with it. */
  private lose(opener: string | undefined): void {
    const [goal, ...others] = this.open().reverse();
    const siblings = others.filter(
      (name) => opener && this.kinds.get(name)!.opener === opener && !this.shown(name),
    );
    for (const name of [goal!, ...siblings]) this.kinds.get(name)!.state = 'lost';
  }

  private async use({ kind, index, how }: Control): Promise<void> {
    const { page } = this.app;
    this.kinds.get(kind)!.state = 'done';
    // Or it would count as a double tap.
    if (kind === this.last) await page.waitForTimeout(500);
    this.last = kind;
    this.left = [];
    this.write('log', `${new Date().toISOString().slice(11, 22)} ${kind}`);
    const point = await page.evaluate((at) => eyes.aim(at), index);
    if (!point) {
      this.write('unpressed', `covered: ${kind}`);
      return this.look();
    }
    if (!point.isMiddle) this.write('findings', `its middle is covered: ${kind}`);
    const before = this.view;
    if (how === 'hold') await holdAt(page, point);
    else await page.touchscreen.tap(point.x, point.y);
    if (how === 'type') await page.keyboard.type('12');
    await this.look(kind, kind.startsWith('searchbar') ? 600 : 0);
    if (how === 'type' || this.view.print !== before.print) return this.question(kind, before);
    await this.look(kind, 700);
  }

  /** Each view once, when it opens over another. */
  private async question(opener: string, before: View): Promise<void> {
    const { name, hasWayBack } = this.view;
    // What a save or a way out has led back to may hold what was typed before.
    const isReturn = /^(tab|Save|Done|OK) /i.test(opener) || LAST.test(opener);
    if (this.isAsking || isReturn || !hasWayBack || name === before.name || !this.write('questioned', name))
      return;
    const look = () => this.view;
    const hands: Hands = {
      app: this.app,
      get view() {
        return look();
      },
      touch: (control) => this.use(control),
      back: () => this.pressBack(),
      find: (kind) => this.shown(kind),
      repeat: (kind) => this.repeat(kind),
      report: (finding) => this.write('findings', finding),
      giveUp: (question) => this.write('questioned', `${name}: could not find out ${question}`),
    };
    this.isAsking = true;
    await new Questions(hands, opener).ask();
    // Or the next press would count as the second of a double one.
    await this.app.page.waitForTimeout(500);
    this.isAsking = false;
  }

  private async pressBack(): Promise<void> {
    this.last = 'back';
    this.write('log', `${new Date().toISOString().slice(11, 22)} back from ${this.view.name}`);
    await this.app.page.keyboard.press('Escape');
    await this.look();
  }

  /** By the back key. Where that goes in a circle, as with a question before leaving, by each control in turn. */
  private async goBack(): Promise<boolean> {
    const answers = this.view.controls.filter(({ kind }) => !NEVER.test(kind));
    const before = this.view;
    const isAlert = before.name.startsWith('AlertHost');
    const rounds = this.left.filter((name) => name === before.name).length;
    if (rounds > (isAlert ? 0 : 1) && answers.length > 0 && answers.length < 6) {
      await this.use(answers[this.answered++ % answers.length]!);
      return true;
    }
    this.left.push(before.name);
    await this.pressBack();
    if (this.view.print === before.print) await this.look(undefined, 700);
    // An alert may insist on an answer.
    const hasMoved = this.view.print !== before.print || isAlert;
    if (!hasMoved) this.write('findings', `deaf to the back key: ${before.name}`);
    return hasMoved;
  }

  private async look(opener?: string, pause = 0): Promise<void> {
    const { page, errors } = this.app;
    await page.waitForTimeout(pause);
    const end = Date.now() + LONGEST_SPIN;
    const spins = () => `spins without end: ${this.view.name}`;
    do this.view = await page.evaluate(() => eyes.look());
    while (this.view.isBusy && Date.now() < end && !this.written.has(spins()));
    const { name, controls, isBusy, hasFailed } = this.view;

    const rank = ({ kind, how }: Control) =>
      kind.startsWith('tab ') ? -1 : LAST.test(kind) ? 0 : LATE.test(kind) ? 1 : how === 'type' ? 3 : 2;
    const fresh = controls.filter(({ kind }) => !this.kinds.has(kind));
    const found = controls.filter(({ kind }) => opener && this.kinds.get(kind)?.state === 'lost');
    // The last one in is the first to be pressed.
    for (const { kind } of [...fresh, ...found].reverse().sort((one, other) => rank(one) - rank(other))) {
      const isTab = kind.startsWith('tab ');
      // What the back key has led to waits until all else is done.
      const turn = ++this.turns * (opener ? 1 : -1);
      const state = NEVER.test(kind) ? 'done' : 'open';
      this.kinds.set(kind, {
        opener: isTab ? undefined : (opener ?? this.view.tab),
        turn,
        steps: 0,
        misses: 0,
        state,
      });
    }
    for (const place of this.view.places) this.write('reached', place);

    const findings = errors
      .splice(0)
      .map(
        ({ stack, message }) =>
          `error after ${this.last}: ${(stack ?? message).split('\n').slice(0, 4).join(' ')}`,
      );
    if (isBusy) findings.push(spins());
    if (this.view.hasHeader && !this.view.hasWayBack) findings.push(`no way back in the header: ${name}`);
    if (hasFailed) findings.push(`could not read: ${name}`);
    findings.push(...(await page.evaluate(strayTexts)).map((text) => `stray text: "${text}"`));
    const isNew = this.write('views', name) || fresh.length > 2;
    const flaws = () => [...eyes.cutTexts(), ...eyes.lowScrollers()];
    if (isNew) findings.push(...(await page.evaluate(flaws)), ...(await flawsOf(this.app)));
    const picture = String(this.pictures).padStart(3, '0');
    const news = findings.filter((finding) => this.write('findings', finding, ` [${picture}]`));
    if (!isNew && news.length === 0) return;
    this.pictures += 1;
    await page.screenshot({
      path: join(this.folder, `${picture}-${name.replace(/\W+/g, '-').slice(0, 60)}.png`),
    });
  }

  /** Each line once; gives whether it was new. */
  private write(file: string, line: string, remark = ''): boolean {
    const key = file === 'findings' ? line : `${file} ${line}`;
    if (this.written.has(key)) return false;
    this.written.add(key);
    appendFileSync(join(this.folder, `${file}.txt`), `${line}${remark}\n`);
    return true;
  }
}
