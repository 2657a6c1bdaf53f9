/*
 * Runs typed texts through the steps of a number field: `withDecimalPoint`, then
 * `validationForNumericValue`, then what is shown and what a column stores. The decimal mark is
 * shared module state, so it is put back after each test.
 */
import { region, shownNumber } from '@/app/strings/decimalMark';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { convertToType, validationForNumericValue, withDecimalPoint } from './numbers';

afterEach(() => void (region.decimalMark = '.'));

// With a comma as mark, "1.234,5" loses its point, becomes "1234.5" and is shown as "1234,5".
// Surplus decimals are cut, not rounded.
test.each([
  ['.', '12,500', '12500', 12500],
  ['.', '12’500.5', '12500.5', 12500.5],
  [',', '1,5', '1,5', 1.5],
  [',', '1 234,5', '1234,5', 1234.5],
  [',', '1.234,5', '1234,5', 1234.5],
  [',', '1.5', '1,5', 1.5],
  [',', '1,5,', '1,5', 1.5],
  ['.', '12.345', '12.34', 12.34],
  ['.', '12.3a', '12.3', 12.3],
  ['.', '1 000', '1000', 1000],
  ['.', '-3.999', '-3.99', -3.99],
  ['.', '5.', '5.', 5],
  ['.', '1.2.3', '1.2.3', 1.2],
  ['.', '-', '-', null],
  ['.', '', '', null],
])('where decimals follow a "%s", "%s" shows %s and is %s', (decimalMark, typed, shown, value) => {
  region.decimalMark = decimalMark;
  const text = validationForNumericValue(withDecimalPoint(typed));
  expect([shownNumber(text), convertToType(text, ColumnType.REAL)]).toEqual([shown, value]);
});

test('whole numbers, and what is no number', () => {
  expect(['12.9', ' 7', 'abc', '0', ''].map((text) => convertToType(text, ColumnType.INTEGER))).toEqual([
    12,
    7,
    null,
    0,
    null,
  ]);
  // Parses to Infinity, which counts as no number.
  expect(convertToType('1e999', ColumnType.REAL)).toBeNull();
  expect(convertToType(' 2.50 ', ColumnType.TEXT)).toBe(' 2.50 ');
});
