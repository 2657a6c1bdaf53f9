import { createHash, hash } from 'node:crypto';
import dayjs from 'dayjs';

import { DATE_FORMAT, SERVER_TIME_FORMAT } from '@/app/constants/formats';

/** The same text always gives the same GUID. */
export function identifierOf(text: string): string {
  const hex = hash('md5', text);
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `4${hex.slice(13, 16)}`,
    `a${hex.slice(17, 20)}`,
    hex.slice(20, 32),
  ].join('-');
}

/** What makes a sample company the same at each start: its identifiers, its dice, and dates that move with today. */
export class Seed {
  private state: number;
  /** Where this machine stands; the sample's working hours are its own. */
  readonly zone = Intl.DateTimeFormat().resolvedOptions().timeZone;
  private readonly today = dayjs().startOf('day');
  private readonly moments = new Map<string, string>();

  constructor(readonly name: string) {
    this.state = createHash('md5').update(name).digest().readUInt32LE(0);
  }

  /** The identifier of a thing, from its kind and its name or number. */
  id = (kind: string, key: string | number): string => identifierOf(`${this.name}/${kind}/${key}`);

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

  /** A moment some days from today, by this machine's clock. */
  at = (days: number, hour = 12, minute = 0): string => {
    const key = `${days} ${hour} ${minute}`;
    let moment = this.moments.get(key);
    if (!moment) {
      moment = this.today.add(days, 'day').hour(hour).minute(minute).format(SERVER_TIME_FORMAT);
      this.moments.set(key, moment);
    }
    return moment;
  };

  /** A calendar day some days from today. */
  day = (days: number): string => this.today.add(days, 'day').format(DATE_FORMAT);
}
