/*
 * Runs `isVersionLower` over version pairs with numeric, missing and non-numeric parts, such as
 * 9.0.0 against 10.0.0.
 */
import { isVersionLower } from './versions';

test.each([
  ['2.5.1', '2.5.10', true],
  ['9.0.0', '10.0.0', true],
  ['2.5', '2.5.0', false],
  ['2.5', '2.5.1', true],
  ['2.5.1', '2.5', false],
  ['2.x.1', '2.5.2', true],
  ['3', '2.9', false],
])('%s is older than %s: %s', (version, other, lower) => {
  expect(isVersionLower(version, other)).toBe(lower);
});
