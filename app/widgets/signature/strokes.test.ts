/*
 * Checks the scaling of strokes to a pad: x 600 on a width of 300 halves every point, while a
 * fitting or sizeless pad returns the same array.
 */
import { fittedStrokes } from './strokes';

test('a turn of the phone shrinks a signature only where it would be cut off', () => {
  const strokes = [[{ x: 100, y: 50 }], [{ x: 600, y: 100 }]];
  expect(fittedStrokes(strokes, { width: 300, height: 155 })).toEqual([
    [{ x: 50, y: 25 }],
    [{ x: 300, y: 50 }],
  ]);
  expect(fittedStrokes(strokes, { width: 700, height: 200 })).toBe(strokes);
  expect(fittedStrokes(strokes, { width: 0, height: 0 })).toBe(strokes);
});
