import { createHash } from 'node:crypto';

const DAY = 86_400_000;

/** What makes a sample company the same at each start: its identifiers, its dice, and dates that move with today. */
export class Seed {
  private state: number;
  private readonly today: number;

  constructor(readonly name: string) {
    this.state = createHash('md5').update(name).digest().readUInt32LE(0);
    this.today = new Date().setUTCHours(0, 0, 0, 0);
  }

  /** The identifier of a thing, from its kind and its name or number. */
  id = (kind: string, key: string | number): string => {
    const hex = createHash('md5').update(`${this.name}/${kind}/${key}`).digest('hex');
    return [
      hex.slice(0, 8),
      hex.slice(8, 12),
      `4${hex.slice(13, 16)}`,
      `a${hex.slice(17, 20)}`,
      hex.slice(20, 32),
    ].join('-');
  };

  /** From 0 up to, not including, 1. */
  random = (): number => {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let value = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value;
    return ((value ^ (value >>> 14)) >>> 0) / 4_294_967_296;
  };

  /** A whole number, both ends included. */
  between = (least: number, most: number): number => least + Math.floor(this.random() * (most - least + 1));

  chance = (share: number): boolean => this.random() < share;

  pick = <Item>(items: readonly Item[]): Item => items[this.between(0, items.length - 1)]!;

  /** A moment some days from today, at an hour of Greenwich. */
  at = (days: number, hour = 12, minute = 0): string =>
    new Date(this.today + days * DAY + hour * 3_600_000 + minute * 60_000)
      .toISOString()
      .replace('.000Z', '+00:00');

  /** A calendar day some days from today. */
  day = (days: number): string => new Date(this.today + days * DAY).toISOString().slice(0, 10);
}
