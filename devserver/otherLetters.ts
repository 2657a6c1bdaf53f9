import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { lists, type ListName } from './catalogue';
import type { Row, RowsByList } from './Company';
import { isRecord } from './http';

const ID = /[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}/gi;

/** Rows that every company has are known to the app by their ids, which are spelt alike everywhere. */
const constants = join(__dirname, '..', 'app', 'constants');
const fixed = new Set(
  readdirSync(constants)
    .filter((name) => name.endsWith('.ts'))
    .flatMap((name) => readFileSync(join(constants, name), 'utf8').match(ID) ?? [])
    .map((id) => id.toLowerCase()),
);

const spelt = (text: string, spell: (id: string) => string) =>
  text.replace(ID, (id) => (fixed.has(id.toLowerCase()) ? id : spell(id)));

const inCapitals = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(inCapitals);
  if (isRecord(value))
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, inCapitals(one)]));
  return typeof value === 'string' && value.length === 36 ? spelt(value, (id) => id.toUpperCase()) : value;
};

/** Rows as some servers, labels and devices write them: what they name is in other letters than their own ids. */
export const withOtherLetters = (rows: RowsByList): RowsByList =>
  Object.fromEntries(
    Object.entries(rows).map(([list, listRows]) => {
      const { key } = lists[list as ListName];
      return [list, listRows.map((row) => ({ ...(inCapitals(row) as Row), [key]: row[key] }))];
    }),
  );

/** What a device sends, in the company's own letters. */
export const withOwnLetters = <Value>(value: Value): Value =>
  JSON.parse(spelt(JSON.stringify(value ?? null), (id) => id.toLowerCase())) as Value;
