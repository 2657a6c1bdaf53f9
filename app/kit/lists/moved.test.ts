/*
 * Checks how a drag distance becomes a new place, and how an item is put there.
 */
import { moved, placeAfterDrag } from './moved';

test.each([
  ['down past two rows', 0, 95, 2],
  ['less than half a row', 1, 19, 1],
  ['up past the first row', 3, -500, 0],
  ['down past the last row', 2, 500, 3],
])('a row dragged %s', (_, from, distance, place) => {
  // From row 0, 95 passes one row and leaves 55, passes the next and leaves 15, which is not over
  // half of 40, so the place is 2.
  expect(placeAfterDrag([40, 40, 40, 40], from, distance)).toBe(place);
});

test('moves one item and keeps the order of the others', () => {
  expect(moved(['a', 'b', 'c', 'd'], 0, 2).join('')).toBe('bcad');
  expect(moved(['a', 'b', 'c', 'd'], 3, 1).join('')).toBe('adbc');
});
