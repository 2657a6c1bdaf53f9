import dayjs from 'dayjs';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';

import { ColumnType } from '@/KorvaneLib/Database/columns';
import {
  convertToType,
  validationForNumericValue,
  validationForWholeNumber,
  withDecimalPoint,
} from './numbers';

afterEach(() => void dayjs.locale('en'));

test.each([
  ['en', '1,5', '15', 15],
  ['es', '1,5', '1.5', 1.5],
  ['fr', '1,5', '1.5', 1.5],
  ['fr', '1 234,5', '1234.5', 1234.5],
  ['fr', '1.5,', '1.5', 1.5],
  ['en', '12.345', '12.34', 12.34],
  ['en', '12.3a', '12.3', 12.3],
  ['en', '1 000', '1000', 1000],
  ['en', '-3.999', '-3.99', -3.99],
  ['en', '5.', '5.', 5],
  ['en', '1.2.3', '1.2.3', 1.2],
  ['en', '-', '-', null],
  ['en', '', '', null],
])('in %s, "%s" shows %s and is %s', (language, typed, shown, value) => {
  dayjs.locale(language);
  const text = validationForNumericValue(withDecimalPoint(typed));
  expect([text, convertToType(text, ColumnType.REAL)]).toEqual([shown, value]);
});

test('whole numbers, and what is no number', () => {
  expect(['12.5', '1,000', '-7', '3 h'].map(validationForWholeNumber)).toEqual(['125', '1000', '-7', '3']);
  expect(['12.9', ' 7', 'abc', '0', ''].map((text) => convertToType(text, ColumnType.INTEGER))).toEqual([
    12,
    7,
    null,
    0,
    null,
  ]);
  expect(convertToType('1e999', ColumnType.REAL)).toBeNull();
  expect(convertToType(' 2.50 ', ColumnType.TEXT)).toBe(' 2.50 ');
});
