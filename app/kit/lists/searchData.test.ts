/*
 * Checks the search by words across fields, and its cap.
 */
import { searchData } from './searchData';

test('finds rows that hold every word, each in any field, up to what a list shows', () => {
  const rows = [
    { name: 'Pump', number: 'A12' },
    { name: 'Pump', number: null },
    { name: 'Valve', number: '12' },
  ];
  // '12' lies within A12 and 'pump' in the name; the second row lacks the one word, the third the
  // other.
  expect(searchData('  12 pump ', rows, ['name', 'number'])).toEqual([rows[0]]);
  // A blank text has no words, so all 250 rows match and only the cap cuts them.
  const many = Array.from({ length: 250 }, (_, name) => ({ name: `Pump ${name}` }));
  expect([searchData(' ', many, ['name']).length, searchData('pump', many, ['name'], false).length]).toEqual([
    100, 250,
  ]);
});
