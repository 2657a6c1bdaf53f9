import type { ColumnDefinition, IDList } from './columns';

export type AnyRow = Record<string, unknown>;

/** A flag may come from the database (0, 1), from a screen or from a text field. */
export function isTrue(value: unknown): boolean {
  return value === 1 || value === true || value === '1' || value === 'true';
}

/** Values of view rows arrive as text: "0", 0, null and "" are false. */
export function isSet(value: unknown): boolean {
  return Boolean(value) && value !== '0' && value !== 'false';
}

/** The number in a view value ("3.0" is 3), or null. */
export function toNumber(value: unknown): number | null {
  if (value === null || value === undefined || (typeof value === 'string' && !value.trim())) return null;
  const number = Number(value);
  return Number.isFinite(number) ? number : null;
}

export function jsonStringify(value: unknown): unknown {
  return typeof value === 'string' || !value ? value : JSON.stringify(value);
}

/** A list column's value as a list; empty text counts as null. */
export function parseList(value: unknown): unknown {
  return typeof value === 'string' ? (value.trim() === '' ? null : JSON.parse(value)) : (value ?? null);
}

/** The server may write an id in other letters. Two that are missing or empty are the same. */
export function isSameID(one: unknown, other: unknown): boolean {
  return String(one ?? '').toLowerCase() === String(other ?? '').toLowerCase();
}

/** The ids in a list column, which is JSON text in a stored row and a list in an edited one. */
export function idsOf(list: unknown): IDList {
  const parsed = parseList(list);
  return Array.isArray(parsed) ? parsed.filter((id) => typeof id === 'string') : [];
}

/** Whether a list of ids, also one as it is stored, holds this one. `containsID` asks the same in SQL. */
export function holdsID(list: unknown, id: unknown): boolean {
  return idsOf(list).some((held) => isSameID(held, id));
}

/** The list with `added` in the place of this id, or at its end where it doesn't hold it. */
export function withIDReplaced(list: unknown, id: unknown, ...added: string[]): string[] {
  const ids = idsOf(list);
  const found = ids.findIndex((held) => isSameID(held, id));
  const place = found < 0 ? ids.length : found;
  return [...ids.slice(0, place), ...added, ...ids.slice(place).filter((held) => !isSameID(held, id))];
}

/** The entity in its stored form: every column of the table and nothing else. */
export function toStoredForm(columns: readonly ColumnDefinition[], entity: AnyRow): AnyRow {
  const stored: AnyRow = {};
  for (const { columnName, columnType } of columns) {
    stored[columnName] = toStoredValue(columnType[0], entity[columnName]);
  }
  return stored;
}

export function toStoredValue(logicalType: string, value: unknown): unknown {
  switch (logicalType) {
    case 'BOOLEAN':
      return isTrue(value) ? 1 : 0;
    case 'ARRAY':
      return jsonStringify(value) || null;
    case 'INTEGER':
    case 'REAL':
      // Typed into a text field: a number is stored, so an unchanged one is no change, and an emptied field holds none.
      return typeof value === 'string' ? (toNumber(value) ?? (value.trim() || null)) : (value ?? null);
    default:
      return value ?? null;
  }
}

/** What a text column makes of a number or a flag. */
export function asText(value: unknown): unknown {
  return typeof value === 'number' || typeof value === 'boolean' ? String(Number(value)) : value;
}

/** The columns for numbers in which `values` holds something else, such as "2,5" or NaN. */
export function nonNumbers(columns: readonly ColumnDefinition[], values: AnyRow): string[] {
  return columns
    .filter(({ columnName, columnType }) => {
      if (columnType[0] !== 'INTEGER' && columnType[0] !== 'REAL') return false;
      const value = toStoredValue(columnType[0], values[columnName]);
      return value !== null && typeof value !== 'boolean' && !Number.isFinite(value);
    })
    .map(({ columnName }) => columnName);
}

/** Turns flags into true or false and list texts into lists, in place. */
export function toServerForm(columns: readonly ColumnDefinition[], row: AnyRow): AnyRow {
  delete row.modDate;
  delete row.patchID;
  for (const { columnName, columnType } of columns) {
    if (!(columnName in row)) continue;
    if (columnType[0] === 'BOOLEAN') row[columnName] = isTrue(row[columnName]);
    else if (columnType[0] === 'ARRAY') row[columnName] = parseList(row[columnName]);
  }
  return row;
}

function isRecord(value: unknown): value is AnyRow {
  return typeof value === 'object' && value !== null;
}

/** What changed: the new value of each field that differs, nested for records. */
export function diff(before: AnyRow, after: AnyRow): AnyRow {
  const changes: AnyRow = {};
  for (const key of new Set([...Object.keys(before), ...Object.keys(after)])) {
    const [old, current] = [before[key], after[key]];
    if (old === current || (Number.isNaN(old) && Number.isNaN(current))) continue;
    changes[key] = isRecord(old) && isRecord(current) ? diff(old, current) : current;
  }
  return changes;
}
