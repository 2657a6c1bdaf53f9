import { ColumnType, type ColumnTypePair } from '../../../KorvaneLib/Database/columns';

const finite = (number: number): number | null => (Number.isFinite(number) ? number : null);

/** What a column of this type stores for a typed text: the number that it begins with, null when there is none. */
export function convertToType<Value extends string | number | boolean>(
  value: Value | null | undefined,
  type: ColumnTypePair,
): Value | number | null {
  if (value === null || value === undefined || value === '') return null;
  if (type === ColumnType.INTEGER) return finite(parseInt(String(value), 10));
  if (type === ColumnType.REAL) return finite(parseFloat(String(value)));
  return value;
}
