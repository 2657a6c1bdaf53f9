import { listByTable } from '@/devserver/catalogue';
import { listOfBodyKey, type Row } from '@/devserver/Company';
import { changeAll } from '@/devserver/officeChanges';
import type { App } from '@/e2e/appTest';
import type { Control, Eyes, View } from './eyes';

declare const eyes: Eyes;

/** What the walker lends to whoever asks. */
export interface Hands {
  readonly app: App;
  readonly view: View;
  /** Taps, types if it is a field, and looks. */
  touch(control: Control): Promise<void>;
  back(): Promise<void>;
  find(kind: string): Control | undefined;
  /** Presses a control again, where need be through the menu that shows it. */
  repeat(kind: string): Promise<void>;
  report(finding: string): void;
  /** Tells what the view hasn't answered. */
  giveUp(question: string): void;
}

/** Fields that are no input to store. */
const SEARCHES = /^(searchbar|Type the code instead)\b/;
const SAVES = /^(Save|Next|Submit|Done|Add|Update)\b/i;
/** In an alert or a sheet that asks. */
const DISCARDS = /^Discard\b.*(in alert|ActionSheet)/i;
/** Milliseconds within which a tap counts as the second of a double one, also after typing. */
const DOUBLE_TAP = 500;
/** Milliseconds until what was saved is queued. */
const SAVING = 600;
const SENDING = 5000;

/**
 * Asks three things of a view that has just opened. Whoever opens it and touches nothing is asked for nothing when he
 * leaves, and stores nothing. What was typed is asked about, or stored, or there on return. And a save sets nothing back
 * that the office has changed meanwhile. May end on another view than it began.
 */
export class Questions {
  private readonly name: string;

  constructor(
    private readonly hands: Hands,
    /** Opens the view. */
    private readonly opener: string,
  ) {
    this.name = hands.view.name;
  }

  async ask(): Promise<void> {
    const { controls } = this.hands.view;
    const wayOut = controls.find(({ isWayOut }) => isWayOut)?.kind;
    const ways = wayOut ? [null, wayOut] : [null];
    const fields = controls.filter(({ how, kind }) => how === 'type' && !SEARCHES.test(kind));
    const { giveUp } = this.hands;
    for (const way of ways)
      if (!(await this.isLeftAlone(way))) return giveUp('whether it is left as it was found');
    for (const { kind } of fields.slice(0, 3))
      for (const way of ways.filter((one) => !one?.startsWith('Cancel')))
        if (!(await this.isTextSafe(kind, way))) return giveUp(`whether it keeps what is typed in ${kind}`);
    if (!fields[0] || !(await this.hands.app.page.evaluate(() => navigator.onLine))) return;
    if (!(await this.isOfficeHeard(fields[0].kind))) giveUp('whether its save undoes what the office did');
  }

  private async press(control: Control): Promise<void> {
    await this.hands.app.page.waitForTimeout(DOUBLE_TAP);
    await this.hands.touch(control);
  }

  /** Without a control, the back key. Gives whether a question came up. */
  private async leave(way: string | null): Promise<boolean> {
    const control = way ? this.hands.find(way) : null;
    if (control) await this.press(control);
    else await this.hands.back();
    const discard = this.hands.view.controls.find(({ kind }) => DISCARDS.test(kind));
    if (discard) await this.press(discard);
    return Boolean(discard);
  }

  private async open(): Promise<boolean> {
    await this.hands.app.page.waitForTimeout(DOUBLE_TAP);
    await this.hands.repeat(this.opener);
    return this.hands.view.name === this.name;
  }

  private pending(): Promise<number> {
    return this.hands.app.page.evaluate(() =>
      window.benchExport<{ countPending(): Promise<number> }>('Database').countPending(),
    );
  }

  /** How many records this device has saved so far. */
  private async saved(): Promise<number> {
    const { page, server } = this.hands.app;
    await page.waitForTimeout(SAVING);
    return (await this.pending()) + server.received.length;
  }

  private tell(what: string, way: string | null): void {
    this.hands.report(`${what}: ${this.name}, left by ${way ? 'its header' : 'the back key'}`);
  }

  private async isLeftAlone(way: string | null): Promise<boolean> {
    const before = await this.saved();
    if (await this.leave(way)) this.tell('asks though nothing was entered', way);
    if ((await this.saved()) > before) this.tell('stores though nothing was entered', way);
    return this.open();
  }

  private async isTextSafe(field: string, way: string | null): Promise<boolean> {
    const valueOf = async () => {
      const shown = this.hands.find(field);
      return shown && this.hands.app.page.evaluate((index) => eyes.valueOf(index), shown.index);
    };
    const before = await this.saved();
    const [control, untouched] = [this.hands.find(field), await valueOf()];
    if (!control) return false;
    await this.hands.touch(control);
    const typed = await valueOf();
    if (typed === untouched) return true;
    const isAsked = await this.leave(way);
    const isStored = (await this.saved()) > before;
    const isBack = await this.open();
    if (isBack && !isAsked && !isStored && (await valueOf()) !== typed)
      this.tell(`drops what was typed in ${field}`, way);
    return isBack;
  }

  /** Types and saves; gives the row that was changed. */
  private async save(field: string) {
    const { app } = this.hands;
    const [received, before] = [app.server.received.length, await this.saved()];
    const control = this.hands.find(field);
    if (control) await this.hands.touch(control);
    for (let steps = 0; steps < 3 && (await this.saved()) === before; steps++) {
      const button = this.hands.view.controls.find(({ kind }) => SAVES.test(kind));
      if (button) await this.press(button);
    }
    const end = Date.now() + SENDING;
    while (Date.now() < end && (await this.pending()) > 0) await app.page.waitForTimeout(100);
    const message = app.server.received.slice(received).find(({ kind }) => kind === 'change');
    const { patchEntityKey } = (message?.body ?? {}) as { patchEntityKey?: string };
    const list = message && (listOfBodyKey(String(patchEntityKey)) ?? listByTable(message.entityType));
    return list && { list, id: message.entityID, company: app.server.company(message.shardID) };
  }

  /** Gives whether the view has saved a change of a stored row, and could be opened again. */
  private async isOfficeHeard(field: string): Promise<boolean> {
    const { app } = this.hands;
    const edited = await this.save(field);
    if (!edited || !(await this.open())) return false;
    const { company, list, id } = edited;
    const before: Row = { ...company.find(list, id) };
    const theirs = changeAll(company, list, id);
    await app.page.evaluate(() =>
      window.benchExport<(isQuiet: boolean) => Promise<void>>('refreshData')(true),
    );
    await this.save(field);
    const after = company.find(list, id);
    const undone = Object.keys(theirs).filter((column) => after?.[column] === before[column]);
    if (undone.length > 0)
      this.hands.report(`undoes what the office did to ${undone.join(', ')}: ${this.name}`);
    return true;
  }
}
