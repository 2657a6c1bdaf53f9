import { region } from '@/app/strings/decimalMark';
import { ColumnType, type ColumnTypePair } from '@/KorvaneLib/Database/columns';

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

const NUMERAL = /^\s*([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)?\s*$/i;

/** What a field for numbers keeps of a text: at most two decimals, no letters, blanks and commas. */
export function validationForNumericValue(text: string): string {
  if (!NUMERAL.test(text)) return text.replace(/[\s,A-Z]/gi, '');
  const point = text.indexOf('.');
  return point < 0 ? text : text.slice(0, point + 3);
}

/**
 * What was typed or pasted into a field for numbers, with a point before its decimals and nothing between its thousands.
 * A point counts where people write a comma, too, as long as there is none: some keypads have no other key.
 */
export function withDecimalPoint(text: string): string {
  const bare = text.replace(/['’]/g, '');
  if (region.decimalMark === '.') return bare.replace(/(\d),(?=\d)/g, '$1');
  return bare.includes(',') ? bare.replace(/\./g, '').replace(',', '.') : bare;
}

/**
 * What a field shows that takes only some texts; null if it stays as it was. A key that it refuses, pressed over the
 * selected text, takes that away like any other: else the digits that follow would join the old number.
 */
export function acceptedText(typed: string, accepts: (text: string) => boolean): string | null {
  if (accepts(typed)) return typed;
  return typed.length === 1 ? '' : null;
}

/** What a field for a quantity takes: digits, with at most two of them after a point. */
export const isQuantityText = (text: string): boolean => /^\d*\.?\d{0,2}$/.test(text);

/** With two decimals, or none for a whole number: 2.50, 3. */
export const formatQuantity = (quantity: number): string => quantity.toFixed(2).replace(/\.00$/, '');

/** Rounds as on paper, without the noise of binary numbers: 1.005 is 1.01, and 1.2 less 0.9 is 0.3. */
export const toHundredths = (number: number): number =>
  (Math.sign(number) * Math.round(Number((Math.abs(number) * 100).toPrecision(15)))) / 100;
